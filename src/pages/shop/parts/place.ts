/** Where a shop list looks, and what it is called. */
import { storeTypes } from '@/subjects/shops/api'
import { browsingPlace } from '@/subjects/shops/lists'
import { push, usePage } from '@/phone/pages'

/** The tabs; their places are the codes of the types. */
export const shoptype = ['全部门店', ...storeTypes.slice(0, -1), ' 专修厂']

/** The place in the page's address; what it lacks is where the user browses. */
export function useListPlace() {
  const { query, title } = usePage()
  const here = browsingPlace()
  const place = {
    city: query.city || here.city,
    lat1: query.latitude || here.lat1,
    lon1: query.longitude || here.lon1,
  }
  return {
    place,
    nameList: (type: number) => (title.value = shoptype[type]! + (query.city ? `【${query.city}】` : '')),
    gotoshop: (id: string) => push('/pages/shop/shopdetail', { id, city: place.city }),
  }
}
