/** Lists of shops. */
import {
  comprehensiveAll,
  comprehensiveArea,
  currentNewlyCity,
  historyAll,
  listAll,
  listAllPositions,
  listBlend,
  listDistance,
  listName,
  listPositions,
  listService,
  listType,
  nearbyArea,
  nearbyType,
  newlyCity,
  selectQuality,
  squareAll,
  storeTypes,
  type FeaturedService,
  type StoreList,
  type StoreListItem,
} from '@/subjects/shops/api'
import type { ServiceItem } from '@/subjects/services/api'
import { userRecord, type Member } from '../members'
import { withAdvert } from './search'
import { answer, pageOf } from '../wire'
import { inService, works } from './workorders'
import { metres, shopOf, shops, type Shop } from '../world/shops'

/**
 * Answers the app's lists of shops and the points on its maps. Most answers take the same path:
 * the shops of a city, a filter, one of the orders by distance, car, score or age, and then
 * listed, which pages the rows and gives them their list form. The filters return new arrays and
 * toSorted copies, so the shared shops array keeps its order. The history goes the other way, from
 * a user's finished orders to the shops that did them.
 */
interface Near {
  lat1?: string
  lon1?: string
}

/** Cities arrive as 成都 and as 成都市. */
const sameCity = (a: string, b: string) => a.replace(/市$/, '') === b.replace(/市$/, '')
const inCity = (city: string) => shops.filter(({ store }) => sameCity(store.city, city))
/**
 * A type that is empty, '0' or no number lets every shop through; otherwise it must equal the
 * shop's type number.
 */
const ofType = (type: string) => (shop: Shop) => !Number(type) || shop.type === Number(type)

/** Metres from the position sent along, or from the middle of 成都. */
export const distanceTo = ({ store }: Shop, { lat1, lon1 }: Near) =>
  metres(Number(lat1) || 30.650768, Number(lon1) || 103.985182, store.latitude, store.longitude)

/**
 * A negative result puts the first shop ahead, as for any sort.
 */
type Order = (a: Shop, b: Shop) => number
const nearest =
  (from: Near): Order =>
  (a, b) =>
    distanceTo(a, from) - distanceTo(b, from)
/**
 * Highest score first, with a missing score counted as 0; equal scores are settled by the number
 * of visitors.
 */
const best: Order = (a, b) => (b.score ?? 0) - (a.score ?? 0) || b.visitorSize - a.visitorSize
/**
 * joined grows with a shop's age here, so the smallest value is the newest shop.
 */
const newest: Order = (a, b) => a.joined - b.joined
/** Shops that know the brand of the user's car come first, the nearest of them on top. */
function forCar(user: Member, from: Near): Order {
  // The brand is the first word of the user's car. Without a car no shop knows it, and the order
  // falls back to distance alone.
  const brand = userRecord(user).caro?.split(' ')[0]
  // The comparison asks whether the brand contains one of the shop's models, not the reverse, so a
  // longer brand still matches a shorter entry.
  const knows = ({ store }: Shop) => Number(!!brand && store.model.split(',').some(model => brand.includes(model)))
  return (a, b) => knows(b) - knows(a) || nearest(from)(a, b)
}

/** A service as lists carry it: the long texts come with its own page. */
export const inList = <T extends ServiceItem>(service: T): T => ({ ...service, details: '', instructions: '' })
/**
 * Picks the fields by name, so a new field of a service stays out of lists until it is added here.
 */
const featured = (service: ServiceItem): FeaturedService => {
  const { id, projectName, price, discountPrice, signDescribe, serviceLabel, discountDescribe } = service
  return { id, projectName, price, discountPrice, signDescribe, serviceLabel, discountDescribe }
}
/** A shop as lists show it. */
export function listItem(shop: Shop, from: Near): StoreListItem {
  // The store is copied with its long texts emptied, so the shared object stays whole for the
  // shop's own page.
  const { store, score, visitorSize, appointmentSize, vipCards, coupons, services, festival, style } = shop
  return {
    store: { ...store, introduction: '', quickWashDescribe: '' },
    distance: distanceTo(shop, from),
    score,
    visitorSize,
    appointmentSize,
    vipSize: vipCards.length,
    cou: coupons,
    list: services.slice(0, 3).map(featured),
    festival,
    style,
  }
}
/**
 * total counts the matches before paging, while allTotal is by default the number of shops in all
 * cities. Without a page the whole list goes out. Only the rows of the page are turned into list
 * items.
 */
function listed(found: Shop[], from: Near & { pageSize?: string }, allTotal = shops.length) {
  const rows = from.pageSize ? pageOf(found, from.pageSize) : found
  return { list: rows.map(shop => listItem(shop, from)), total: found.length, allTotal }
}

// Flags arrive as text, so the comparison is with 'true'; a bare truth test would accept 'false'
// as well.
answer(listAll, ({ user, fields }) =>
  listed(inCity(fields.city).toSorted(fields.model === 'true' ? forCar(user, fields) : nearest(fields)), fields),
)
answer(listDistance, ({ fields }) =>
  listed(
    inCity(fields.city)
      .filter(ofType(fields.type))
      .filter(({ store }) => fields.cooperate !== 'true' || store.cooperate > 0)
      .toSorted(nearest(fields)),
    fields,
  ),
)
answer(listType, ({ user, fields }) =>
  listed(inCity(fields.city).filter(ofType(fields.type)).toSorted(forCar(user, fields)), fields),
)
/** With the number of users who have collected each shop. */
const withKeepers = ({ list, ...totals }: StoreList) => ({
  ...totals,
  list: list.map(item => ({ ...item, collection: item.visitorSize % 90 })),
})
/**
 * Two lists share this answer. The keepers are worked out from the visitors: 200 visitors give 200
 * % 90 = 20.
 */
const bestOf = ({ fields }: { fields: { city: string; type: string; pageSize: string } & Near }) =>
  withKeepers(listed(inCity(fields.city).filter(ofType(fields.type)).toSorted(best), fields))
answer(comprehensiveAll, bestOf)
answer(squareAll, bestOf)
// Takes the first nine in the order of the shops array, unsorted, so total is at most 9.
answer(selectQuality, ({ fields }) =>
  listed(
    inCity(fields.city)
      .filter(({ quality }) => quality)
      .slice(0, 9),
    fields,
  ),
)

// A shop is new for two months.
const newIn = (city: string) => inCity(city).filter(({ joined }) => joined <= 60)
// allTotal is set to the new shops of this city. The advertisement goes in after counting and
// paging, so the list can be one row longer than its page and total does not include it.
answer(newlyCity, ({ fields }) => {
  const found = newIn(fields.city).toSorted(newest)
  const { list, ...totals } = listed(found, fields, found.length)
  return { ...totals, list: withAdvert(list) }
})
answer(currentNewlyCity, ({ fields }) => {
  const found = newIn(fields.city).toSorted(nearest(fields))
  return listed(found, fields, found.length)
})

/**
 * The word may be part of the shop's serve text, of its type's name or of a service's name, but a
 * service's type must equal it. Shop types count from one, hence the - 1.
 */
const offersWork = (word: string) => (shop: Shop) =>
  [shop.store.serve, storeTypes[shop.type - 1] ?? ''].some(text => text.includes(word)) ||
  shop.services.some(({ projectName, type }) => projectName.includes(word) || type === word)
const named = (word: string) => (shop: Shop) => shop.store.name.includes(word)
answer(listName, ({ fields }) =>
  listed(inCity(fields.city).filter(named(fields.name)).toSorted(nearest(fields)), fields),
)
answer(listBlend, ({ fields }) => {
  const [inName, inWork] = [named(fields.blend), offersWork(fields.blend)]
  const found = inCity(fields.city).filter(shop => inName(shop) || inWork(shop))
  // Shops with the word in their name come before those that just offer such work; within each
  // group the nearest leads.
  const { list, ...totals } = listed(
    found.toSorted((a, b) => Number(inName(b)) - Number(inName(a)) || nearest(fields)(a, b)),
    fields,
  )
  return { ...totals, list: withAdvert(list) }
})
answer(listService, ({ fields }) =>
  listed(inCity(fields.city).filter(offersWork(fields.service)).toSorted(nearest(fields)), fields),
)

const recommended = 6
answer(nearbyArea, ({ fields }) => {
  const found = inCity(fields.city).filter(ofType(fields.type))
  // A located district comes without its last character.
  const here = found.filter(({ district }) => fields.district && district.startsWith(fields.district))
  // If no shop lies in the district, or none was sent, the whole city is used. The cut to six
  // comes before listed, so total is at most 6.
  return withKeepers(listed((here.length ? here : found).toSorted(best).slice(0, recommended), fields))
})
answer(nearbyType, ({ fields }) => {
  const found = inCity(fields.city).filter(offersWork(fields.service)).toSorted(best)
  const { list, ...totals } = listed(found.slice(0, recommended), fields)
  return { ...totals, list: list.map(item => ({ ...item, orderSize: item.visitorSize % 70 })) }
})
answer(comprehensiveArea, ({ fields }) => {
  // The district must match in full here, unlike the shortened one above; without a district the
  // whole city counts.
  const found = inCity(fields.city).filter(({ district }) => !fields.district || district === fields.district)
  return listed(found.toSorted(best), fields)
})

const point = ({ store: { id, latitude, longitude } }: Shop) => ({ id, latitude, longitude })
/** The home's map shows what is around, the full map everything. */
answer(listPositions, ({ user, fields }) => {
  // This request names its position differently, so it is renamed for the distance functions.
  const from = { lat1: fields.latitude, lon1: fields.longitude }
  // Models 0, 1 and 3 pick an order; anything else gets the best first. The order matters beyond
  // display, as it decides which 100 shops are kept.
  const order = { 0: nearest(from), 1: forCar(user, from), 3: best }[fields.model] ?? best
  return inCity(fields.city).filter(ofType(fields.type)).toSorted(order).slice(0, 100).map(point)
})
answer(listAllPositions, ({ fields }) => inCity(fields.city).filter(ofType(fields.type)).map(point))

answer(historyAll, ({ user, fields }) => {
  const done = works.filter(work => work.owner === user && !work.deleted && !inService(work)).map(({ order }) => order)
  // A set keeps the order of first appearance, so shops follow the order of their first finished
  // order in works.
  const places = [...new Set(done.map(({ storeId }) => storeId))]
  return pageOf(places, fields.pageSize).map(id => {
    const here = done.filter(({ storeId }) => storeId === id)
    const { store, ...rest } = listItem(shopOf(id)!, fields)
    // The ids come from done, so there is at least one order here. Time and order id are taken
    // from the first of them, while orderSize counts them all.
    const { orderId, fulfilTime = '' } = here[0]!
    return { ...rest, store: { ...store, maxTime: fulfilTime, orderId, orderSize: here.length } }
  })
})
