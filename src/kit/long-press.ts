import { onScopeDispose } from 'vue'
import { vibrate } from '@/phone/device'

/** A phone also tells of a menu when a finger rests on something. */
export const hasMouse = () => matchMedia('(pointer: fine)').matches

/**
 * Handlers for `v-on`: a long press on an element runs this, and its tap doesn't follow. With a mouse it is the right
 * button.
 */
export function useLongPress<T>(run: (item: T) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let held = false
  const stop = () => clearTimeout(timer)
  onScopeDispose(stop)
  return (item: T) => ({
    touchstartPassive() {
      held = false
      timer = setTimeout(() => {
        held = true
        vibrate()
        run(item)
      }, 500)
    },
    touchmovePassive: stop,
    touchcancelPassive: stop,
    touchend(e: TouchEvent) {
      stop()
      if (held) e.preventDefault()
    },
    contextmenu(e: Event) {
      e.preventDefault()
      if (hasMouse()) run(item)
    },
  })
}
