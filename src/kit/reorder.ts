import { onScopeDispose, shallowRef } from 'vue'
import { vibrate } from '@/phone/device'

/**
 * Puts the first children of a box into another order: a long press lifts one, the finger carries it, and the others
 * make room. The box is `position: relative` and takes the handlers by `v-on`; the caller draws what is carried at
 * `lifted` and moves its rows when told.
 */
export function useReorder(count: () => number, move: (from: number, to: number) => void) {
  /** Which child is carried, and where the finger is in the box. */
  const lifted = shallowRef<{ index: number; x: number; y: number }>()
  /** A tap that ends a long press is none. */
  let carried = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0 }
  const drop = () => {
    clearTimeout(timer)
    lifted.value = undefined
  }
  onScopeDispose(drop)

  const hand = {
    pointerdown(e: PointerEvent) {
      const box = e.currentTarget as HTMLElement
      const index = [...box.children].findIndex(child => child.contains(e.target as Node))
      carried = false
      drop()
      if (index < 0 || index >= count()) return
      start = { x: e.clientX, y: e.clientY }
      timer = setTimeout(() => {
        carried = true
        vibrate()
        box.setPointerCapture(e.pointerId)
        const { left, top } = box.getBoundingClientRect()
        lifted.value = { index, x: e.clientX - left, y: e.clientY - top }
      }, 350)
    },
    pointermove(e: PointerEvent) {
      if (!lifted.value) {
        if (Math.hypot(e.clientX - start.x, e.clientY - start.y) > 8) clearTimeout(timer)
        return
      }
      const box = e.currentTarget as HTMLElement
      const { left, top } = box.getBoundingClientRect()
      const [x, y] = [e.clientX - left, e.clientY - top]
      const places = [...box.children].slice(0, count()) as HTMLElement[]
      const over = places.findIndex(
        ({ offsetLeft, offsetTop, offsetWidth, offsetHeight }) =>
          x >= offsetLeft && x < offsetLeft + offsetWidth && y >= offsetTop && y < offsetTop + offsetHeight,
      )
      const { index } = lifted.value
      if (over >= 0 && over !== index) move(index, over)
      lifted.value = { index: over < 0 ? index : over, x, y }
    },
    pointerup: drop,
    pointercancel: drop,
    /** The page would scroll. */
    touchmove: (e: TouchEvent) => void (lifted.value && e.cancelable && e.preventDefault()),
    contextmenu: (e: Event) => e.preventDefault(),
  }
  return { lifted, hand, wasCarried: () => carried }
}
