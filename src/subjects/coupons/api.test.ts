import { expect, test } from 'vitest'
import { couponOffer, heldValue, recommendation, type CouponDef } from './api'

// Kind, amount and discount; then how shops offer it, what it reads in the wallet, and what a friend is told
test.each([
  [0, 30, 10, '满200减30', '￥30', '满200立减30'],
  [1, 12.5, 10, '满200抵12.5', '￥12.5', '满200立减12.5'],
  [2, 0, 8.5, '满200享8.5折', '8.5折', '满200享8.5折'],
  [2, 50, 8.5, '满200享8.5折', '￥50', '满200享8.5折'],
  [3, 30, 10, '', '￥30', '满200立减30'],
])('kind %i, ￥%f, %f tenths', (couponType, money, discount, offer, value, told) => {
  const coupon = { couponType, money, discount, limitMoney: 200, couponsName: '保养券' } as CouponDef
  expect([couponOffer(coupon), heldValue(coupon)]).toEqual([offer, value])
  expect(recommendation({ ...coupon, businessName: '云杉美车' })).toBe(`推荐优惠券保养券\n${told}\n云杉美车`)
})
