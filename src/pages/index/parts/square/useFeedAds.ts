import { shallowRef } from 'vue'
import { adList } from '@/subjects/ads/api'
import { thiscity } from '@/subjects/places/city'
import { carAds, listAds, type SquareAd } from '@/subjects/square/ads'
import { usedCars } from '@/subjects/square/api'
import { call, seek } from '@/wire/ask'

/** What stands between topics and between articles: used cars, and list advertisements once there are no more of them. */
export function useFeedAds() {
  const ads = shallowRef<SquareAd[]>([])
  let carPage = 1
  let adPage = 1
  let soldOut = false
  let fetching: Promise<void> | undefined

  async function fetchOne() {
    if (!soldOut) {
      const found = await seek(usedCars, { pageSize: carPage, identity: 0 })
      if (!found) return
      const cars = carAds(found)
      if (cars.length) {
        carPage++
        ads.value = [...ads.value, ...cars]
        return
      }
      soldOut = true
    }
    const { data } = await call(adList, { adds: thiscity.get(), edition: 0, pageSize: adPage, type: '列表广告' })
    const found = Array.isArray(data) ? listAds(data) : []
    if (found.length) adPage++ // an empty page is asked for again
    ads.value = [...ads.value, ...found]
  }
  /** The next page of them; a second call meanwhile does nothing. */
  const fetch = () => (fetching ??= fetchOne().finally(() => (fetching = undefined)))
  return { ads, fetch }
}
export type FeedAds = ReturnType<typeof useFeedAds>
