/** Claiming what a shop offers. */
import { userCollar, type CouponDef } from './api'
import { emit } from '@/phone/events'
import { frontPage, toast } from '@/phone/feedback'
import { ask } from '@/wire/ask'

declare module '@/phone/events' {
  interface Events {
    /** The user has claimed a coupon, maybe on the page above: lists mark theirs. */
    couponClaimed: Pick<CouponDef, 'couponsId'>
  }
}

/** Whether it was done; a refusal is shown. */
export async function claimCoupon({ businessId, couponsId }: Pick<CouponDef, 'businessId' | 'couponsId'>) {
  const page = frontPage.value
  const done = (await ask(userCollar, { store_id: businessId, coupon_id: couponsId })) !== undefined
  if (done) emit('couponClaimed', { couponsId })
  if (done && page === frontPage.value) toast('领取成功')
  return done
}
/** Marks a claimed coupon wherever a list holds it; where the list counts what is left, there is one fewer. */
export const received = <T extends Pick<CouponDef, 'couponsId' | 'receive'> & { number?: number }>(
  rows: T[],
  { couponsId }: Pick<CouponDef, 'couponsId'>,
) =>
  rows.map(row =>
    row.couponsId === couponsId && !row.receive
      ? { ...row, receive: true, ...(row.number && { number: row.number - 1 }) }
      : row,
  )
