/** VIP cards of shops: on sale, in the hands of members, used up and given back. */
import {
  askRefund,
  buyVipCard,
  listVipCards,
  nearbyVipCards,
  refundInfo,
  selectShopVip,
  selectStoreUser,
  selectUser,
  selectUserInvalid,
  selectUses,
  vipCardInfo,
  withdrawRefund,
  type VipCard,
  type VipCardPurchase,
  type VipCardServiceBalance,
  type VipCardUse,
} from '@/subjects/vipcards/api'
import type { Refund } from '@/subjects/purchases/api'
import { readTime } from '@/wire/times'
import { desk } from '../desk'
import { file } from '../hosts'
import { demo, newId, type Member } from '../members'
import { paidBefore, refund, sell } from '../payments'
import { picture } from '../picture'
import { push } from '../push'
import { distanceTo } from './shops'
import { closedShops, shopOf, shops } from '../world/shops'
import { staffOf } from '../world/staff'
import { moment } from '../world/times'
import { servicesOf } from '../world/vipcards'
import { answer, pageOf, refuse } from '../wire'

file('pictures', '/fuli/vip.png', picture('vip', 'VIP'), 'image/svg+xml')

// ---- On sale

const cardOf = (id: string) =>
  shops.flatMap(({ vipCards }) => vipCards).find(({ vipId }) => vipId === id) ?? refuse('该VIP卡已下架')
/**
 * A card is over when its state is 0 or its time has passed; either is enough. Running out of
 * stock is a separate check in `buyVipCard`.
 */
const isOver = ({ state, validTime }: Pick<VipCard, 'state' | 'validTime'>) =>
  state === 0 || readTime(validTime) < Date.now()

answer(listVipCards, ({ fields: { storeId, pageSize } }) => {
  // A closed shop has its own message in `closedShops`; an unknown id gets the general one.
  const { store, vipCards } = shopOf(storeId) ?? refuse(closedShops.get(storeId) ?? '没有找到这家门店')
  // Sold cards are the issued ones less those left: 100 issued with 40 left and 50 with 50 left
  // make 60.
  const totalPurchase = vipCards.reduce((sum, { vipSize, vipSurplusSize }) => sum + vipSize - vipSurplusSize, 0)
  return { customerService: store.customerService, list: pageOf(vipCards, pageSize), totalPurchase }
})
answer(nearbyVipCards, ({ fields: { city, pageSize, ...from } }) => {
  // Shops store the city without its suffix, so a trailing 市 is cut off before comparing: 杭州市
  // finds 杭州. What remains of the request in `from` is the position to measure from.
  const around = shops
    .filter(({ store }) => store.city === city.replace(/市$/, ''))
    .toSorted((a, b) => distanceTo(a, from) - distanceTo(b, from))
  // Cards follow the order of their shops, nearest first, and paging counts cards rather than
  // shops.
  return pageOf(
    around.flatMap(({ vipCards }) => vipCards),
    pageSize,
  )
})
answer(vipCardInfo, ({ fields: id }) => ({ list: [cardOf(id)] }))
answer(selectShopVip, ({ fields: { vipId } }) => servicesOf(cardOf(vipId)))

answer(buyVipCard, ({ user, fields: { vipId, payType } }) => {
  if (!user.phone) refuse('请先登录')
  const card = cardOf(vipId)
  if (shopOf(card.storeId)!.store.status < 0) refuse('店铺异常，无法购买')
  if (isOver(card)) refuse('该VIP卡已失效，无法购买')
  if (card.vipSurplusSize < 1) refuse('该VIP卡已售罄')
  // Made before the sale so that the payment's order and the member's card share one id. `decide`
  // later refunds by `buyId` and depends on that.
  const id = newId()
  return sell(user, {
    ...billOf(card, id),
    payType,
    // Stock and ownership change only in this callback, so opening a payment takes no card away.
    paid: () => {
      card.vipSurplusSize--
      addCard(user, card, id)
    },
  })
})
/**
 * Also used for the demo member's past purchases, so they have the same form as real ones. The
 * price charged is the discounted one.
 */
const billOf = ({ storeName, vipName, discountPrice }: VipCard, id: string) => ({
  orders: [{ id, storeName, amount: discountPrice }],
  orderType: 4,
  subject: `${storeName} ${vipName}`,
})

// ---- In the hands of members

interface Held {
  /**
   * Compared by identity in the lookups, so it has to be the very object that requests carry as
   * `user`.
   */
  owner: Member
  card: VipCardPurchase
  /**
   * Balances of this purchase; `use` lowers their `surplusSize`.
   */
  services: VipCardServiceBalance[]
  /** The latest first. */
  uses: VipCardUse[]
  /**
   * Set while a refund is asked for and kept after the decision, so that a refusal can show its
   * reason. Withdrawing the request clears it.
   */
  refund?: Refund
}
/** The newest first. */
const held: Held[] = []
/**
 * Spreads the card and its services into new objects. Expiry, refund state and balances can then
 * change for one buyer without touching the card on sale or other buyers. The entry is returned so
 * the demo data can go on changing it.
 */
function addCard(owner: Member, card: VipCard, buyId: string, getTime = moment(0, 'T')) {
  const { latitude, longitude } = shopOf(card.storeId)!.store
  const mine: Held = {
    owner,
    card: {
      ...card,
      buyId,
      userId: owner.id,
      latitude,
      longitude,
      getTime,
      latelyTime: null,
      inputer: null,
      refundState: null,
    },
    services: servicesOf(card).map(service => ({ ...service, surplusSize: service.size })),
    uses: [],
  }
  held.unshift(mine)
  return mine
}
/**
 * `refundState` is null before any request, 0 while one waits, 1 once refunded and -1 when
 * refused. Only 1 ends the card; a waiting or refused request leaves it valid until its time runs
 * out.
 */
const isValid = ({ card }: Held) => card.refundState !== 1 && readTime(card.validTime) > Date.now()
const heldBy = (owner: Member, buyId: string) =>
  held.find(mine => mine.owner === owner && mine.card.buyId === buyId) ?? refuse('没有找到这张VIP卡')

// Both lists use the same test with opposite outcomes, so a card is in exactly one of them at a
// given moment.
for (const [endpoint, valid] of [
  [selectUser, true],
  [selectUserInvalid, false],
] as const)
  answer(endpoint, ({ user, fields: { pageSize } }) =>
    pageOf(
      held.filter(mine => mine.owner === user && isValid(mine) === valid),
      pageSize,
    ).map(({ card }) => ({ cardUser: card })),
  )
answer(selectStoreUser, ({ user, fields: { buyId } }) => heldBy(user, buyId).services)
answer(selectUses, ({ user, fields: { buy_id } }) => heldBy(user, buy_id).uses)

answer(refundInfo, ({ user, fields: { buyId } }) => heldBy(user, buyId).refund ?? null)
answer(askRefund, ({ user, fields: { buyId, describes } }) => {
  const mine = heldBy(user, buyId)
  if (!isValid(mine)) refuse('VIP卡已失效，不能退款')
  if (mine.card.latelyTime) refuse('VIP卡已使用，不能退款')
  // Anything but null blocks, including -1: after a refusal the member can't ask again, while
  // withdrawing resets the state to null and allows a new request.
  if (mine.card.refundState !== null) refuse('您已申请过退款')
  if (!describes.trim() || describes.length > 50) refuse('请填写50字以内的退款原因')
  mine.refund = { id: newId(), describes, reason: null }
  mine.card.refundState = 0
  return null
})
answer(withdrawRefund, ({ user, fields: id }) => {
  // The id here is that of the refund, not of the purchase.
  const mine = held.find(({ owner, refund }) => owner === user && refund?.id === id)
  // Covers two cases at once: with no such refund the left side is undefined, and a decided one is
  // 1 or -1. Neither equals 0.
  if (mine?.card.refundState !== 0) return refuse('退款已处理，不能取消')
  mine.card.refundState = null
  mine.refund = undefined
  return null
})

// ---- The shop's side

function use({ card, services, uses }: Held, time = moment(0, 'T')) {
  // Uses rotate among the services that still have something left: with 3 of them and 4 earlier
  // uses, 4 % 3 = 1 picks the second. With none left, the remainder is NaN, the lookup gives
  // undefined and nothing is recorded.
  const left = services.filter(({ surplusSize }) => surplusSize)
  const service = left[uses.length % left.length]
  if (!service) return
  // Alternates between the shop's first two staff members, with a general title when there is no
  // such person.
  const worName = staffOf(card.storeId)[uses.length % 2]?.name ?? '店长'
  service.surplusSize--
  uses.unshift({ getTime: time, worName })
  Object.assign(card, { latelyTime: time, inputer: worName })
}
/**
 * The presence of a reason makes it a refusal; without one the money goes back through the
 * purchase id. Both ways notify the owner.
 */
function decide({ owner, card, refund: wish }: Held, reason?: string) {
  card.refundState = reason ? -1 : 1
  if (reason) wish!.reason = reason
  else refund(owner, card.buyId)
  push(owner, 123, card.storeName, `${card.vipName}的退款${reason ? '申请未通过' : '已同意'}`)
}
desk('VIP卡', () =>
  held.filter(isValid).map(mine => {
    // Steps set to undefined are not on offer. While a refund waits, the card can't be used, which
    // keeps the balance unchanged until the decision.
    const { owner, card, services } = mine
    const left = services.reduce((sum, { surplusSize }) => sum + surplusSize, 0)
    const asked = card.refundState === 0
    return {
      id: card.buyId,
      text: `${owner.nickname}，${card.storeName}，${card.vipName}，剩${left}次${asked ? `\n申请退款：${mine.refund!.describes}` : ''}`,
      steps: {
        使用一次:
          left && !asked
            ? () => {
                use(mine)
                push(owner, 123, card.storeName, `${card.vipName}已使用一次`)
              }
            : undefined,
        同意退款: asked ? () => decide(mine) : undefined,
        拒绝退款: asked ? () => decide(mine, '活动卡按优惠价售出，不支持退款，可以转赠给朋友使用。') : undefined,
        // One minute ago is enough: `isValid` then fails and the card moves to the member's past
        // cards.
        到期: () => (card.validTime = moment(-1)),
      },
    }
  }),
)

// What the demo member has bought: more than a page of past cards, and one in each state.
const day = 24 * 60
const sellers = shops.filter(({ vipCards }) => vipCards.length)
/**
 * `age` is days since purchase. With age 60 and the default 365 days, the card was published 80
 * days ago and is valid for another 305.
 */
function boughtBefore(k: number, age: number, which = 0, validFor = 365) {
  const { vipCards } = sellers[k]!
  const card = vipCards[which % vipCards.length]!
  const id = newId()
  const time = moment(-age * day, 'T')
  paidBefore(demo, time, { ...billOf(card, id), payType: k % 2 ? '微信' : '支付宝' })
  const [publishTime, validTime] = [-age - 20, validFor - age].map(from => moment(from * day))
  return addCard(demo, { ...card, publishTime: publishTime!, validTime: validTime! }, id, time)
}
// Runs from the oldest purchase to the newest because `addCard` puts each at the front. For k = 13
// the card was bought 920 days ago and ended 555 days ago; its 3 + 1 = 4 uses fall 900, 870, 840
// and 810 days ago, all within its validity.
for (let k = 13; k > 1; k--) {
  const past = boughtBefore(k, 400 + k * 40, k)
  for (let uses = 0; uses < 3 + (k % 4); uses++) use(past, moment((-380 - k * 40 + uses * 30) * day, 'T'))
}
const refused = boughtBefore(5, 60, 1)
refused.card.refundState = -1
refused.refund = { id: newId(), describes: '买重复了，家里已经有一张。', reason: '活动卡按优惠价售出，不支持退款。' }
boughtBefore(1, 12)
const used = boughtBefore(0, 45, 1)
// From the earliest to the latest, since each use goes to the front of the list and overwrites
// `latelyTime`.
for (const age of [40, 26, 9]) use(used, moment(-age * day, 'T'))
