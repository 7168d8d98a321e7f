/** The circles of the demo world. */
import type { ImAccountId } from '@/subjects/chat/api'
import { newId } from '../members'
import { drawn } from '../pictures'
import { accountNamed, some, type Writer } from './posts'
import { moment } from './times'

/**
 * A notice in a circle, together with the accounts that have read it.
 */
export interface KeptNotice {
  id: string
  by: ImAccountId
  time: string
  content: string
  images: string[]
  readers: Set<ImAccountId>
}
/**
 * The writer counts as a reader from the start. minutes is an offset from now, so a notice from
 * the past needs a negative number.
 */
export const notice = (by: ImAccountId, content: string, images: string[] = [], minutes = 0): KeptNotice => ({
  id: newId(),
  by,
  time: moment(minutes),
  content,
  images,
  readers: new Set([by]),
})

export interface KeptCircle {
  circleId: string
  /** The owner. */
  userId: ImAccountId
  circleName: string
  /**
   * A drawn picture, or the text "[]" for a circle without a badge.
   */
  circleImage: string
  exhibitionImage: string
  circleIntroduce: string
  circleCity: string
  type: string
  carType: string
  userName: string
  userPhone: string
  time: string
  activityLevel: number
  /** In the order in which they came, the owner first. */
  members: { account: ImAccountId; since: string; admin?: boolean }[]
  /** The latest first. */
  notices: KeptNotice[]
}
/**
 * The owner is in members too, so this holds for owners without a separate check.
 */
export const isIn = ({ members }: KeptCircle, who: ImAccountId) => members.some(({ account }) => account === who)
type Row = [
  name: string,
  owner: Writer,
  introduction: string,
  photo: string,
  type: string,
  carType: string,
  city?: string,
]
/**
 * The index of a row decides the circle's age, badge, size and level, so a new row in the middle
 * changes all circles after it.
 */
const rows: Row[] = [
  ['成都周末自驾', '老唐', '周五晚上定路线，周六早上出发。不飙车，不掉队。', '山路周末', '自驾游', '其他'],
  ['新手上路互助会', '若琳', '没有笨问题。倒车入库、上高速、第一次保养，都可以问。', '江边新手', '用车经验', '其他'],
  ['朗逸车友之家', '大刘', '油耗、配件、通病，七年老车主都在这里。', '山路朗逸', '用车经验', '大众'],
  ['海豚电动生活', '苏打', '续航、充电桩和冬天的秘密。', '海边充电', '新车', '比亚迪'],
  ['摄影与公路', '陈默', '好看的路，和在路上拍的照片。', '夜色公路', '自驾游', '其他'],
  ['露营车位', '一禾', '哪里能停、哪里有水、哪里看得到星星。', '湖边营地', '自驾游', '其他'],
  ['改装只走合法路', '贺兰', '先看法规再动手，备案流程互相帮忙。', '轮胎改装', '改装', '其他'],
  ['周末洗车党', '阿哲', '毛巾、泡沫壶和一个有太阳的下午。', '江边洗车党', '保养维修', '其他'],
  ['接娃车队', '果果', '学校门口停车、安全座椅和后排的零食渣。', '车内接娃', '用车经验', '其他'],
  ['老车不退休', '老周', '十年以上的车都欢迎，修得好就接着开。', '风景老车', '保养维修', '其他'],
  ['重庆山路夜跑', '渝生', '南山、歌乐山，慢慢转，看灯。', '夜色山城', '自驾游', '其他', '重庆'],
  ['周三晚间拼车', '周骁', '城南到高新，下班顺路。', '夜色高新', '用车经验', '其他'],
  ['一个人也自驾', '林岚', '想去就去，不用等人凑齐。', '山路独行', '自驾游', '大众'],
]
export const circles: KeptCircle[] = rows.map(
  ([name, owner, circleIntroduce, photo, type, carType, city = '成都'], k) => {
    // Put first in members below. The last circle belongs to 林岚 herself, and since only the first
    // eleven add her by hand, she isn't in it twice.
    const userId = accountNamed(owner)
    // Asks for 3 to 21 people: 17 for the first circle, 3 for the second. The owner is taken out,
    // because he is put in front separately.
    const others = some(3 + ((k * 5 + 14) % 19), k).filter(account => account !== userId)
    // The demo member is in more of them than a page holds; the other one joins by hand
    const joins = k < 11 ? [accountNamed('林岚')] : []
    // In minutes: the first circle is 38 days old, and each further one 19 days older. Members
    // follow the owner at 0.9 of the age each, so the second joined about 34 days ago.
    const age = (k + 2) * 19 * 24 * 60
    return {
      circleId: newId(),
      userId,
      circleName: name,
      // Some have no badge, and show their large picture
      circleImage: k % 4 === 3 ? '[]' : drawn('photo', photo),
      exhibitionImage: drawn('photo', photo),
      circleIntroduce,
      circleCity: city,
      type,
      carType,
      userName: owner,
      userPhone: '13700137000',
      time: moment(-age),
      activityLevel: 35 + ((k * 23 + 51) % 60),
      members: [userId, ...others, ...joins].map((account, n) => ({
        account,
        since: moment(-age * 0.9 ** n),
        admin: n === 1 || n === 4,
      })),
      notices: [],
    }
  },
)
export const circleOf = (circleId: string) => circles.find(circle => circle.circleId === circleId)
/**
 * For names written in this code only. A name that doesn't match gives undefined in spite of the
 * type, and fails where the circle is first used.
 */
export const circleNamed = (name: string) => circles.find(circle => circle.circleName === name)!

/**
 * The latest first, as the index sets the age.
 */
const trips: [content: string, ...photos: string[]][] = [
  ['本周六早上七点锦城湖东门集合，去龙泉山看日出，自带早餐', '风景龙泉日出', '山路龙泉'],
  ['上周掉队的两台车已经安全到家。下次出发前请把手台调到 3 频道。'],
  ['彭州路段在修路，周末的路线改走成青旅游快速。'],
  ['新人请先看群里的路线说明，再报名。'],
  ['毕棚沟已经下雪，想去的请先换好雪地胎，带防滑链。', '风景毕棚沟雪'],
  ['这个月的四次出行都已满员，谢谢大家。'],
  ['长假不组织统一出行，路上注意安全。'],
  ['西岭雪山一日游的照片整理好了，需要原图的找我。', '山路西岭'],
  ['请不要在圈里转发保险广告。'],
  ['下次露营地点：白塔湖。帐篷还差两顶，有的请带上。', '湖边白塔湖'],
  ['车距！车距！车距！重要的事情说三遍。'],
  ['欢迎大家。这个圈只聊自驾，不聊别的。'],
]
const weekend = circleNamed('成都周末自驾')
// The ages grow with the square of the index: 0.3, 3.3 and 10.3 days for the first three. Readers
// are taken from the members by position: the demo member was added last, so cutting off the last
// four leaves her out of the first two notices.
weekend.notices = trips.map(([content, ...photos], k) => {
  const written = notice(
    weekend.userId,
    content,
    photos.map(photo => drawn('photo', photo)),
    -(k * k * 2 + k + 0.3) * 24 * 60,
  )
  // The demo member hasn't read the latest two
  for (const { account } of weekend.members.slice(k % 3, k > 1 ? undefined : -4)) written.readers.add(account)
  return written
})
// Written 2,900 minutes ago, a little over two days, and so far read by its writer alone.
circleNamed('新手上路互助会').notices = [
  notice(accountNamed('若琳'), '周四晚上八点在线答疑：第一次上高速要注意什么。问题可以先留在话题里。', [], -2900),
]
