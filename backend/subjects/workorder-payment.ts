/** What is taken off a work order, and its payment. */
import { termsOf } from '@/subjects/coupons/api'
import {
  aliSignature,
  amountDue,
  payPlatformCoupons,
  payStoreCoupons,
  setCoupons,
  type WorkOrder,
} from '@/subjects/workorders/api'
import { add } from '@/kit/amounts'
import { checkoutCoupon, unused, withCoupons } from './coupons'
import type { Member } from '../members'
import { sell } from '../payments'
import { shopOf } from '../world/shops'
import { answer, refuse } from '../wire'
import { billOf, finish, inService, toPay, workOf } from './workorders'

const shopFor = ({ storeId }: WorkOrder) => shopOf(storeId) ?? refuse('没有找到这家门店')

/** `receive` tells whether a coupon can be used on this order. */
function offered(who: Member, orderId: string, fromShop: boolean) {
  const { order } = workOf(who, orderId)
  return unused(who, fromShop ? shopFor(order) : undefined)
    .map(checkoutCoupon)
    .map(({ userCoupon, ...row }) => {
      const terms = termsOf({ userCoupon, ...row })
      const usable = { ...terms, receive: terms.limitMoney <= amountDue(order) }
      return { userCoupon, [fromShop ? 'coupons' : 'couponsqv']: usable }
    })
}
answer(payStoreCoupons, ({ user, body }) => offered(user, body, true))
answer(payPlatformCoupons, ({ user, body }) => offered(user, body, false))

answer(setCoupons, ({ user, fields: { orderId, conId, storeConId } }) => {
  const work = workOf(user, orderId)
  const { order } = work
  // The page that paid lets go of its coupons when it closes: they are spent
  if (!inService(work)) return order.paid
  if (order.state !== 7) refuse('订单尚未到付款环节')
  const due = amountDue(order)
  const platform = withCoupons(user, shopFor(order), due, conId)
  const both = withCoupons(user, shopFor(order), due, [...conId, ...storeConId])
  work.coupons = both.claims
  Object.assign(order, {
    paid: both.claims.length ? both.price : 0,
    plaDiscount: add(due, -platform.price),
    storeDiscount: add(platform.price, -both.price),
  })
  return both.price
})

answer(aliSignature, ({ user, fields: { orderId, type } }) => {
  const work = workOf(user, orderId)
  const { order } = work
  if (!inService(work)) refuse('订单已支付')
  if (order.state !== 7) refuse('订单尚未到付款环节')
  const amount = toPay(work)
  // As they stand now: the page may let go of them before the money arrives
  const { coupons } = work
  const { storeDiscount, plaDiscount } = order
  if (coupons.some(({ used }) => used)) refuse('优惠券已使用，请重新选择')
  return sell(user, {
    ...billOf(work, amount, type),
    coupons,
    paid() {
      finish(work, { paid: amount, storeDiscount, plaDiscount, payType: type === '微信' ? 2 : 1 })
    },
  })
})
