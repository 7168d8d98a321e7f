import { computed, onScopeDispose, ref, watch } from 'vue'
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

/**
 * Whole seconds until a moment, told by the clock: right also after the app slept. Undefined while there is no moment
 * yet; `over` is called once when it has come.
 */
export function useCountdown(end: () => number | undefined, over = () => {}) {
  const now = useClock()
  const left = computed(() => {
    const until = end()
    return until === undefined || Number.isNaN(until) ? undefined : Math.max(Math.ceil((until - now.value) / 1000), 0)
  })
  watch(left, (seconds, before) => seconds === 0 && before !== 0 && over(), { immediate: true })
  return left
}
