/** The shop's coupons: each call brings the next page, and a claim marks the coupon where it stands. */
import { ref } from 'vue'
import { selectValidState, userCollar, type CouponDef } from '@/subjects/coupons/api'
import { useBusy } from '@/kit/busy'
import { $openBind } from '@/subjects/account/gate'
import { rowsOf, usePagedList } from '@/kit/paged-list'
import { toast } from '@/phone/feedback'
import { ask, call } from '@/wire/ask'

export type ShopCoupons = ReturnType<typeof useCoupons>
export function useCoupons(storeId: string) {
  const total = ref(0)
  const list = usePagedList<CouponDef>(
    async pageSize => {
      const reply = await call(selectValidState, { pageSize, storeId })
      if (!reply.ok) return undefined
      const page = rowsOf(reply.data) ?? []
      if (page.length) total.value = reply.data.total
      return page.map(({ startTime, endTime, ...rest }) => ({
        ...rest,
        startTime: startTime.slice(0, 10),
        endTime: endTime.slice(0, 10),
      }))
    },
    (): boolean => list.rows.value.length >= total.value,
  )

  async function claim(couponsId: string, store_id: string) {
    const done = await ask(userCollar, { store_id, coupon_id: couponsId })
    if (done === undefined) return
    toast('领取成功')
    list.rows.value = list.rows.value.map(row => (row.couponsId === couponsId ? { ...row, receive: true } : row))
  }
  const { run: receivecoupon } = useBusy(async (couponsId: string) => {
    if (!(await $openBind())) await claim(couponsId, storeId)
  })
  /** From the strip, which then also grows. */
  const { run: getcoupon } = useBusy(async (coupon: CouponDef) => {
    if (coupon.receive) return toast('该优惠券已领取')
    if (await $openBind()) return
    await claim(coupon.couponsId, coupon.businessId)
    await list.again()
  })

  void list.more()
  return { ...list, total, receivecoupon, getcoupon }
}
