/** What was said of each shop after a visit. Made up when somebody first asks for it, always the same. */
import type { StoreComment } from '@/subjects/comments/api'
import type { SubScores } from '@/subjects/shop-page/api'
import { drawn } from '../pictures'
import { day, pick, shops } from './shops'
import { staffOf } from './staff'

/** One visit's verdict: on the shop, and on the worker who did the job. */
export interface Evaluation extends Omit<StoreComment, 'ifLike'> {
  storeId: string
  /**
   * Empty when the shop has no staff to name.
   */
  worId: string
  /** As the evaluation form names them: the first is the shop's sign, the second its rooms. */
  ambientStar: number
  artisticStar: number
  label: string
  worComment: string
  likedBy: Set<string>
}

/**
 * Eighteen of them, which shares no factor with the step of 7 in write, so eighteen visits in a
 * row have different visitors. With 21 names they would repeat after three.
 */
export const names = [
  '阿岚同学',
  '老周爱车',
  '川A小李',
  '半糖拿铁',
  '西门吹风',
  '大白的主人',
  '开朗逸的猫',
  '周末去川西',
  '胡同学',
  '林间小路',
  '奶爸一号',
  '不吃香菜',
  '向南走',
  '小满',
  '打工人老张',
  '一只柯基',
  '晴天出发',
  '青城山下的车主',
]
/**
 * Keyed by the services in a shop's serve. A service without an entry borrows that of 保养, so this
 * key has to stay.
 */
const done: Record<string, { words: string[]; pictures: string[] }> = {
  洗车: {
    words: [
      '洗得很干净，轮毂缝里的泥都冲掉了。',
      '外观加内饰四十分钟，玻璃上没有水痕。',
      '师傅先预洗再上手，车漆没有添新划痕。',
      '内饰吸得仔细，儿童座椅下面的饼干渣也没了。',
    ],
    pictures: ['洗车', '轮胎', '内饰', '美容', '雨刮', '香薰'],
  },
  保养: {
    words: [
      '机油当面开封，换下来的机滤也拿给我看了。',
      '小保养送了全车检查，胎压和刹车片厚度都写在单子上。',
      '价格和页面上一样，没有推销别的项目。',
      '换完空调滤芯，开冷风再也没有霉味了。',
    ],
    pictures: ['机油', '滤芯', '空调', '电瓶', '轮胎', '保养'],
  },
  美容: {
    words: [
      '抛光之后漆面亮了一圈，细划痕基本看不见。',
      '真皮座椅清得很干净，也没有刺鼻的味道。',
      '镀晶做了两天，取车时师傅讲了怎么维护。',
      '贴膜边角收得很平，过了一个月也没有起泡。',
    ],
    pictures: ['抛光', '美容', '内饰', '洗车', '香薰', '轮胎'],
  },
  维修: {
    words: [
      '异响跑了三家，这里半小时就查出是平衡杆胶套。',
      '刹车片换完，师傅陪我试了一圈，脚感好多了。',
      '四轮定位给了前后两张数据单，方向不跑偏了。',
      '先报价再动手，换下来的旧件也还给我了。',
    ],
    pictures: ['刹车', '轮胎', '电瓶', '维修', '定位', '雨刮'],
  },
}
const also = [
  '休息区有热茶和充电线，等着不无聊。',
  '提前预约就不用排队，下次还来。',
  '',
  '前台说话客气，开票也快。',
  '已经是第三次来了，一直很稳定。',
  '隔着玻璃能看到施工，放心。',
  '门口好停车。',
]
/**
 * For three and four stars; bad is for two, the fewest that write gives.
 */
const middling = [
  '活儿没问题，就是周末人多，等了快一个小时。',
  '整体还行，后备厢边缘漏了一点没擦到。',
  '技术可以，停车位有点紧张，在路边等了一会儿。',
]
const bad = [
  '约好十点，十一点才开始做，中间也没有人说一声。',
  '取车时门缝里还有泥，又回去返了一次工。',
  '结账比电话里说的多了三十块，解释了半天。',
]
export const thanks = [
  '谢谢您的认可，下次到店记得做免费检测。',
  '感谢支持，祝您一路平安！',
  '您满意就是最好的广告，欢迎再来。',
]
const sorry = '很抱歉让您有不好的体验，店长已经电话联系您，差额当天退回。'
const ofWorker = [
  '手法细致，边做边讲。',
  '话不多，活儿很利落。',
  '有问必答，没有推销。',
  '',
  '听声音就知道是哪里的问题，老师傅。',
  '比说好的时间还早了十分钟。',
  '工具摆得整齐，车里一点没弄脏。',
  '换下来的旧件一件件讲给我听。',
]
const labels = ['技术过硬,耐心讲解', '动作利落', '不推销,准时', '']

/** Lost stars come in portions, so that the mean keeps to the shop's score and each kind of verdict is there. */
const portions = [1, 3, 1, 2]

/**
 * Works everything out from the shop's place in shops and the visit's number k, with no random
 * numbers of its own. An unknown shop has place -1 and finds nothing there; it gets an empty list,
 * as does a shop without a score.
 */
function write(storeId: string): Evaluation[] {
  const seed = shops.findIndex(({ store }) => store.id === storeId)
  const { store, score, visitorSize } = shops[seed] ?? {}
  if (!store || !score) return []
  const kinds = store.serve.split(',')
  // The newest colleague of a large team has not been rated yet.
  const staff = staffOf(storeId).slice(0, 4)
  let lost = 0
  let portion = 0
  // One evaluation for 25 visitors, rounded up: 130 make 6. The cap of 48 also keeps k within the
  // two digits of comId.
  return Array.from({ length: Math.min(Math.ceil(visitorSize! / 25), 48) }, (_, k) => {
    lost += 5 - score
    let stars = 5
    // At a score of 4.8 each visit adds 0.2 to lost. The fifth brings it to 1 and gets four stars;
    // fifteen visits later it has reached 3, and that visit gets two. The 0.01 forgives sums of
    // fractions that end just below a whole number.
    if (lost >= portions[portion % 4]! - 0.01) {
      stars -= portions[portion % 4]!
      lost -= portions[portion++ % 4]!
    }
    const { words, pictures } = done[kinds[k % kinds.length]!] ?? done.保养!
    const name = names[(seed * 5 + k * 7) % names.length]!
    const shown = [3, 0, 6, 0, 1, 0, 0, 4, 0, 2][(k + seed) % 10]!
    // Two to four days ago for the newest and four days more for each further one, so the list
    // needs no sorting and a reply one day later is still in the past.
    const days = k * 4 + 2 + (seed % 3)
    const time = (after: number) => day(after - days, `${10 + ((k * 3) % 9)}:${10 + ((k * 17) % 50)}:08`)
    const replied = stars < 3 || k % 3 === 0
    // The addition is dated 14 days after the visit, so the visit must be longer ago than that.
    const later = days > 14 && (stars < 3 || k % 7 === 4)
    // The worker goes by k, label and worComment by k + (k >> 2). In a team of four the first
    // worker thus gets label 0 at k = 0 and label 1 at k = 4; with k alone it would be label 0
    // both times.
    return {
      comId: `${storeId}8${String(k).padStart(2, '0')}`,
      storeId,
      userId: `17700000000000${String(names.indexOf(name)).padStart(5, '0')}`,
      identity: 0,
      userName: name,
      userImage: k % 11 === 5 ? '' : drawn('person', name),
      serviceStar: stars,
      worStar: stars,
      artisticStar: Math.max(stars - (k % 8 === 3 ? 1 : 0), 1),
      ambientStar: Math.max(stars - (k % 12 === 7 ? 1 : 0), 1),
      time: time(0).replace(' ', 'T'),
      busComment:
        stars === 5
          ? words[Math.floor(k / kinds.length) % words.length]! + also[(k + seed) % also.length]!
          : pick(stars > 2 ? middling : bad, portion + seed),
      picture: pictures
        .slice(0, shown)
        .map(name => drawn('service', name))
        .join(','),
      storeReply: replied ? (stars < 3 ? sorry : thanks[k % thanks.length]!) : null,
      replyTime: replied ? time(1).replace(' ', 'T') : null,
      addComment: later
        ? stars < 3
          ? '店长道了歉，又免费补做了一次，态度不错。'
          : '过了两周再来说一句，效果一直很好。'
        : null,
      addTime: later ? time(14).replace(' ', 'T') : null,
      praise: (k * 7 + seed) % 23,
      likedBy: new Set(),
      worId: staff[k % staff.length]?.worId ?? '',
      label: stars < 3 ? '等待较久' : labels[(k + (k >> 2)) % labels.length]!,
      worComment: stars < 3 ? '希望提前说一声要等多久。' : ofWorker[(k + (k >> 2)) % ofWorker.length]!,
    }
  })
}

const written = new Map<string, Evaluation[]>()
/** The newest first; a new one goes to the front. */
export function evaluationsOf(storeId: string): Evaluation[] {
  // The same array is handed out at each call, so an evaluation put into it is still there at the
  // next one.
  if (!written.has(storeId)) written.set(storeId, write(storeId))
  return written.get(storeId)!
}

/**
 * NaN for an empty list, which is why scoresOf looks at the length first.
 */
export const mean = (stars: number[]) => stars.reduce((sum, star) => sum + star, 0) / stars.length
/** A shop's sub-scores; null before its first evaluation. */
export function scoresOf(storeId: string): SubScores | null {
  const all = evaluationsOf(storeId)
  if (!all.length) return null
  // Strings with two decimals: 5, 5 and 4 stars give '4.67'. Below, ambient and artistic are read
  // crosswise, because the evaluation form has these two names the other way round.
  const score = (read: (e: Evaluation) => number) => mean(all.map(read)).toFixed(2)
  return {
    service: score(e => e.serviceStar),
    ambient: score(e => e.artisticStar),
    wor: score(e => e.worStar),
    artistic: score(e => e.ambientStar),
  }
}
