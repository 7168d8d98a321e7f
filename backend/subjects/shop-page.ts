/** What a shop's own page asks for. */
import { serviceTypes } from '@/subjects/services/api'
import { infoDistance, listStoreState, saveNavigation, type StoreInfo } from '@/subjects/shop-page/api'
import { desk } from '../desk'
import type { Member } from '../members'
import { drawn } from '../pictures'
import { washedAt } from './quick-wash'
import { distanceTo } from './shops'
import { answer, refuse } from '../wire'
import { inService, works } from './workorders'
import { scoresOf } from '../world/comments'
import { closedShops, shopOf, shops, type Shop } from '../world/shops'

/**
 * Puts together the answer for a shop's page from the shop's data, its work orders and what other
 * subjects add through describeShop. The describers run at every request, in the order they were
 * registered, and are merged after the basic fields, so a later one replaces a field of the same
 * name. The desk steps change the shared shop objects, which the next answer then shows.
 */
const describers: ((shop: Shop, who: Member) => Partial<StoreInfo>)[] = []
/** Each subject adds what the shop's page says of it: its appointments, its cars in work. */
export const describeShop = (describe: (shop: Shop, who: Member) => Partial<StoreInfo>) =>
  void describers.push(describe)

const partners = ['润澈机油', '驰风轮胎', '云盾贴膜', '恒启电瓶'].map(parName => ({
  parName,
  parImage: drawn('brand', parName),
}))
/**
 * A shop without a score, or with a score of zero, has no partners.
 */
export const partnersOf = ({ score }: Shop) => (score ? partners : [])
/**
 * The first three stand in for finished cars, the last two for cars in work, so one plate cannot
 * appear as both.
 */
const plates = ['川A6D20K', '川AC91M7', '川A8F56Q', '川AL73T2', '川A2N18P']

/**
 * The index is set before empty types are dropped, so it still fits the one-based type that the
 * service list expects: with work in the first and third types the indexes are 1 and 3. Packages
 * are no service type and get -1.
 */
function serTitle({ services, packages }: Shop) {
  const kinds = serviceTypes
    .map((type, at) => ({ type, index: at + 1, shu: services.filter(service => service.type === type).length }))
    .filter(({ shu }) => shu)
  return packages.length ? [...kinds, { type: '套餐服务', index: -1, shu: packages.length }] : kinds
}

answer(infoDistance, ({ user, fields: { storeId, lat1, lon1 } }) => {
  // A closed shop is refused with its own message, any other unknown id with the general one.
  const shop = shopOf(storeId) ?? refuse(closedShops.get(storeId) ?? '没有找到这家门店')
  const { store, products, coupons, score } = shop
  const cars = works.filter(work => work.order.storeId === storeId)
  const [here, done] = [cars.filter(inService), cars.filter(work => !inService(work))]
  /** Cars that came by themselves, as far as there is room. */
  const busy = score ? Math.min(store.station >> 1, Math.max(store.station - here.length, 0)) : 0
  // With 5 stations and 4 cars here, busy is min(2, 1) = 1 and enterSize 5; with 7 cars here busy
  // is 0 and enterSize 7. Real orders go first for the plates, and the made-up ones appear only if
  // busy is above zero.
  return Object.assign(
    {
      store,
      distance: distanceTo(shop, { lat1, lon1 }),
      collection: false,
      festival: shop.festival,
      style: shop.style,
      serTitle: serTitle(shop),
      productsTitle: products.length ? ['全部', ...new Set(products.map(product => product.category))] : [],
      comCastVO: scoresOf(store.id),
      score,
      enterSize: busy + here.length,
      completeSize: (shop.visitorSize >> 2) + done.length,
      fulfilCar: done[0]?.order.carPlate ?? (busy ? plates[store.station % 3]! : ''),
      notFinishedCar: here[0]?.order.carPlate ?? (busy ? plates[3 + (store.station % 2)]! : ''),
      appointmentSize: shop.appointmentSize,
      fastTime: null,
      fullTime: null,
      quickWashSize: store.openQuickWash ? (shop.visitorSize >> 1) + washedAt(storeId) : 0,
      parList: partnersOf(shop),
      couponsList: coupons,
    },
    ...describers.map(describe => describe(shop, user)),
  )
})
answer(listStoreState, ({ fields: { storeId } }) => {
  const shop = shopOf(storeId)
  return shop ? partnersOf(shop) : []
})
answer(saveNavigation, () => null)

desk('门店', () =>
  shops.slice(0, 12).map(({ store, services }) => {
    // Read once per drawing of the desk, so the step's label and what it does agree.
    const open = store.openShop === 1
    return {
      id: store.id,
      text: `${store.name}，${open ? '营业中' : '休息中'}`,
      steps: {
        [open ? '休息' : '营业']: () => void (store.openShop = open ? 0 : 1),
        // Raises the discount price in place and leaves the original price alone; each further use
        // adds another 10.
        服务涨价10元: () => services.forEach(service => (service.discountPrice += 10)),
      },
    }
  }),
)
