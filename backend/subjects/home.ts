/** What the home tab recommends: services and products of shops around the user. */
import { productCenter, serviceCenter } from '@/subjects/home/api'
import { file } from '../hosts'
import { countersOf } from './products'
import { distanceTo, inList } from './shops'
import { answer, pageOf } from '../wire'
import { onShelf } from '../world/products'
import { shops, type Shop } from '../world/shops'

interface Near {
  city: string
  lat1: string
  lon1: string
}
/** Open shops, the nearest first. Without a city only the distance counts. */
export const shopsAround = ({ city, ...from }: Near) =>
  shops
    .filter(({ store }) => store.openShop === 1 && (!city || city.startsWith(store.city)))
    .map(shop => ({ shop, distance: distanceTo(shop, from) }))
    .toSorted((a, b) => a.distance - b.distance)
    .slice(0, 60)
/** One offer of each shop after the other, so that nobody fills the list alone. */
export const near = <T>(from: Near, offersOf: (shop: Shop) => T[]) =>
  shopsAround(from).flatMap(({ shop, distance }, n) => {
    const offers = offersOf(shop)
    const offer = offers[n % offers.length]
    return offer ? [{ ...offer, name: shop.store.name, store: shop.score, distance }] : []
  })

answer(serviceCenter, ({ fields }) =>
  pageOf(
    near(fields, shop => shop.services.map(inList)),
    fields.pageSize,
  ),
)
/** Here `includes` is 0 where the labour is to be paid; otherwise it tells how many users keep the product. */
export const productsAround = (from: Near) =>
  near(from, shop => shop.products.filter(onShelf)).map((product, n) => ({
    ...product,
    install: n % 3 ? '' : '到店安装',
    includes: product.includes === 0 ? countersOf(product).collectionSize + 1 : 0,
  }))
answer(productCenter, ({ fields }) => pageOf(productsAround(fields), fields.pageSize))

/** Whether the app keeps its promotion pages to itself. */
file('web', '/extension.txt', 'false')
