/** What the home tab recommends: services and products of shops around the user. */
import { productCenter, serviceCenter } from '@/subjects/home/api'
import { file } from '../hosts'
import { inList } from './shops'
import { answer, pageOf } from '../wire'
import { onShelf } from '../world/products'
import { metres, shops, type Shop } from '../world/shops'

interface Near {
  city: string
  lat1: string
  lon1: string
}
/** One offer of each shop after the other, the nearest shops first: nobody fills the list alone. */
function near<T>({ city, lat1, lon1 }: Near, offersOf: (shop: Shop) => T[]) {
  const around = shops
    .filter(({ store }) => store.openShop === 1 && city.startsWith(store.city))
    .map(shop => ({
      shop,
      distance: metres(Number(lat1), Number(lon1), shop.store.latitude, shop.store.longitude),
    }))
    .toSorted((a, b) => a.distance - b.distance)
    .slice(0, 60)
  return around.flatMap(({ shop, distance }, n) => {
    const offers = offersOf(shop)
    const offer = offers[n % offers.length]
    return offer ? [{ ...offer, name: shop.store.name, distance }] : []
  })
}

answer(serviceCenter, ({ fields }) =>
  pageOf(
    near(fields, shop => shop.services.map(inList)),
    fields.pageSize,
  ),
)
answer(productCenter, ({ fields }) =>
  pageOf(
    near(fields, shop => shop.products.filter(onShelf)).map((product, n) => ({
      ...product,
      install: n % 3 ? '' : '到店安装',
    })),
    fields.pageSize,
  ),
)

/** Whether the app keeps its promotion pages to itself. */
file('web', '/extension.txt', 'false')
