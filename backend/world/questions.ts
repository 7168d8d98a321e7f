/** The questions of the demo world, the newest first. */
import type { Vote } from '@/subjects/votes/api'
import { drawn } from '../pictures'
import { circleNamed } from './circles'
import { accountNamed, likesSince, livingPost, remark, some, type Post, type Writer } from './posts'
import { pick } from './shops'
import { moment } from './times'

/** What others answer are its remarks. */
export interface KeptQuestion extends Post, Vote {
  title: string
  text: string
  picture: string
  tag: string
  reward: number
  /** The id of the answer that its asker has taken. */
  adopted: string
}

/**
 * What a row may add. For what is missing, write puts in empty strings or 0.
 */
interface More {
  photo?: string
  tag?: string
  reward?: number
  /**
   * The circle's name, not its id; write looks the id up.
   */
  circle?: string
  /**
   * Having one also sets the question's vote to 1; without it that is 0 and the three texts are
   * empty.
   */
  vote?: [title: string, yes: string, no: string]
  /** Its first answer was taken. */
  adopted?: boolean
  /** Further answers, told by nobody in particular. */
  crowd?: number
}
type Row = [by: Writer, title: string, text: string, answers: string[], more?: More]
/**
 * The newest first, as a row's place gives its age and its seed: a row put in between makes those
 * after it about nine hours older and changes who answers them. A row with adopted needs at least
 * one answer, or write throws on loading.
 */
const rows: Row[] = [
  [
    '若琳',
    '第一次保养必须回 4S 店吗',
    '车刚满五千公里，4S 店报价比小区门口的店贵一倍。在外面做保养会影响质保吗？',
    [
      '不影响。法规写得很清楚，只要用的机油和滤芯符合手册要求，留好工单和发票就行。',
      '首保一般是送的，先翻翻购车合同，别浪费了。',
      '我家这台一直在外面做，三年质保期内换过一次空调压缩机，照样免费。',
    ],
    { tag: '保养', reward: 20, circle: '新手上路互助会', crowd: 21 },
  ],
  [
    '林岚',
    '跑川西要不要换雪地胎',
    '下个月走小环线，最高到四千二，车是朗逸。租一套雪地胎大概一千二，值得吗？',
    [
      '只走小环线的话，四季胎加一副防滑链够了。过巴朗山早上有暗冰，十点以后再上。',
      '我十一月走的，全程没用上链条，但是带着心里踏实。',
    ],
    { tag: '自驾', reward: 10, photo: '山路垭口', circle: '成都周末自驾', crowd: 3 },
  ],
  [
    '春生',
    '网约车跑了二十万公里，变速箱油怎么换',
    '重力换还是循环机换？师傅说高里程不能循环，会把铁屑冲起来。',
    ['一直没换过的话，先重力换一次，跑五千公里再换一次，比一次性循环稳。', '看油底壳磁铁上的铁粉，多就别折腾了。'],
    { tag: '维修', reward: 50, adopted: true, crowd: 4 },
  ],
  [
    '小满',
    '小区地库长期停车，电瓶要断开吗',
    '出差两个月，上次回来打不着火。',
    ['断负极就行，记得先把窗户留条缝，不然有的车锁不上。', '买个几十块的断电开关，省得每次找扳手。'],
    { tag: '用车', vote: ['长期停车断不断电？', '断，省得搭电', '不断，请朋友开开'], crowd: 6 },
  ],
  [
    '新手',
    '左前轮有钉子但是不漏气，要拔吗',
    '胎压一直是 2.4，报警灯也没亮。',
    ['别自己拔，慢慢开到最近的店里拔，顺手就补了。钉在胎肩的话要换胎。'],
    { tag: '急', photo: '轮胎钉子', circle: '新手上路互助会', adopted: true },
  ],
  [
    '阿哲',
    '贴了隐形车衣还要打蜡吗',
    '店里推荐配套的养护剂，一瓶三百多。',
    ['不用蜡，中性洗车液就够了。带研磨的蜡反而会把车衣磨花。'],
    { tag: '美容', reward: 5 },
  ],
  [
    '大刘',
    '95 和 92 混着加过一次，要紧吗',
    '',
    ['不要紧，下次加回来就行。长期低标号才会爆震。', '手册写多少加多少，加高了也不会更省油。'],
    { tag: '用车', crowd: 2 },
  ],
  [
    '果果',
    '安全座椅装副驾还是后排',
    '宝宝一岁半，一个人带出门总想看着他。',
    ['后排，副驾有气囊。加一面后视小镜子就能看到。'],
    { tag: '亲子', adopted: true, vote: ['安全座椅装哪边？', '后排右侧', '后排中间'] },
  ],
  [
    '青柠',
    '油耗突然高了两个，先查什么',
    '同一条通勤路，7.1 变成 9.3，胎压正常。',
    ['先看空滤和火花塞，再想想最近是不是换了加油站。', '刹车拖滞也会，开一段路后摸摸轮毂烫不烫，小心手。'],
    { tag: '维修', reward: 15, crowd: 1 },
  ],
  [
    '苏打',
    '电车冬天续航打几折',
    '海豚 420，成都冬天开暖风。',
    ['八折左右，先通电预热再出门会好一些。'],
    { tag: '新能源' },
  ],
  [
    '老周',
    '手动挡停车挂几挡',
    '开了二十年都是一挡，邻居说要挂倒挡。',
    ['上坡一挡，下坡倒挡，平地随便，手刹拉紧。'],
    { tag: '用车' },
  ],
  [
    '贺兰',
    '换轮毂要不要备案',
    '原厂 16 寸换 17 寸，外径不变。',
    ['数据不超过就能过检，外观变了还是去备个案。'],
    { tag: '改装', reward: 10 },
  ],
  [
    '一禾',
    '车里过夜，一氧化碳会不会进来',
    '发动机不开，只开外接电源。',
    ['不开发动机没有一氧化碳，窗户还是要留缝。'],
    { tag: '自驾', circle: '露营车位' },
  ],
  ['川子', '后视镜被刮了，走保险划算吗', '换一个八百，去年没出过险。', [], { tag: '保险' }],
  [
    '海盐',
    '天窗漏水怎么办',
    '下雨时顶灯附近滴水。',
    ['多半是排水孔堵了，用细尼龙绳通一下，别用铁丝。'],
    { tag: '维修' },
  ],
  ['阿杜', '玻璃水能加自来水吗', '', ['夏天应急可以，冬天会冻裂喷水壶。'], {}],
  [
    '周骁',
    '刹车片还剩四毫米，能撑到过年吗',
    '每天三十公里市区。',
    ['三毫米就要换了，建议现在约上，年前店里排队。'],
    { tag: '保养', reward: 5, adopted: true },
  ],
  [
    '陈默',
    '行车记录仪选前后双录还是单录',
    '',
    ['双录，后面追尾的时候说得清。'],
    { vote: ['记录仪怎么选？', '前后双录', '单录够用'] },
  ],
  ['九月', '新车要不要做底盘装甲', '销售送了一千的券。', ['现在出厂都有防锈层，沿海再考虑。'], { tag: '新车' }],
  ['渝生', '重庆上坡起步总溜车', '自动挡，有自动驻车。', ['把自动驻车打开，踩深一点，等仪表亮灯。'], { tag: '新手' }],
  ['阿岚', '车顶架会不会影响年检', '', ['原厂行李架没问题，后加的先拆下来。'], { tag: '改装' }],
  ['林先生', '狗坐后排总晕车', '每次到高速口就吐。', ['出发前四小时别喂，窗户开一点，路上多停。'], { tag: '自驾' }],
  ['老唐', '补胎蘑菇钉和胶条哪个好', '', ['蘑菇钉，胶条只能应急。'], { tag: '维修' }],
  ['小米', '倒车影像突然黑屏', '重启车机就好，过两天又黑。', ['查一下后备箱线束，经常开合容易断。'], { tag: '维修' }],
]
/** The demo member has asked for a while: more than one page of them. */
const earlier: [title: string, text: string, answer: string][] = [
  ['洗车店说要去铁粉，有必要吗', '白车，三年没做过。', '白车一年一次，手摸着有沙粒感就该做了。'],
  ['朗逸后备箱异响', '过减速带咯噔一声。', '先把备胎螺丝拧紧，八成是它。'],
  ['高速上被石子崩了挡风玻璃', '米粒大的一个点。', '尽快去补，进了灰就补不透明了。'],
  ['空调开外循环还是内循环省油', '', '内循环省一点，但是别一直开，犯困。'],
  ['年检到底要带什么', '六年以内免检那种。', '手机上申领标志就行，不用开过去。'],
  ['四轮定位多久做一次', '', '不跑偏、不吃胎就不用做。'],
  ['机油灯亮了一下又灭了', '下坡的时候。', '马上量机油尺，多半是缺油了。'],
  ['二手儿童座椅能买吗', '', '看生产日期和有没有出过事故，拿不准就买新的。'],
  ['一个人开长途怎么防困', '', '两小时一停，比什么都管用。'],
  ['雨天后视镜看不清', '', '贴疏水膜，十几块一副。'],
]

/**
 * Filler for crowd. There are eight, so 21 further answers run through them more than twice.
 */
const plainly = [
  '我家也遇到过，去店里检查一下最放心。',
  '先看手册，每款车不太一样。',
  '同问，蹲一个结果。',
  '去年问过师傅，说法和楼上一样。',
  '不着急的话等下次保养一起看。',
  '拍张照片发出来，大家好判断。',
  '我是直接约了附近的店，二十分钟就弄好了。',
  '别听推销的，多问两家再定。',
]

/**
 * Turns a row into a question that is minutesAgo old, with its answers spread over the time since.
 * livingPost is asked for no talk of its own, because the answers made here become the remarks.
 */
function write([by, title, text, answers, more = {}]: Row, minutesAgo: number, seed: number): KeptQuestion {
  const { photo, tag = '', reward = 0, circle, vote, adopted, crowd = 0 } = more
  const [voteTitle = '', voteYes = '', voteNo = ''] = vote ?? []
  // some draws from the car owners without the two members, and the filter takes out the asker.
  // With more answers than speakers, they start over.
  const speakers = some(30, seed).filter(account => account !== accountNamed(by))
  // Splits the age into two parts more than there are answers, so that these fall after the
  // question and before now: two answers to a question of 200 minutes ago come 150 and 100 minutes
  // ago.
  const since = (k: number) => moment(-minutesAgo * (1 - (k + 1) / (answers.length + crowd + 2)))
  // The row's own answers go first and so are the oldest. The likes rely on this, with 9, 7 and 5
  // for them and 0 to 2 for the filler, and so does adopted, which takes the first.
  const all = [...answers, ...Array.from({ length: crowd }, (_, k) => plainly[(k + seed) % plainly.length]!)]
  const remarks = all.map((words, k) =>
    remark(speakers[k % speakers.length]!, words, {
      time: since(k),
      likes: likesSince(since(k), k < answers.length ? 9 - k * 2 : k % 3, k + seed),
    }),
  )
  // livingPost is spread first so that the fields below replace its own. adopted has to be read
  // before remarks.reverse(), which turns the array round in place: afterwards remarks[0] would be
  // the latest answer.
  return {
    ...livingPost(accountNamed(by), minutesAgo, seed, 0),
    title,
    text,
    picture: photo ? drawn('photo', photo) : '',
    tag,
    reward,
    adopted: adopted ? remarks[0]!.id : '',
    circleId: circle ? circleNamed(circle).circleId : '',
    vote: vote ? 1 : 0,
    voteTitle,
    voteYes,
    voteNo,
    remarks: remarks.reverse(),
  }
}
/**
 * In minutes, the unit of minutesAgo.
 */
const hour = 60
/**
 * Ages grow with k, which keeps the newest first without sorting. The rows are 35, 616, 1147
 * minutes old and so on: the uneven part stays below 50, against steps of 540. The last row is
 * under nine days old, while the earlier ones begin at 280 days and lie about 23 days apart. Of
 * those, the first, fourth, seventh and tenth have no adopted answer.
 */
export const questions: KeptQuestion[] = [
  ...rows.map((row, k) => write(row, 35 + k * 9 * hour + ((k * 41) % 50), k)),
  ...earlier.map(([title, text, answer], k) =>
    write(
      ['林岚', title, text, [answer], { tag: pick(['用车', '维修', '保养'], k), adopted: k % 3 > 0 }],
      (k * 23 + 280) * 24 * hour + k * 67,
      k + 3,
    ),
  ),
]
// One that only its asker still sees
questions.find(({ title }) => title === '二手儿童座椅能买吗')!.state = 0
