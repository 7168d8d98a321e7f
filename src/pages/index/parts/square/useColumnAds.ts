import { computed, shallowRef } from 'vue'
import { adList } from '@/subjects/ads/api'
import { thiscity } from '@/subjects/places/city'
import { carAds, listAds, type SquareAd } from '@/subjects/square/ads'
import { usedCars } from '@/subjects/square/api'
import { call, seek } from '@/wire/ask'

/** What stands between the shops to discover: advertisements of the square and used cars, shared out to both columns. */
export function useColumnAds() {
  const all = shallowRef<SquareAd[]>([])
  let page = 1
  async function fetch() {
    const pageSize = page
    const { data } = await call(adList, { adds: thiscity.get(), edition: 0, pageSize, type: '广场广告' })
    if (Array.isArray(data)) all.value = [...all.value, ...listAds(data)]
    const cars = await seek(usedCars, { pageSize, identity: 0 })
    all.value = [...all.value, ...carAds(cars)]
  }
  const nextPage = () => {
    page++
    return fetch()
  }
  const columns = computed(() => [1, 0].map(odd => all.value.filter((_, at) => at % 2 === odd)))
  return { columns, fetch, nextPage }
}
