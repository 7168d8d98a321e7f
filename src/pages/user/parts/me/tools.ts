/** The entries of "我的工具". */
import type { FunctionalComponent } from 'vue'
import agent from '~icons/mingcute/briefcase-line'
import appeal from '~icons/mingcute/idcard-line'
import bill from '~icons/mingcute/bill-line'
import complaint from '~icons/mingcute/report-line'
import coupon from '~icons/mingcute/coupon-line'
import fetchCar from '~icons/mingcute/key-1-line'
import footprint from '~icons/mingcute/history-line'
import gift from '~icons/mingcute/gift-line'
import hold from '~icons/mingcute/list-check-line'
import offers from '~icons/mingcute/ticket-line'
import packet from '~icons/mingcute/red-packet-line'
import past from '~icons/mingcute/store-2-line'
import promotion from '~icons/mingcute/announcement-line'
import promotions from '~icons/mingcute/trophy-line'
import purchased from '~icons/mingcute/shopping-bag-1-line'
import question from '~icons/mingcute/question-line'
import returnCar from '~icons/mingcute/car-3-line'
import service from '~icons/mingcute/service-line'
import shop from '~icons/mingcute/store-line'
import star from '~icons/mingcute/star-line'
import vip from '~icons/mingcute/vip-1-line'
import type { UserRecord } from '@/subjects/account/api'
import type { Query } from '@/phone/pages'
import type { Route } from '@/routes'

/**
 * What a tool shows and where it leads. The page is typed as a Route, so an address that the app
 * doesn't know fails to compile.
 */
export interface ToolEntry {
  name: string
  icon: FunctionalComponent
  page: Route
  /**
   * Sets apart entries that lead to the same page: 免费开店 and 推广中心 both open allActivity, with type
   * 5 and type 4. The page alone therefore doesn't identify an entry.
   */
  query?: Query
  /** Where the user's record counts what waits there. */
  count?: keyof UserRecord
}
/**
 * The order counts: toolsWith inserts the promotion entries at index 8, after 问题/建议 and before
 * 客服中心. Whoever adds or removes one of the first eight entries moves that place and has to adapt
 * the index. The list itself stays unchanged, since toSpliced returns a copy, so toolsWith can be
 * called again with other rights.
 */
const fixed: ToolEntry[] = [
  { name: '平台卡劵', icon: coupon, page: '/pages/plus/couponcenter' },
  { name: '红包卡券', icon: packet, page: '/pages/plus/cardbag' },
  { name: '我的VIP卡', icon: vip, page: '/pages/user/active/useractivecard' },
  { name: '已购服务', icon: purchased, page: '/pages/user/purchased/userpurchased' },
  { name: '我的足迹', icon: footprint, page: '/pages/user/userfootprint' },
  { name: '我的账单', icon: bill, page: '/pages/user/bill' },
  { name: '我的评价', icon: star, page: '/pages/user/userevaluate' },
  { name: '问题/建议', icon: question, page: '/pages/plus/complaintcenter' },
  { name: '客服中心', icon: service, page: '/pages/plus/customer' },
  { name: '诚邀代理', icon: agent, page: '/pages/user/active/daili' },
  { name: '接车记录', icon: fetchCar, page: '/pages/Access/accessindex', count: 'pickUpSize' },
  { name: '送车记录', icon: returnCar, page: '/pages/Tccess/tccessindex', count: 'giveCarSize' },
  { name: '领券中心', icon: offers, page: '/pages/active/activecenter/centerindex' },
  { name: '投诉记录', icon: complaint, page: '/pages/shop/complaint/complaintindex' },
  { name: '车牌申报', icon: appeal, page: '/pages/user/appeal/appeallist' },
  { name: '历史维保门店', icon: past, page: '/pages/user/HistoricalRecord/HistoricalRecord' },
  { name: '挂单列表', icon: hold, page: '/pages/user/Registration/index', count: 'hangSize' },
  { name: '已领权益', icon: gift, page: '/pages/user/earnedInterest/earnedInterest' },
  { name: '免费开店', icon: shop, page: '/pages/webVue/allActivity', query: { type: 5 } },
]
/**
 * Kept out of the fixed list because it appears only for users who may promote.
 */
const own: ToolEntry = { name: '我的推广', icon: promotion, page: '/pages/plus/extension' }
/**
 * Needs both conditions: withCentre without promotes adds nothing. With both, this entry follows
 * 我的推广, and the 19 fixed entries become 21.
 */
const centre: ToolEntry = { name: '推广中心', icon: promotions, page: '/pages/webVue/allActivity', query: { type: 4 } }

/** Whether the user may promote the app, and has the centre for it, too. */
export const toolsWith = (promotes: boolean, withCentre: boolean) =>
  fixed.toSpliced(8, 0, ...(promotes ? [own] : []), ...(promotes && withCentre ? [centre] : []))
