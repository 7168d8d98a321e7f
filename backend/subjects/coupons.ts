/** Shop coupons: what is on offer, and who has claimed what. */
import { selectValidState, userCollar, type CouponDef } from '@/subjects/coupons/api'
import { file } from '../hosts'
import type { Member } from '../members'
import { describeShop } from './shop-page'
import { answer, pageOf, refuse } from '../wire'
import { shopOf, type Shop } from '../world/shops'

export interface Claim {
  owner: Member
  coupon: CouponDef
  shop: Shop
}
export const claims: Claim[] = []
const hasClaimed = (who: Member, coupon: CouponDef) =>
  claims.some(claim => claim.owner === who && claim.coupon === coupon)

/** A shop's coupons as this user sees them. */
const couponsFor = (who: Member, { coupons }: Shop) =>
  coupons.map(coupon => ({ ...coupon, receive: hasClaimed(who, coupon) }))
describeShop((shop, who) => ({ couponsList: couponsFor(who, shop) }))

answer(selectValidState, ({ user, fields: { storeId, pageSize } }) => {
  const shop = shopOf(storeId) ?? refuse('没有找到这家门店')
  return { list: pageOf(couponsFor(user, shop), pageSize), total: shop.coupons.length }
})
answer(userCollar, ({ user, fields: { store_id, coupon_id } }) => {
  const shop = shopOf(store_id)
  const coupon = shop?.coupons.find(c => c.couponsId === coupon_id)
  if (!shop || !coupon) return refuse('没有找到这张优惠券')
  if (hasClaimed(user, coupon)) refuse('您已领取过这张优惠券')
  if (!coupon.number) refuse('优惠券已被领完')
  coupon.number--
  claims.push({ owner: user, coupon, shop })
  return null
})

file(
  'pictures',
  '/coupon/plain.svg',
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 662 240" preserveAspectRatio="none"><path fill="#fff4f1" d="M0 0h662v240H0z"/><path fill="#ffe6df" d="M0 0h190q-34 120 0 240H0z"/><circle cx="640" cy="16" r="70" fill="#ffe6df"/></svg>`,
)
