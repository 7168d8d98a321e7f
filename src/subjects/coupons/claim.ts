/** Claiming what a shop offers. */
import { selectValidState, userCollar, type CouponDef } from './api'
import { $openBind } from '@/subjects/account/gate'
import { busyRows } from '@/kit/busy'
import { changing } from '@/kit/loaded'
import { sendsOnce } from '@/kit/once'
import { findRows, rowsOf } from '@/kit/paged-list'
import { emit } from '@/phone/events'
import { sayHere } from '@/phone/feedback'
import { shieldPage } from '@/phone/veil'
import { call, seek } from '@/wire/ask'

declare module '@/phone/events' {
  interface Events {
    /** The user has claimed a coupon, maybe on the page above: lists mark theirs. */
    couponClaimed: Pick<CouponDef, 'couponsId'>
  }
}

const once = sendsOnce()
type Claimed = Pick<CouponDef, 'businessId' | 'couponsId'>
async function claim({ businessId, couponsId }: Claimed) {
  const say = sayHere()
  async function look() {
    const offered = await findRows(
      async pageSize => rowsOf(await seek(selectValidState, { pageSize, storeId: businessId })),
      coupon => coupon.couponsId === couponsId,
    )
    return offered?.filter(({ receive }) => receive).map(() => null)
  }
  const send = () => call(userCollar, { store_id: businessId, coupon_id: couponsId })
  const reply = await changing(once(couponsId, send, look))
  say(reply.ok ? '领取成功' : reply.message)
  // It may have arrived without an answer, or by another phone
  const claimed = reply.ok || !!(await look())?.length
  if (claimed) {
    emit('couponClaimed', { couponsId })
    shieldPage() // its button has gone: the second of two quick taps would open what lies below
  }
  return claimed
}
/**
 * Whether the coupon is the user's now; a refusal is shown. Undefined for a visitor, whom it leads to the login, and for a
 * second tap meanwhile.
 */
export const claimCoupon = busyRows(
  ({ couponsId }: Claimed) => couponsId,
  async coupon => ((await $openBind()) ? undefined : claim(coupon)),
)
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
