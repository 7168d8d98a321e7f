import type { FunctionalComponent, SVGAttributes } from 'vue'

declare module 'vue' {
  /** Icons come by their name; one that doesn't exist fails the build. */
  interface GlobalComponents {
    [icon: `i-mingcute-${string}`]: FunctionalComponent<SVGAttributes>
  }
}
