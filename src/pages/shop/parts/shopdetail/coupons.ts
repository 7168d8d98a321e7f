/** The shop's coupons: each call brings the next page, and a claim marks the coupon where it stands. */
import { ref } from 'vue'
import { selectValidState, type CouponDef } from '@/subjects/coupons/api'
import { claimCoupon, received } from '@/subjects/coupons/claim'
import { rowsOf, usePagedList } from '@/kit/paged-list'
import { on } from '@/phone/events'
import { toast } from '@/phone/feedback'
import { call } from '@/wire/ask'
import { dayOf } from '@/wire/times'

export type ShopCoupons = ReturnType<typeof useCoupons>
export function useCoupons(storeId: string) {
  const total = ref(0)
  // The second function tells whether the list is complete: 20 rows of 35 are not, 35 of 35 are.
  // It uses `list` inside its own initializer, so it can only run after `usePagedList` has
  // returned, and its return type is written out because TypeScript can't infer it there.
  const list = usePagedList<CouponDef>(
    async pageSize => {
      const reply = await call(selectValidState, { pageSize, storeId })
      if (!reply.ok) return undefined
      const page = rowsOf(reply.data) ?? []
      // An empty page leaves the earlier total as it was.
      if (page.length) total.value = reply.data.total
      return page.map(({ startTime, endTime, ...rest }) => ({
        ...rest,
        startTime: dayOf(startTime),
        endTime: dayOf(endTime),
      }))
    },
    (): boolean => list.rows.value.length >= total.value,
  )

  on('couponClaimed', coupon => (list.rows.value = received(list.rows.value, coupon)))
  const receivecoupon = (couponsId: string) => claimCoupon({ couponsId, businessId: storeId })
  /** From the strip, which then also grows. */
  async function getcoupon(coupon: CouponDef) {
    if (coupon.receive) return toast('该优惠券已领取')
    // Undefined means that the claim failed, and then the list isn't loaded again.
    if ((await claimCoupon(coupon)) !== undefined) await list.again()
  }

  void list.more()
  return { ...list, total, receivecoupon, getcoupon }
}
