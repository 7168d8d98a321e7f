import { onScopeDispose, ref } from 'vue'
import { onHide, onShow } from '@/phone/pages'

/** The present time in milliseconds, anew each second while the page shows. For countdowns. */
export function useClock() {
  const now = ref(Date.now())
  const tick = () => (now.value = Date.now())
  let timer: ReturnType<typeof setInterval> | undefined
  const stop = () => clearInterval(timer)
  function start() {
    stop()
    tick()
    timer = setInterval(tick, 1000)
  }
  start() // a part of a page may be built long after the page was shown
  onShow(start)
  onHide(stop)
  onScopeDispose(stop)
  return now
}
