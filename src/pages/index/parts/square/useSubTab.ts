import { watch } from 'vue'
import { on } from '@/phone/events'
import { pause } from '@/phone/feedback'
import { onPullDown, onShow } from '@/phone/pages'

/** Lists of a city are read anew when they show and it has become another one. */
export function onOtherCity(shown: () => boolean, cityNow: () => string, reread: () => unknown) {
  let city = cityNow()
  function check() {
    if (!shown() || city === cityNow()) return
    city = cityNow()
    reread()
  }
  onShow(check)
  watch(shown, check)
}

/**
 * What the sub-tabs have in common. One reads its lists anew when it is pulled down, and when posts have come or gone:
 * at once while it shows, else when it shows next.
 */
export function useSubTab(shown: () => boolean, refresh: () => unknown) {
  let stale = false
  onPullDown(() => {
    if (!shown()) return
    void refresh()
    return pause(500)
  })
  on('squareUpdate', ({ state }) => {
    if (state !== 1) return
    if (shown()) refresh()
    else stale = true
  })
  watch(shown, now => {
    if (!now || !stale) return
    stale = false
    refresh()
  })
}
