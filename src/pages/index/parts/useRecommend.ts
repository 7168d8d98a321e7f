/** Services and products around the user. */
import { ref } from 'vue'
import { productCenter, serviceCenter } from '../../../api/home'
import { usePagedList } from '../../../common/paged-list'
import { ask } from '../../../wire/ask'
import type { HomePlace } from './usePlace'

export function useRecommend({ place, onStart }: HomePlace) {
  /** 0 services, 1 products. */
  const renextindex = ref(0)
  const near = (pageSize: number) => ({ city: place.city, lat1: place.latitude, lon1: place.longitude, pageSize })
  const services = usePagedList(page => ask(serviceCenter, near(page)))
  const products = usePagedList(page => ask(productCenter, near(page)))
  const lists = [services, products] as const

  onStart(() => {
    void services.restart()
    if (renextindex.value === 1) void products.restart()
  })
  function changerenextindex(index: number) {
    if (index === renextindex.value) return
    renextindex.value = index
    void lists[index]!.restart()
  }
  const more = () => lists[renextindex.value]!.more()
  return { renextindex, services, products, changerenextindex, more }
}
export type Recommend = ReturnType<typeof useRecommend>
