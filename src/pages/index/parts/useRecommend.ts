/** Services and products around the user. */
import { ref } from 'vue'
import { productCenter, serviceCenter } from '@/subjects/home/api'
import { usePagedList } from '@/kit/paged-list'
import { ask, call } from '@/wire/ask'
import type { HomePlace } from './usePlace'

export function useRecommend({ place }: HomePlace) {
  /** 0 services, 1 products. */
  const renextindex = ref(0)
  // Reads the place anew for each request, so a page asked after a move goes out with the new city
  // and coordinates. `pageSize` carries the page number.
  const near = (pageSize: number) => ({ city: place.city, lat1: place.latitude, lon1: place.longitude, pageSize })
  const services = usePagedList(async page => {
    const reply = await call(serviceCenter, near(page))
    // A refused or failed reply becomes undefined, so it stays distinct from an answer with data.
    return reply.ok ? reply.data : undefined
  })
  const products = usePagedList(page => ask(productCenter, near(page)))
  const lists = [services, products] as const

  let city = ''
  /** For a place just decided. The other list begins anew when it is chosen. */
  function begin() {
    const list = lists[renextindex.value]!
    // The same city renews the rows, another one restarts them. After a move from A to B with
    // services chosen, products keep A's rows until `changerenextindex` restarts them.
    if (city === place.city) return list.renew()
    city = place.city
    return list.restart()
  }
  function changerenextindex(index: number) {
    // Choosing the open list again keeps its rows.
    if (index === renextindex.value) return
    renextindex.value = index
    void lists[index]!.restart()
  }
  const more = () => lists[renextindex.value]!.more()
  return { renextindex, services, products, begin, changerenextindex, more }
}
export type Recommend = ReturnType<typeof useRecommend>
