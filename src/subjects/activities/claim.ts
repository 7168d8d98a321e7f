import type { CenterCoupon } from './api'
import { userCollar } from '@/subjects/coupons/api'
import { frontPage, toast } from '@/phone/feedback'
import { ask } from '@/wire/ask'

/** Claims a coupon of the centre; whether it was done. */
export async function savecoupon({ businessId, couponsId }: CenterCoupon) {
  const page = frontPage.value
  const done = (await ask(userCollar, { store_id: businessId, coupon_id: couponsId })) !== undefined
  if (done && page === frontPage.value) toast('领取成功')
  return done
}
/** Marks a claimed coupon wherever a list holds it. */
export const received = (rows: CenterCoupon[], { couponsId }: CenterCoupon) =>
  rows.map(row => (row.couponsId === couponsId ? { ...row, receive: true } : row))
