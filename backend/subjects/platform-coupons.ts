/** Coupons of the platform: new users get them once, all together. */
import { freeCollar, userStageList, type NewUserCoupon } from '@/subjects/coupons/api'
import type { Member } from '../members'
import { answer, pageOf, refuse } from '../wire'

const coupons: NewUserCoupon[] = [
  { id: '701', conponsScope: '洗车', money: 10, integral: 0 },
  { id: '702', conponsScope: '保养', money: 30, integral: 0 },
  { id: '703', conponsScope: '工时', money: 20, integral: 0 },
  { id: '704', conponsScope: '通用', money: 50, integral: 500 },
]
/** Who has them, and since when. */
export const claimed = new Map<Member, number>()

answer(userStageList, ({ fields: { pageSize } }) => ({ list: pageOf(coupons, pageSize) }))
answer(freeCollar, ({ user }) => {
  if (claimed.has(user)) refuse('您已领取过新人优惠券')
  claimed.set(user, Date.now())
  return null
})
