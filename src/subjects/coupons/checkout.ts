/**
 * The coupons chosen at a checkout. The price follows by itself.
 *
 *   const { coupons, finalprice, references } = useProductCoupons(shopid, () => accMul(buysize.value, product.value?.price))
 *   <CheckoutCoupons :coupons />  折后 ￥{{ finalprice }}
 *   ask(buyProduct, { …, ...references() })
 *
 * In a checkout of several shops each order has its own: `order.coupon = shopCoupon(order.store.id, () => sum)`, then
 * `<CheckoutCoupons :coupons="[order.coupon]" />`, `order.coupon.total` and `order.coupon.chosen`.
 */
import { computed, shallowReactive } from 'vue'
import {
  couponRows,
  noCoupon,
  payPlatformUnused,
  payStoreUnused,
  priceAfter,
  termsOf,
  type CheckoutCoupon,
  type CouponRef,
} from './api'
import { confirm, toast } from '@/phone/feedback'
import { onShow } from '@/phone/pages'
import { call, type Reply } from '@/wire/ask'

/** One row of a checkout, with the list that it opens. */
export interface CouponChoice {
  title: '商户优惠券' | '平台优惠券'
  /** Unknown until it has come. */
  list?: CheckoutCoupon[]
  chosen?: CheckoutCoupon
  /** The list marks the chosen coupon, and a further tap on it gives it up. */
  marks: boolean
  /** The amount that a coupon's threshold is held against. */
  readonly price: number
  /**
   * Fewer pieces than at the choice: the price as a whole no longer reaches the chosen coupon's threshold. Until there
   * are more again it takes nothing off and isn't sent.
   */
  readonly short?: boolean
  /** The list opens. */
  open?: () => void
  /** A tap on a coupon; true when that settles the choice. */
  choose: (coupon: CheckoutCoupon) => boolean | Promise<boolean>
}
/** A failed request leaves the list as it was: one can pay without coupons. */
async function fill(choice: CouponChoice, reply: Promise<Reply<CheckoutCoupon[]>>) {
  const { data } = await reply
  if (!Array.isArray(data)) return
  choice.list = couponRows(data)
  // Used up meanwhile, by an order that was paid
  if (!data.some(({ userCoupon }) => userCoupon?.id === choice.chosen?.userCoupon.id)) choice.chosen = undefined
}
export const isSame = (a: CheckoutCoupon, b?: CheckoutCoupon) => !!b && termsOf(a).id === termsOf(b).id
export const meets = (coupon: CheckoutCoupon, price: number) => termsOf(coupon).limitMoney <= price
const counting = ({ chosen, short }: CouponChoice) => (short ? undefined : chosen)

/** A shop's coupon and one of the platform for a single product; `base` is its price times its number. */
export function useProductCoupons(storeId: string, base: () => number | undefined) {
  const full = () => base() ?? 0
  const store: CouponChoice = shallowReactive<CouponChoice>({
    title: '商户优惠券',
    marks: true,
    get price() {
      return priceAfter(full(), counting(platform))
    },
    get short() {
      return !!store.chosen && !meets(store.chosen, full())
    },
    async choose(coupon) {
      if (isSame(coupon, store.chosen)) return giveUp(store)
      if (!meets(coupon, store.price)) return refuse('未满足使用条件')
      if (termsOf(coupon).specialoffer === 0) {
        const question = { text: '该优惠券不可与平台券叠加使用', yes: '继续使用', no: '重新选择' }
        if (!(await confirm(question))) return false
        platform.chosen = undefined
      }
      store.chosen = coupon
      return true
    },
  })
  const platform: CouponChoice = shallowReactive<CouponChoice>({
    title: '平台优惠券',
    marks: true,
    get price() {
      return priceAfter(full(), counting(store))
    },
    get short() {
      return !!platform.chosen && !meets(platform.chosen, full())
    },
    async choose(coupon) {
      if (isSame(coupon, platform.chosen)) return giveUp(platform)
      if (!meets(coupon, platform.price)) return refuse('未满足使用条件')
      const other = store.chosen && termsOf(store.chosen)
      if (other?.specialoffer === 0) return refuse('选择的商户优惠券不可与平台券叠加使用')
      if (other && !store.short && priceAfter(full(), coupon) <= other.limitMoney) {
        if (!(await confirm({ text: '选择该平台券将不满足优惠券使用金额' }))) return false
        store.chosen = undefined
      }
      platform.chosen = coupon
      return true
    },
  })
  const readers = new Map([
    [store, () => fill(store, call(payStoreUnused, storeId))],
    [platform, () => fill(platform, call(payPlatformUnused))],
  ])
  // It may have failed the first time
  for (const [choice, read] of readers) choice.open = () => void (choice.list?.length || read())
  onShow(() => readers.forEach(read => void read()))

  function reference(choice: CouponChoice): [CouponRef] {
    const sent = counting(choice)?.userCoupon
    return [sent ? { conId: sent.couponsId, id: sent.id } : noCoupon]
  }
  return {
    coupons: [store, platform],
    /** "折后"; nothing before the price is known. */
    finalprice: computed(() => {
      const price = base()
      return price === undefined ? undefined : priceAfter(price, counting(platform), counting(store))
    }),
    references: () => ({ plaCouponId: reference(platform), storeCoupon: reference(store) }),
  }
}

/** One coupon for the order of one shop among several. It can be changed for another, not given up. */
export function shopCoupon(storeId: string, base: () => number) {
  const choice: CouponChoice & { readonly total: number } = shallowReactive({
    title: '商户优惠券' as const,
    list: undefined,
    chosen: undefined,
    marks: false,
    get price() {
      return base()
    },
    /** The order's amount after its coupon. */
    get total() {
      return priceAfter(base(), choice.chosen)
    },
    open: () => void fill(choice, call(payStoreUnused, storeId)),
    choose(coupon: CheckoutCoupon) {
      if (!meets(coupon, choice.price)) return refuse('不符合使用条件')
      choice.chosen = coupon
      return true
    },
  })
  return choice
}
function giveUp(choice: CouponChoice) {
  choice.chosen = undefined
  return true
}
function refuse(text: string) {
  toast(text)
  return false
}
