/*
 * Checks how the two coupons of a single product act on each other, and how one shop's order among
 * several swaps its coupon, with the phone and the wire replaced by stubs. `coupon` builds what
 * gets tapped, `tap` returns the answer together with the messages that came up, and prices are
 * then read off the live choice. `said` and `yes` are shared by the tests, so one that sets `yes`
 * to false has to set it back.
 */
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import type { CheckoutCoupon, CouponDef } from './api'
import { shopCoupon, useProductCoupons, type CouponChoice } from './checkout'

/** What the user was asked and told. */
const said: string[] = []
/**
 * Read when the question comes up, so a test can change the answer between two taps.
 */
let yes = true
vi.mock('@/phone/feedback', () => ({
  toast: (text: string) => void said.push(text),
  confirm: async ({ text }: { text: string }) => (said.push(text), yes),
}))
vi.mock('@/phone/pages', () => ({ onShow: (read: () => void) => read() }))
// `onShow` above runs its reader at once, so both lists are asked for during set-up. Null data
// makes `fill` stop before it writes anything.
vi.mock('@/wire/ask', () => ({ call: async () => ({ ok: true, data: null }) }))

/**
 * `isSame` compares the ids of the terms: with one id for all, a tap on another coupon would count
 * as giving up the chosen one.
 */
let ids = 0
const coupon = (terms: Partial<CouponDef>): CheckoutCoupon => {
  const id = String(++ids)
  // Without `specialoffer: 1` as the default a test could not set 0 apart, which brings up the
  // question about combining.
  const coupons = { id, couponsId: 'd' + id, couponType: 0, limitMoney: 0, specialoffer: 1, ...terms } as CouponDef
  return { userCoupon: { id: 'u' + id, couponsId: 'c' + id, getTime: '', validTime: '' }, coupons }
}
const off = (money: number, limitMoney = 0, more = {}) => coupon({ money, limitMoney, ...more })
const tenths = (discount: number) => coupon({ couponType: 2, discount })

/** Taps a coupon: whether that settles the choice, and what comes up. */
async function tap(choice: CouponChoice, chosen: CheckoutCoupon) {
  // Emptied first and spread after the await, so the result holds this tap's messages alone.
  said.length = 0
  return [await choice.choose(chosen), ...said]
}
function checkout(price: number) {
  const base = ref(price)
  const { coupons, finalprice, references } = useProductCoupons('1', () => base.value)
  return { base, store: coupons[0]!, platform: coupons[1]!, finalprice, references }
}

test('the platform coupon counts first, whichever was chosen first, and nothing gets a tail of digits', async () => {
  for (const first of ['store', 'platform'] as const) {
    const it = checkout(200)
    const picks = { store: off(20, 150), platform: tenths(9) }
    const second = first === 'store' ? 'platform' : 'store'
    await tap(it[first], picks[first])
    await tap(it[second], picks[second])
    // 200 at 9 tenths is 180, less 20 makes 160; with the shop's coupon first it would be 162.
    expect(it.finalprice.value).toBe(160)
  }
  for (const [base, chosen, price] of [
    [100, tenths(8.8), 88],
    [16.1, off(10), 6.1],
    [524.7, tenths(8.5), 446], // 445.995
    [5, off(10), 0],
  ] as const) {
    const it = checkout(base)
    await tap(it.store, chosen)
    expect(it.finalprice.value).toBe(price)
  }
})

test('coupons that exclude each other', async () => {
  const it = checkout(200)
  const store = off(20, 150)
  await tap(it.store, store)
  // what the platform's leaves must lie above the shop coupon's threshold
  const large = off(50)
  yes = false
  // 200 less 50 leaves 150, which only equals the threshold, and that already brings up the
  // question.
  expect(await tap(it.platform, large)).toEqual([false, '选择该平台券将不满足优惠券使用金额'])
  expect([it.store.chosen, it.platform.chosen]).toEqual([store, undefined])
  yes = true
  await tap(it.platform, large)
  expect([it.store.chosen, it.platform.chosen, it.finalprice.value]).toEqual([undefined, large, 150])
  expect(it.references()).toEqual({
    plaCouponId: [{ conId: large.userCoupon.couponsId, id: large.userCoupon.id }],
    storeCoupon: [{ conId: '', id: '' }],
  })

  const alone = off(30, 100, { specialoffer: 0 })
  expect(await tap(it.store, alone)).toEqual([true, '该优惠券不可与平台券叠加使用'])
  expect([it.platform.chosen, it.finalprice.value]).toEqual([undefined, 170])
  expect(await tap(it.platform, large)).toEqual([false, '选择的商户优惠券不可与平台券叠加使用'])
  // a further tap gives it up
  await tap(it.store, alone)
  expect([it.store.chosen, it.finalprice.value]).toEqual([undefined, 200])
  expect(await tap(it.store, off(10, 200.1))).toEqual([false, '未满足使用条件'])
})

test('a coupon whose threshold fewer pieces miss waits for more of them', async () => {
  const it = checkout(200)
  const [store, platform] = [off(20, 150), off(10, 100)]
  await tap(it.platform, platform)
  await tap(it.store, store)
  for (const [base, price, sent, against] of [
    [200, 170, [platform, store], [190, 180]],
    [140, 130, [platform], [130, 140]],
    [15, 15, [], [15, 15]],
    [150, 120, [platform, store], [140, 130]],
  ] as const) {
    // At 140 the shop coupon misses its 150, so it neither lowers the price nor is sent. At 150 it
    // counts again although the platform's leaves 140, because `short` goes by the whole price.
    it.base.value = base
    expect(it.finalprice.value).toBe(price)
    const { plaCouponId, storeCoupon } = it.references()
    expect([...plaCouponId, ...storeCoupon].flatMap(({ id }) => id || [])).toEqual(sent.map(c => c.userCoupon.id))
    expect([it.store.price, it.platform.price]).toEqual(against)
  }
  // Given up while it waits, and not asked about when the other is changed
  it.base.value = 140
  // 50 off 140 leaves 90, yet no question comes: a waiting coupon isn't weighed against the new
  // price.
  expect(await tap(it.platform, off(50))).toEqual([true])
  expect(it.store.chosen).toBe(store)
  expect([await tap(it.store, store), it.store.chosen]).toEqual([[true], undefined])
  // Whether two may be combined counts all the same
  it.base.value = 200
  await tap(it.store, off(20, 150, { specialoffer: 0 }))
  it.base.value = 140
  expect(await tap(it.platform, platform)).toEqual([false, '选择的商户优惠券不可与平台券叠加使用'])
})

test("among several shops a better coupon takes a weaker one's place", () => {
  const order = shopCoupon('1', () => 100)
  expect([order.choose(off(10, 50)), order.total]).toEqual([true, 90])
  // The threshold of 100 is held against the full 100, not the 90 that the present coupon leaves.
  expect([order.choose(off(30, 100)), order.total]).toEqual([true, 70])
  expect([order.choose(off(40, 101)), order.total]).toEqual([false, 70])
})
