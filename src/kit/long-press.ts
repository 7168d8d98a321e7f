import { onScopeDispose } from 'vue'
import { vibrate } from '@/phone/device'

/** Handlers for `v-on`: a long press on an element runs this, and its tap doesn't follow. */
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
    contextmenu: (e: Event) => e.preventDefault(),
  })
}
