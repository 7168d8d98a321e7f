/** Shops that members have collected, and those they have looked at for a while. */
import { listCollectedShops, saveVisit, switchCollection } from '@/subjects/shop-page/api'
import { demo, describeUser, type Member } from '../members'
import { describeShop } from './shop-page'
import { distanceTo } from './shops'
import { answer, pageOf, refuse } from '../wire'
import { formerShops, shopOf, shops, type Shop } from '../world/shops'

interface Mark {
  owner: Member
  shop: Shop
  time: Date
}
/** The latest first. A shop that has closed since stays in both. */
export const collected: Mark[] = [shops[5]!, formerShops[0]!].map((shop, k) => ({
  owner: demo,
  shop,
  time: before(k * 9),
}))
export const visits: Mark[] = [0, 1, 1, 3, 8].map((days, k) => ({
  owner: demo,
  shop: shops[k * 2 + 1]!,
  time: before(days),
}))
function before(days: number) {
  return new Date(Date.now() - days * 86_400_000)
}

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
answer(listCollectedShops, ({ user, fields }) => ({
  list: pageOf(
    collected.filter(({ owner }) => owner === user),
    fields.pageSize,
  ).map(({ shop }) => ({
    store: shop.store,
    collection: 60 + (shop.visitorSize % 400) + collected.filter(mark => mark.shop === shop).length,
    score: shop.score,
    distance: distanceTo(shop, fields),
  })),
}))
describeShop((shop, who) => ({ collection: placeOf(who, shop) >= 0 }))
describeUser(who => ({ collSize: collected.filter(mark => mark.owner === who).length }))
