/** Coupons of the platform: new users get theirs once, all together. */
import type { CouponDef, NewUserCoupon } from '@/subjects/coupons/api'
import { freeCollar, userStageList } from '@/subjects/coupons/api'
import { demo, describeUser, type Member } from '../members'
import { answer, pageOf, refuse } from '../wire'
import { day } from '../world/shops'
import { claim, claims } from './coupons'

/**
 * An order must reach five times the value unless `more` says otherwise: 30 off needs 150. `more`
 * is spread last, so it wins over everything above, as with 711, which needs 100 where the rule
 * would give 75.
 */
const coupon = (id: string, money: number, conponsScope: string, more: Partial<CouponDef & NewUserCoupon> = {}) => ({
  id,
  couponsId: `${id}1`,
  businessId: '',
  couponsName: `平台${conponsScope}券`,
  couponType: 0 as const,
  conponsScope,
  money,
  discount: 10,
  limitMoney: money * 5,
  startTime: day(-20),
  endTime: day(365, '23:59:59'),
  useDemand: '每单限用一张，可与支持叠加的门店优惠券同时使用。',
  receive: false,
  style: '',
  allNumber: 10000,
  number: 10000,
  specialoffer: 1,
  integral: 0,
  ...more,
})
const forNewUsers = [
  coupon('701', 10, '洗车'),
  coupon('702', 30, '保养'),
  coupon('703', 20, '工时'),
  coupon('704', 50, '通用', { integral: 500 }),
]
claim(demo, coupon('711', 15, '通用', { limitMoney: 100 }))
// A percentage coupon has no money value, so the rule of five would make its limit 0; it names its
// own.
claim(demo, coupon('712', 0, '材料', { couponType: 2, discount: 9, limitMoney: 200 }))
claim(demo, coupon('713', 10, '洗车'), undefined, { getTime: day(-80), used: day(-62, '16:20:08') })
claim(demo, coupon('714', 30, '保养'), undefined, { getTime: day(-130), used: day(-75, '10:41:33') })
claim(demo, coupon('715', 20, '通用'), undefined, { getTime: day(-120), validTime: day(-30, '23:59:59') })

/**
 * 704 costs 500 points, so it is shown among the others but not given away. The other three are.
 */
const free = forNewUsers.filter(({ integral }) => !integral)
/**
 * Coupons are compared as objects and not by id, so the claims have to hold these very objects.
 * The demo member's own coupons above are others, so the welcome is still open to that member.
 */
const isWelcomed = (who: Member) => claims.some(({ owner, coupon }) => owner === who && free.some(c => c === coupon))
describeUser(who => ({ receiveDiscount: Number(isWelcomed(who)) }))

answer(userStageList, ({ fields: { pageSize } }) => pageOf(forNewUsers, pageSize))
// Both checks come before the first claim, so nobody ends up with a part of the set. Having any
// one of the free coupons is enough to be refused.
answer(freeCollar, ({ user }) => {
  if (!user.phone) refuse('请先登录')
  if (isWelcomed(user)) refuse('您已领取过新人优惠券')
  for (const each of free) claim(user, each)
  return null
})
