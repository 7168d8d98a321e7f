/** Shops that members have collected, and those they have looked at for a while. */
import {
  listCollectedShops,
  listVisits,
  saveVisit,
  switchCollection,
  type FootprintDay,
} from '@/subjects/shop-page/api'
import { demo, describeUser, type Member } from '../members'
import { describeShop, partnersOf } from './shop-page'
import { distanceTo, listItem } from './shops'
import { answer, pageOf, refuse } from '../wire'
import { formerShops, shopOf, shops, type Shop } from '../world/shops'
import { moment } from '../world/times'

/**
 * Marks hold the Shop object itself, not its id, and placeOf compares both owner and shop by
 * identity. The lookups therefore have to return the same objects that the world lists hold.
 */
interface Mark {
  owner: Member
  shop: Shop
  time: Date
}
/** The latest first. A shop that has closed since stays in both. */
export const collected: Mark[] = [
  shops[5]!,
  formerShops[0]!,
  ...[4, 9, 2, 13, 17, 21, 26, 30, 34, 41].map(k => shops[k]!),
].map((shop, k) => ({
  owner: demo,
  shop,
  time: before(k * 9),
}))
export const visits: Mark[] = [0, 1, 1, 3, 8, 8, 8, 8, 12, 12, 15, 20, 20, 31].map((days, k) => ({
  owner: demo,
  shop: shops[k * 2 + 1]!,
  time: before(days),
}))
/**
 * A function declaration is hoisted, so the two lists above can call it while the module is still
 * loading; a const arrow here would throw.
 */
function before(days: number) {
  return new Date(Date.now() - days * 86_400_000)
}

/**
 * Falls back to closed shops so that a mark on one of them can still be switched off. Saving a
 * visit does without this fallback.
 */
const find = (storeId: string) => shopOf(storeId) ?? formerShops.find(({ store }) => store.id === storeId)
const placeOf = (owner: Member, shop: Shop) => collected.findIndex(mark => mark.owner === owner && mark.shop === shop)

answer(switchCollection, ({ user, fields: storeId }) => {
  const shop = find(storeId) ?? refuse('没有找到这家门店')
  const at = placeOf(user, shop)
  if (at < 0) collected.unshift({ owner: user, shop, time: new Date() })
  else collected.splice(at, 1)
  return null
})
answer(saveVisit, ({ user, fields: storeId }) => {
  const shop = shopOf(storeId) ?? refuse('没有找到这家门店')
  shop.visitorSize++
  visits.unshift({ owner: user, shop, time: new Date() })
  return null
})
// The count is made up of a base from 60 to 459 and the real marks: 1234 visitors and 2 marks give
// 60 + 34 + 2 = 96.
answer(listCollectedShops, ({ user, fields }) =>
  pageOf(
    collected.filter(({ owner }) => owner === user),
    fields.pageSize,
  ).map(({ shop }) => ({
    ...listItem(shop, fields),
    collection: 60 + (shop.visitorSize % 400) + collected.filter(mark => mark.shop === shop).length,
    parList: partnersOf(shop),
  })),
)
answer(listVisits, ({ user, fields }) => {
  // Paging comes before grouping, so a page counts visits, not days, and one day may be spread
  // over two pages.
  const found = pageOf(
    visits.filter(({ owner }) => owner === user),
    fields.pageSize,
    6,
  )
  const days = new Map<string, FootprintDay>()
  for (const { shop, time } of found) {
    const date = moment((time.getTime() - Date.now()) / 60_000, 'T')
    // The day takes the time of its first row, which is its latest visit because the rows run
    // newest first. The Map keeps insertion order, so the days come out newest first too.
    const day = days.get(date.slice(0, 10)) ?? { time: date, storeVO: [] }
    const { store, score, visitorSize } = shop
    day.storeVO.push({ store, distance: distanceTo(shop, fields), score, visitorSize })
    days.set(date.slice(0, 10), day)
  }
  return [...days.values()]
})
describeShop((shop, who) => ({ collection: placeOf(who, shop) >= 0 }))
describeUser(who => ({ collSize: collected.filter(mark => mark.owner === who).length }))
