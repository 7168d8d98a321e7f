/** Coupons at a checkout: which ones a member holds, and what they take off the price. The stand-in counts with it, too. */
import { accMul, add } from '@/kit/amounts'
import { aes, get, post, rsa } from '@/wire/endpoint'
import type { CouponDef } from './api'

/** A coupon that the user holds, with what it grants under one of two names. */
export interface CheckoutCoupon {
  /** The user's copy. */
  userCoupon: {
    id: string
    couponsId: string
    getTime: string
    validTime: string
  }
  /** Issued by a shop. */
  coupons?: CouponDef
  /** Issued by the platform. */
  couponsqv?: CouponDef
}
export const termsOf = ({ coupons, couponsqv }: CheckoutCoupon) => (coupons ?? couponsqv)!

/** How an order names a coupon; both texts are empty when none is used. */
export interface CouponRef {
  conId: string
  id: string
}
export const noCoupon: CouponRef = { conId: '', id: '' }
/** For orders of several shops and for work orders; the checkout of a single product names the user's copy twice. */
export const couponRef = (coupon?: CheckoutCoupon): CouponRef =>
  coupon ? { conId: termsOf(coupon).couponsId, id: coupon.userCoupon.id } : noCoupon

/** The user's coupons of a shop, by its id. */
export const payStoreUnused = post('/product/product-buy/payStoreUnused', rsa<string>(), aes<CheckoutCoupon[]>())
export const payPlatformUnused = get('/product/product-buy/payPlatformUnused', aes<CheckoutCoupon[]>())

/** As the sheets show them: with dates in place of times. */
export const couponRows = (rows: CheckoutCoupon[]) =>
  rows
    .filter(row => row.userCoupon && termsOf(row))
    .map(({ userCoupon, ...row }): CheckoutCoupon => ({
      ...row,
      userCoupon: {
        ...userCoupon,
        getTime: (userCoupon.getTime ?? '').slice(0, 10),
        validTime: (userCoupon.validTime ?? '').slice(0, 10),
      },
    }))

/** The price after these coupons, one after the other. The platform's comes first. */
export const priceAfter = (price: number, ...coupons: (CheckoutCoupon | undefined)[]) =>
  coupons.reduce((left, coupon) => {
    if (!coupon) return left
    const { couponType, discount, money } = termsOf(coupon)
    return Math.max(couponType === 2 ? (accMul(accMul(left, discount), 0.1) ?? 0) : add(left, -money), 0)
  }, price)
