/** What the platform tells its users, and which of it they have seen. */
import { allNotices, noticeOptime, noticesOfType, noticeTypes, type UserNotice } from '@/subjects/notices/api'
import { userNewestCollectList } from '@/subjects/tips/api'
import { countMessages } from './chat'
import { desk } from '../desk'
import { members, type Member } from '../members'
import { drawn } from '../pictures'
import { push } from '../push'
import { answer, pageOf } from '../wire'
import { moment } from '../world/times'

/**
 * A notice names its type by the place in this list, counted from 1, and the ids are the same
 * numbers as text. Changing the order would move existing notices to another type.
 */
const types = ['系统公告', '活动通知', '安全提醒', '版本更新'].map((type, k) => ({ id: String(k + 1), type }))
answer(noticeTypes, () => types)

/**
 * Whether a notice has been seen differs from member to member, so it is worked out for each
 * answer and not kept here.
 */
type Notice = Omit<UserNotice, 'state'>
/**
 * So many days ago, counted in minutes: 0.2 gives 288 minutes back. A negative number lies ahead,
 * which is how the maintenance notice names tomorrow.
 */
const days = (n: number, between?: string) => moment(-n * 1440, between)
/** The latest first. */
const notices: Notice[] = (
  [
    [0.2, 1, '节假日门店营业安排', '<p>节假日各门店<strong>正常营业</strong>，热门时段请提前预约。</p>', []],
    [
      1,
      2,
      '周三洗车日',
      '<p>指定门店洗车立减十元，<span style="color:#d0311a">每车每周一次</span>。</p>',
      ['洗车', '内饰'],
    ],
    [2, 3, '雨季行车提醒', '<p>出发前看一眼雨刮和轮胎花纹，到店可免费检查。</p>', ['雨刮', '轮胎', '刹车']],
    [6, 1, '系统维护', `<p>支付服务将于 ${days(-1, 'T').slice(0, 16)} 维护半小时，其间请勿付款。</p>`, []],
    [11, 2, '空调清洁周', '<p>换滤芯送管道消毒，夏天之前做一次，冷风没有异味。</p>', ['空调']],
    [19, 3, '别把 TPMS 报警当误报', '<p>TPMS 灯亮了先停车看胎，再到最近的门店补气。</p>', ['轮胎']],
    [33, 4, '1.0.0 版本上线', '<p>施工进度可以实时查看，接送车也能在手机上预约了。</p>', []],
    [47, 1, '用户协议更新', '<p>我们更新了用户协议中关于退款的说明，可在“设置”中查看。</p>', []],
  ] as const
).map(([ago, kind, title, content, pictures]) => ({
  type: types[kind - 1]!.type,
  title,
  content,
  images: pictures.map(name => drawn('service', name)).join(',') || null,
  sendTime: days(ago),
}))

/** When members have last looked. */
const looked = new Map<Member, string>()
/**
 * The times are texts of one format, so comparing them as text compares the moments. Somebody who
 * has never looked counts as having looked a day and a half ago: right after the start, the
 * notices of 0.2 and 1 day are new and the one of 2 days is not.
 */
const isSeen = (who: Member, { sendTime }: Notice) => sendTime <= (looked.get(who) ?? days(1.5))
/**
 * The page is cut first, and the marks are set on copies of its rows, since the notices themselves
 * are shared by all members.
 */
const page = (who: Member, found: Notice[], pageSize: string) =>
  pageOf(found, pageSize).map(notice => ({ ...notice, state: isSeen(who, notice) }))
answer(allNotices, ({ user, fields }) => page(user, notices, fields.pageSize))
// An unknown type finds no kind. Nothing then matches undefined, and the page comes out empty
// without a refusal.
answer(noticesOfType, ({ user, fields }) => {
  const kind = types.find(({ id }) => id === fields.type)
  return page(
    user,
    notices.filter(({ type }) => type === kind?.type),
    fields.pageSize,
  )
})
// One moment covers all notices of all types, so a single look clears the whole count for this
// member.
answer(noticeOptime, ({ user }) => {
  looked.set(user, moment())
  return null
})
countMessages(who => ({ noticeSize: notices.filter(notice => !isSeen(who, notice)).length }))

/** The tips page has a line for the latest ones, without their marks. */
answer(userNewestCollectList, () =>
  notices.slice(0, 3).map(({ content }, k) => ({ id: String(k + 1), content: content.replace(/<[^>]*>/g, '') })),
)

/**
 * Goes to the front to keep the latest first, which the tips and the desk's line rely on. Its time
 * is the present, so it is new to members who looked earlier.
 */
function publish() {
  notices.unshift({
    type: types[1]!.type,
    title: '周末免费检测',
    content: '<p>本周末到店可免费检测电瓶和胎压，无需预约。</p>',
    images: drawn('service', '电瓶'),
    sendTime: moment(),
  })
  for (const member of members) push(member, '001', '活动通知', '周末免费检测')
}
desk('平台通知', () => [
  { id: 'notices', text: `已发布 ${notices.length} 条，最新：${notices[0]!.title}`, steps: { 发布活动通知: publish } },
])
