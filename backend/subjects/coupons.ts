/** Coupons: what shops offer, who holds which, and what they take off a purchase. */
import {
  expireList,
  expirePlaList,
  payPlatformUnused,
  payStoreUnused,
  priceAfter,
  selectValidState,
  termsOf,
  unusedList,
  unusedPlaList,
  usedList,
  usedPlaList,
  userCollar,
  type CheckoutCoupon,
  type CouponDef,
  type CouponRef,
  type WalletCoupon,
} from '@/subjects/coupons/api'
import { add } from '@/kit/amounts'
import { settings } from '@/settings'
import { desk } from '../desk'
import { file } from '../hosts'
import { demo, newId, type Member } from '../members'
import { picture } from '../picture'
import { describeShop } from './shop-page'
import { answer, pageOf, refuse } from '../wire'
import { day, shopOf, shops, type Shop } from '../world/shops'
import { moment } from '../world/times'

/** A coupon that a member holds. */
export interface Claim {
  id: string
  owner: Member
  coupon: CouponDef
  /** The platform's own have none. */
  shop?: Shop
  getTime: string
  validTime: string
  /** When it was used. */
  used?: string
}
export const claims: Claim[] = []
export function claim(owner: Member, coupon: CouponDef, shop?: Shop, past: Partial<Claim> = {}) {
  const validTime = shop ? coupon.endTime : day(90, '23:59:59')
  claims.push({ id: newId(), owner, coupon, shop, getTime: moment(), validTime, ...past })
}
export const hasClaimed = (who: Member, coupon: CouponDef) =>
  claims.some(claim => claim.owner === who && claim.coupon === coupon)

const stateOf = ({ used, validTime }: Claim) => (used ? 'used' : validTime > moment() ? 'unused' : 'expired')
/** What a member can still use: at this shop, or the platform's coupons. */
export const unused = (owner: Member, shop?: Shop) =>
  claims.filter(claim => claim.owner === owner && claim.shop === shop && stateOf(claim) === 'unused')
export const checkoutCoupon = ({ id, coupon, shop, getTime, validTime }: Claim): CheckoutCoupon => ({
  userCoupon: { id, couponsId: coupon.couponsId, getTime, validTime },
  [shop ? 'coupons' : 'couponsqv']: coupon,
})
answer(payStoreUnused, ({ user, fields: id }) =>
  unused(user, shopOf(String(id)) ?? refuse('没有找到这家门店')).map(checkoutCoupon),
)
answer(payPlatformUnused, ({ user }) => unused(user).map(checkoutCoupon))

/**
 * What remains of a price after the coupons that an order names, the platform's first; refuses what can't be used here.
 *
 *   const { price, claims } = withCoupons(user, shop, sum, [...plaCouponId, ...storeCoupon])
 *   sell(user, { …, coupons: claims })        // spent with the payment
 */
export function withCoupons(owner: Member, shop: Shop, price: number, refs: CouponRef[]) {
  const named = refs
    .filter(({ id }) => id)
    .map(
      ({ id }) => [...unused(owner), ...unused(owner, shop)].find(c => c.id === id) ?? refuse('优惠券已失效或已使用'),
    )
    .sort((a, b) => Number(!!a.shop) - Number(!!b.shop))
  const [first, second, third] = named
  if (third || (second && first!.shop === second.shop)) refuse('每种优惠券限用一张')
  if (second?.coupon.specialoffer === 0) refuse('选择的商户优惠券不可与平台券叠加使用')
  const rows = named.map(checkoutCoupon)
  if (rows.some(row => termsOf(row).limitMoney > price)) refuse('订单金额未达到优惠券的使用条件')
  return { price: priceAfter(price, ...rows), claims: named }
}

// ---- In the member's wallet, the latest first

const walletRow = ({ id, coupon, shop, getTime, validTime, used }: Claim): WalletCoupon => ({
  ...coupon,
  id,
  businessName: shop?.store.name ?? settings.appName,
  getTime,
  validTime,
  surplustime: used ? `${used.slice(0, 10)}使用` : validTime > moment() ? null : '已失效',
})
/** What the coupons of shops are worth that a member can still use. */
export const redPackets = (owner: Member) =>
  claims
    .filter(held => held.owner === owner && held.shop && stateOf(held) === 'unused')
    .reduce((sum, { coupon }) => add(sum, coupon.money), 0)
for (const [endpoint, state, ofShops] of [
  [unusedList, 'unused', true],
  [usedList, 'used', true],
  [expireList, 'expired', true],
  [unusedPlaList, 'unused', false],
  [usedPlaList, 'used', false],
  [expirePlaList, 'expired', false],
] as const)
  answer(endpoint, ({ user, fields: { pageSize } }) => {
    const found = claims.filter(claim => claim.owner === user && !!claim.shop === ofShops && stateOf(claim) === state)
    return pageOf(found.toReversed(), pageSize).map(walletRow)
  })

desk('优惠券', () =>
  claims
    .filter(held => held.shop && stateOf(held) === 'unused')
    .map(held => ({
      id: held.id,
      text: `${held.owner.nickname}，${held.shop!.store.name}，${held.coupon.couponsName}`,
      steps: { 到店使用: () => (held.used = moment()), 到期: () => (held.validTime = moment()) },
    })),
)

/** A shop's coupons as this user sees them. */
const couponsFor = (who: Member, { coupons }: Shop) =>
  coupons.map(coupon => ({ ...coupon, receive: hasClaimed(who, coupon) }))
describeShop((shop, who) => ({ couponsList: couponsFor(who, shop) }))

answer(selectValidState, ({ user, fields: { storeId, pageSize } }) => {
  const shop = shopOf(storeId) ?? refuse('没有找到这家门店')
  return { list: pageOf(couponsFor(user, shop), pageSize), total: shop.coupons.length }
})
answer(userCollar, ({ user, fields: { store_id, coupon_id } }) => {
  if (!user.phone) refuse('请先登录')
  const shop = shopOf(store_id)
  const coupon = shop?.coupons.find(c => c.couponsId === coupon_id)
  if (!shop || !coupon) return refuse('没有找到这张优惠券')
  if (hasClaimed(user, coupon)) refuse('您已领取过这张优惠券')
  if (!coupon.number) refuse('优惠券已被领完')
  coupon.number--
  claim(user, coupon, shop)
  return null
})

// What the demo member has collected elsewhere: more than a page of each kind.
const elsewhere = shops.slice(30).flatMap(shop => shop.coupons.map(coupon => ({ coupon, shop })))
const ago = (days: number) => moment(-days * 24 * 60)
for (let k = 35; k >= 0; k--) {
  const { coupon, shop } = elsewhere[k]!
  const past = [{}, { used: ago(k) }, { validTime: ago(k) }][(k + Math.floor(k / 3)) % 3]
  claim(demo, coupon, shop, { getTime: ago(k + 20), ...past })
}
for (const coupon of shops[0]!.coupons.slice(1, 4)) claim(demo, coupon, shops[0])

file(
  'pictures',
  '/coupon/plain.svg',
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 662 240" preserveAspectRatio="none"><path fill="#fff4f1" d="M0 0h662v240H0z"/><path fill="#ffe6df" d="M0 0h190q-34 120 0 240H0z"/><circle cx="640" cy="16" r="70" fill="#ffe6df"/></svg>`,
)
file('pictures', '/fuli/cou.png', picture('mark', '优惠券'), 'image/svg+xml')
