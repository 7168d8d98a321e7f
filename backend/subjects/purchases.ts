/** Services and packages that members have bought. */
import {
  askRefund,
  buyService,
  isRefundable,
  refundInfo,
  userList,
  userUsedList,
  withdrawRefund,
  type PurchasedItem,
  type PurchasedService,
  type Refund,
  type RefundState,
} from '@/subjects/purchases/api'
import { isPackage, type IncludedProduct, type ServiceItem, type ServicePackage } from '@/subjects/services/api'
import { readTime } from '@/wire/times'
import { desk } from '../desk'
import { demo, newId, type Member } from '../members'
import { paidBefore, refund, sell } from '../payments'
import { push } from '../push'
import { offerOf } from './services'
import { shopOf, shops } from '../world/shops'
import { staffOf } from '../world/staff'
import { moment } from '../world/times'
import { answer, pageOf, refuse } from '../wire'

/**
 * The two halves of a refund live apart: `refund` here keeps the request and the shop's answer,
 * while its state sits in `bought` as `refundState`. Both have to change together. `used` decides
 * which of the two lists shows the purchase.
 */
interface Purchase {
  owner: Member
  buyId: string
  bought: PurchasedService
  used: boolean
  refund?: Refund
}
/** The newest first. */
export const purchases: Purchase[] = []

/**
 * In minutes, the unit that `moment` takes for an offset from now: one day is 1,440.
 */
const day = 24 * 60
/** Puts a paid offer into the member's list. */
function addPurchase(
  owner: Member,
  offer: ServiceItem | ServicePackage,
  buyId = newId(),
  refundState: RefundState = null,
  time = moment(),
) {
  // The offer's shop has to exist. `buyService` checks this before it sells, and the demo
  // purchases below take their offers from `shops` itself.
  const { name, address, latitude, longitude } = shopOf(offer.storeId)!.store
  const { storeId, projectName, price, discountPrice, details, instructions } = offer
  // These fields are spread into a single service and into every item of a package, so each
  // package item repeats the buyId, shop, time and prices of the whole.
  const whole = { buyId, storeId, storeName: name, storeAdds: address, latitude, longitude, time, price, discountPrice }
  // Fills the gaps where an offer names no product: a single service without `productItem` becomes
  // one 次 under its own projectName. `getTime` and `inputer` stay null until `perform` sets them.
  const work = ({ productName, size, unit, image }: Partial<IncludedProduct>) => ({
    productName: productName ?? projectName,
    size: size ?? 1,
    unit: unit ?? '次',
    image: image ?? '',
    getTime: null,
    inputer: null,
  })
  // In a package this goes on the set and not on its items. That is why `offerIn` and `shopIn`
  // below look in different places.
  const described = { projectName, refundState, details, instructions }
  // Exactly one of `setMeal` and `singleDTO` is filled, and `perform`, `offerIn` and `shopIn` rely
  // on it.
  const bought: PurchasedService = isPackage(offer)
    ? {
        setMeal: {
          packagesId: offer.id,
          ...described,
          setMeal: offer.list.map((item): PurchasedItem => {
            const { give, giveDay = 0 } = item
            return { ...whole, ...work(item), give, giveDay, giveTime: give ? moment(giveDay * day) : '' }
          }),
        },
      }
    : { singleDTO: { id: offer.id, state: 0, ...described, ...whole, ...work(offer.productItem ?? {}) } }
  const purchase: Purchase = { owner, buyId, bought, used: false }
  // Adding at the front keeps the order, so purchases have to be added from the oldest to the
  // newest.
  purchases.unshift(purchase)
  return purchase
}

/** The shop has done the work. */
function perform({ bought: { singleDTO, setMeal } }: Purchase, time = moment()) {
  // Treats both kinds as a list of items, so a package is completed as a whole, with one time on
  // all its items.
  const done = singleDTO ? [singleDTO] : setMeal!.setMeal
  // The items share one shop, so the first one is enough to find the staff. A shop without staff
  // signs as 店长.
  const inputer = staffOf(done[0]!.storeId)[0]?.name ?? '店长'
  for (const item of done) Object.assign(item, { getTime: time, inputer })
  if (singleDTO) singleDTO.state = 1
}
/**
 * Left out, `time` reaches `perform` as undefined and its default, the present moment, applies.
 * Setting `used` moves the purchase to the other list.
 */
const use = (purchase: Purchase, time?: string) => {
  perform(purchase, time)
  purchase.used = true
}

// Nothing is added to the member's list here. The purchase and the higher `sold` count come from
// the `paid` callback, so an order that is not paid leaves no trace in either.
answer(buyService, ({ user, fields: { serviceId, payType, type } }) => {
  if (!user.phone) refuse('请先登录')
  const { offer, shop } = offerOf(serviceId)
  // The request's type has to agree with the offer found: 2 for a package, anything else for a
  // single service.
  if (isPackage(offer) !== (type === 2)) refuse('没有找到这项服务')
  if (shop.store.status < 0 || !shopOf(offer.storeId)) refuse('店铺异常，无法购买')
  // Packages are sold past their date, as their page says.
  if (!isPackage(offer) && readTime(offer.validTime) < Date.now()) refuse('活动已结束')
  // This id becomes the buyId as well, and `decide` later uses it to name the payment to refund.
  const orderId = newId()
  return sell(user, {
    orders: [{ id: orderId, storeName: shop.store.name, amount: offer.discountPrice }],
    orderType: 3,
    subject: `${shop.store.name} ${offer.projectName}`,
    payType,
    paid: () => {
      offer.sold++
      addPurchase(user, offer, orderId)
    },
  })
})

/**
 * Filters before it cuts the page, so a page is not shortened by the purchases of others.
 */
const listed = (who: Member, used: boolean, page: string) =>
  pageOf(
    purchases.filter(purchase => purchase.owner === who && purchase.used === used),
    page,
  ).map(({ bought }) => bought)
answer(userList, ({ user, fields: { pageSize } }) => listed(user, false, pageSize))
answer(userUsedList, ({ user, fields: { pageSize } }) => listed(user, true, pageSize))

// ---- Giving it back

const offerIn = ({ bought: { singleDTO, setMeal } }: Purchase) => (singleDTO ?? setMeal)!
/**
 * The shop's fields and the time of buying are on the items of a package, so its first item speaks
 * for all.
 */
const shopIn = ({ bought: { singleDTO, setMeal } }: Purchase) => (singleDTO ?? setMeal!.setMeal[0])!
/**
 * Looks only among the owner's purchases: the buyId of another member is refused just like an
 * unknown one.
 */
const purchaseOf = (owner: Member, buyId: string) =>
  purchases.find(purchase => purchase.owner === owner && purchase.buyId === buyId) ?? refuse('没有找到这笔购买')

answer(refundInfo, ({ user, fields: { buyId } }) => purchaseOf(user, buyId).refund ?? null)
// Only a refundState of null lets a request through, so a refused one (-1) cannot be asked again,
// nor can a waiting (0) or granted (1) one. The reason may not be blank, and its length counts
// untrimmed: 50 characters pass, 51 do not.
answer(askRefund, ({ user, fields: { buyId, describes } }) => {
  const purchase = purchaseOf(user, buyId)
  if (!isRefundable(shopIn(purchase).time)) refuse('购买已超过72小时，不能退款')
  if (offerIn(purchase).refundState !== null) refuse('您已申请过退款')
  if (!describes.trim() || describes.length > 50) refuse('请填写50字以内的退款原因')
  purchase.refund = { id: newId(), describes, reason: null }
  offerIn(purchase).refundState = 0
  return null
})
// The request consists of the refund's own id, not the buyId. Only a waiting refund can be
// withdrawn, and going back to null lets the member ask anew.
answer(withdrawRefund, ({ user, fields: id }) => {
  const purchase = purchases.find(({ owner, refund }) => owner === user && refund?.id === id)
  if (!purchase || offerIn(purchase).refundState !== 0) return refuse('退款已处理，不能取消')
  offerIn(purchase).refundState = null
  purchase.refund = undefined
  return null
})
/**
 * The reason alone picks the outcome: with one the request is refused, without one the money goes
 * back. It needs a purchase with a waiting request, which the desk below makes sure of.
 */
function decide(purchase: Purchase, reason?: string) {
  const offer = offerIn(purchase)
  offer.refundState = reason ? -1 : 1
  if (reason) purchase.refund!.reason = reason
  else refund(purchase.owner, purchase.buyId)
  const outcome = reason ? '申请未通过' : '已同意'
  push(purchase.owner, 123, shopIn(purchase).storeName, `${offer.projectName}的退款${outcome}`)
}

// A waiting request is listed even when the service is used. Otherwise only unused purchases
// without a granted refund appear, so one whose refund was refused can still be completed.
desk('已购服务', () =>
  purchases
    .filter(purchase => offerIn(purchase).refundState === 0 || (!purchase.used && offerIn(purchase).refundState !== 1))
    .map(purchase => {
      const { owner, buyId, used, refund: wish } = purchase
      const { storeName } = shopIn(purchase)
      const { projectName, refundState } = offerIn(purchase)
      const asked = refundState === 0
      return {
        id: buyId,
        text: `${owner.nickname}，${storeName}，${projectName}${asked ? `\n申请退款：${wish!.describes}` : ''}`,
        steps: {
          完成服务:
            used || asked
              ? undefined
              : () => {
                  use(purchase)
                  push(owner, 123, storeName, `${projectName}已完成`)
                },
          同意退款: asked ? () => decide(purchase) : undefined,
          拒绝退款: asked ? () => decide(purchase, '工位和材料已为您备好，请按预约时间到店。') : undefined,
        },
      }
    }),
)

// What the demo member has bought so far: more than a page of it, with a refund in every state.
const refunds: RefundState[] = [null, null, 0, null, -1, null, 1]
const selling = shops.filter(shop => shop.services.length).slice(0, 16)
// Runs from the oldest purchase to the newest because `addPurchase` puts each in front. With 16
// shops the ages fall from 46 days at k = 0 to 1 day at k = 15.
selling.toReversed().forEach(({ store, services, packages }, k) => {
  const age = ((selling.length - k) * 3 - 2) * day
  // Every fifth purchase, from k = 2 on, is a package, so the shops at those places need at least
  // one.
  const offer = k % 5 === 2 ? packages[0]! : services[k % services.length]!
  // Counts from the newest purchase, so the third newest has the waiting refund, the fifth a
  // refused one and the seventh a granted one.
  const refundState = refunds[(selling.length - 1 - k) % 7]
  const purchase = addPurchase(demo, offer, undefined, refundState, moment(-age))
  if (refundState != null) {
    const reason = refundState === -1 ? '材料已经拆封，不能退回。' : null
    purchase.refund = { id: newId(), describes: '临时出差，近期不能到店。', reason }
  }
  paidBefore(demo, moment(-age), {
    orders: [{ id: purchase.buyId, storeName: store.name, amount: offer.discountPrice }],
    orderType: 3,
    subject: offer.projectName,
    payType: k % 3 ? '支付宝' : '微信',
  })
  // Has to follow `paidBefore`, which books the payment under the same buyId. The money goes back
  // one day after the purchase.
  if (refundState === 1) refund(demo, purchase.buyId, undefined, { time: moment(-age + day) })
  // The four oldest were used two days after they were bought.
  if (k < 4) use(purchase, moment(-age + 2 * day))
})
