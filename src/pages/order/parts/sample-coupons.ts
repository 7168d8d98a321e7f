/** The coupons that the old page for sending an order shows, and the rule by which they are chosen. */
export interface SampleCoupon {
  id: number
  type: '通用券' | '材料券'
  rule: string
  name: string
  content: string
  price: string
  time: string
  choosed: boolean
}
const coupon = (id: number, type: SampleCoupon['type'], price: string, content: string): SampleCoupon => ({
  id,
  type,
  rule: '满100可用',
  name: '优惠券',
  content,
  price,
  time: '2022.01.01-2022.12.31',
  choosed: false,
})
export const usable = () => [
  coupon(0, '通用券', '10', '全场通用'),
  coupon(1, '通用券', '10', '全场通用'),
  coupon(2, '材料券', '20', '仅抵扣材料费'),
  coupon(3, '材料券', '20', '仅抵扣材料费'),
]
export const unusable = () => [coupon(4, '通用券', '10', '未到使用时间'), coupon(5, '通用券', '10', '已过使用时间')]

/** Takes a coupon or gives it back; false when one of its type is taken already. */
export function turnCoupon(all: SampleCoupon[], chosen: SampleCoupon) {
  if (!chosen.choosed && all.some(other => other.choosed && other.type === chosen.type)) return false
  chosen.choosed = !chosen.choosed
  return true
}
export const discountOf = (all: SampleCoupon[]) =>
  all.reduce((sum, { choosed, price }) => sum + (choosed ? Number(price) : 0), 0)
