/** The articles of the demo world: what car owners write, and what shops do. */
import { drawn } from '../pictures'
import { circleNamed } from './circles'
import { accountNamed, livingPost, type Post, type Writer } from './posts'
import { shopOf, shops } from './shops'
import { staffOf } from './staff'

/**
 * An article as the demo world keeps it: a post from livingPost plus its words and pictures. The
 * text is HTML where html() made it, and plain text where an article merely passes on another.
 */
export interface KeptArticle extends Post {
  title: string
  text: string
  /**
   * The same drawn pictures that write puts at the end of the text, so a change to one has to be
   * made in the other as well.
   */
  pictures: string[]
  category: string
  /**
   * The article itself, not a copy or an id. It is set on an article that passes on another, whose
   * own title is then empty.
   */
  forwarded?: KeptArticle
}

type Text = Pick<KeptArticle, 'title' | 'text' | 'category'> & { photos: string[] }
const html = (...paragraphs: string[]) => paragraphs.map(text => `<p>${text}</p>`).join('')
/**
 * In minutes, as write takes its ages; the chats of the demo world count in seconds instead.
 */
const hour = 60
const day = 24 * hour

/**
 * Joins the living part of a post with its words. The order of the spreads matters: text comes
 * last, so that the version with the pictures replaces the bare one. Taking photos out of the
 * argument keeps the bare names from ending up in the article.
 */
function write(by: string, { photos, ...text }: Text, minutesAgo: number, seed: number, talk: number): KeptArticle {
  // The pattern is anchored at both ends, so only a whole name counts: 轮胎 is drawn as a service
  // picture, 轮胎侧面 as a photo.
  const pictures = photos.map(name =>
    drawn(/^(雨刮|轮胎|电瓶|空调|内饰|刹车|定位)$/.test(name) ? 'service' : 'photo', name),
  )
  return {
    ...livingPost(by, minutesAgo, seed, talk),
    ...text,
    text: text.text + pictures.map(picture => `<p><img src="${picture}" alt="图像"></p>`).join(''),
    pictures,
  }
}

// ---- Shops. Made up when somebody first asks for them, always the same.

const shopTexts: Text[] = [
  {
    title: '雨季来了，这四个地方先看一遍',
    category: '用车技巧',
    text: html('雨刮、轮胎花纹、灯光和天窗排水孔，十分钟就能自己检查完。'),
    photos: ['雨刮', '轮胎', '电瓶', '空调'],
  },
  {
    title: '机油到底多久换一次？',
    category: '保养知识',
    text: html(
      '先看手册，再看<strong>用车方式</strong>：',
      '每天短途、常堵车，按半年或 5000 公里；经常跑高速，可以放宽到一年或 10000 公里。',
      '看颜色判断并不可靠，新机油跑几百公里也会变深。拿不准的，到店我们免费帮您测一次。',
    ),
    photos: [],
  },
  {
    title: '十年老车的内饰，也能像新的一样',
    category: '保养知识',
    text: html('米色真皮座椅，清洁前后对比。'),
    photos: ['内饰'],
  },
  {
    title: '跑川西之前，我们会为您检查什么',
    category: '自驾游记',
    text: html('高原、长下坡和昼夜温差，对刹车、电瓶和防冻液都是考验。'),
    photos: ['刹车', '电瓶', '轮胎'],
  },
  {
    title: '洗车后的水痕是怎么来的',
    category: '保养知识',
    text: html('水里的矿物质干在漆面上，就成了水痕。所以我们最后一遍用纯水，再用大毛巾收水，不让它自己晾干。'),
    photos: [],
  },
  {
    title: '轮胎上的数字都是什么意思',
    category: '用车技巧',
    text: html('以 205/55 R16 91V 为例，讲清楚宽度、扁平比、轮毂尺寸、载重和速度。'),
    photos: ['轮胎', '定位'],
  },
  {
    title: '冬天打不着火，先别急着换电瓶',
    category: '用车技巧',
    text: html('接线柱氧化、停放太久和暗电流都会让电瓶没电。先测电压，再决定修还是换。'),
    photos: ['电瓶', '车内仪表'],
  },
  {
    title: '四轮定位什么时候该做',
    category: '保养知识',
    text: html('方向盘不正、车往一边偏，或者轮胎只磨一侧，就该来看看了。换过悬架以后也要做。'),
    photos: ['定位', '轮胎'],
  },
  {
    title: '刹车有异响，不一定是刹车片没了',
    category: '保养知识',
    text: html('雨后第一脚的沙沙声是浮锈，开几公里就没了；一直有尖叫声，才是该换的提醒。'),
    photos: [],
  },
  {
    title: '带孩子出门，后排这样收拾',
    category: '用车技巧',
    text: html('安全座椅下垫一块防滑垫，饼干渣和水渍都好清理，真皮也不会压出印子。'),
    photos: ['内饰', '车内后排'],
  },
  {
    title: '空调滤芯自己换，只要十分钟',
    category: '用车技巧',
    text: html('多数车型在副驾手套箱后面。注意箭头方向，装反了风量会变小。'),
    photos: [],
  },
]

/**
 * Makes a shop's articles from the shared texts. Everything follows from the shop's place in the
 * list of shops, so moving a shop there changes what it has written. An unknown shop, or one whose
 * visitorSize is zero or missing, has none.
 */
function writeFor(storeId: string): KeptArticle[] {
  const shop = shopOf(storeId)
  if (!shop?.visitorSize) return []
  const seed = shops.indexOf(shop)
  // The first shop gets all eleven texts once. The others get none to four: the shop at index 7
  // has 7 % 5 = 2, the one at index 5 has none.
  const count = seed ? seed % 5 : 11
  return Array.from({ length: count }, (_, k) => {
    // Each shop begins at its own index and wraps around, so neighbours don't open with the same
    // text.
    const text = shopTexts[(k + seed) % shopTexts.length]!
    // The ages are 2, 11, 20 days and so on, which puts the list newest first without sorting.
    const article = write(`${storeId}_1`, text, (k * 9 + 2) * day, k + seed, (k * 5 + seed) % 9)
    // Now and then a shop passes on what a car owner wrote.
    if (k % 6 !== 2) return article
    // This happens at k = 2 and k = 8. The article keeps its author, time and category, but loses
    // title and pictures to the forwarded one. It reads own, which is declared further down, so no
    // list may be asked for before that line has run.
    return {
      ...article,
      title: '',
      text: '店里常客写的攻略，准备出发的车友可以看看。',
      pictures: [],
      forwarded: own[k === 2 ? 0 : 7]!,
    }
  })
}
const shopArticles = new Map<string, KeptArticle[]>()
/** The newest first. */
export function articlesOf(storeId: string) {
  // Kept after the first call, so that later calls return the same objects with whatever has
  // changed in them since.
  if (!shopArticles.has(storeId)) shopArticles.set(storeId, writeFor(storeId))
  return shopArticles.get(storeId)!
}

// ---- Car owners

type Row = [
  by: Writer,
  category: string,
  title: string,
  photos: string[],
  circle: string,
  talk: number,
  ...text: string[],
]
/**
 * The order counts: the index sets the age, and the code below and writeFor pick single rows by
 * number (0, 6, 7 and 9).
 */
const rows: Row[] = [
  [
    '阿岚',
    '自驾游记',
    '一个人开车去看贡嘎，三天两夜的路线和花费',
    ['山路贡嘎'],
    '成都周末自驾',
    18,
    '第一天：成都到康定，四个半小时，晚上住新城，停车方便。',
    '第二天：翻折多山，下午到子梅垭口，<strong>最后七公里是土路</strong>，底盘低的车别勉强。',
    '第三天：原路返回。油费 620，住宿 410，吃饭 180。',
  ],
  [
    '阿杜',
    '新车测评',
    '自费买了这台插混，三个月后说说真话',
    ['江边试车', '车内中控', '轮胎刹车'],
    '',
    12,
    '纯电够上班，长途不焦虑。缺点是后备厢浅，放不下两个大箱子。',
  ],
  [
    '新手',
    '保养知识',
    '第一次自己换空调滤芯',
    [],
    '新手上路互助会',
    0,
    '手套箱拆下来一共四个卡扣，不用工具。旧滤芯拿出来全是柳絮，难怪开空调有味道。新的装的时候注意箭头朝下，和风的方向一致，装反了会有啸叫，别问我怎么知道的。',
  ],
  [
    '周骁',
    '改装案例',
    '花一个周末，给老车换上倒车影像',
    ['车内走线'],
    '',
    5,
    '线从左侧门槛走，避开气囊。取电接倒车灯，挂倒挡才亮。',
  ],
  [
    '林岚',
    '自驾游记',
    '毕棚沟赏秋，避开人流的一条线',
    ['山路毕棚沟', '风景红叶'],
    '成都周末自驾',
    11,
    '周五晚上先住理县，第二天七点半进沟，中午出来时门口已经堵了两公里。',
  ],
  [
    '海盐',
    '车主故事',
    '这台车陪我搬了四次家',
    ['海岸旧车'],
    '',
    6,
    '第一次只有两个箱子，最近一次叫了货车，它跟在后面。',
  ],
  [
    '老周',
    '保养知识',
    '二十年手动挡，我怎么保养离合',
    [],
    '老车不退休',
    8,
    '等灯超过十秒就摘挡；半联动只在起步那一下用；上坡用手刹，不用离合顶着。',
  ],
  [
    '一禾',
    '自驾游记',
    '成都周边三个能停车的露营地',
    ['湖边露营地', '风景草坡', '夜色营地'],
    '露营车位',
    9,
    '按离城远近排：一个小时、一个半小时、两个小时。都有水，第三个没有信号。',
  ],
  [
    '苏打',
    '用车技巧',
    '电车冬天多跑五十公里的办法',
    ['海边充电站'],
    '海豚电动生活',
    7,
    '出门前插着枪预热；座椅加热比空调省；胎压补到标准值。',
  ],
  ['林岚', '用车技巧', '新手停车入库，我教会了三个朋友', ['江边停车位'], '', 3, '看后视镜里的门把手和线，别看雷达。'],
]
/**
 * Row 0 is 3 hours old and each further row 26 hours older, so row 9 is 237 hours old. A circle's
 * name must match one in circles exactly, or loading fails here; an empty name leaves the article
 * outside any circle.
 */
const own = rows.map(([by, category, title, photos, circle, talk, ...text], k): KeptArticle => ({
  ...write(accountNamed(by), { title, category, photos, text: html(...text) }, 3 * hour + k * 26 * hour, k + 2, talk),
  circleId: circle ? circleNamed(circle).circleId : '',
}))

/** What a technician writes, as the first shop's does. */
const technician = write(
  `${staffOf(shops[0]!.store.id)[0]!.worId}_2`,
  {
    title: '五分钟看懂轮胎上的字',
    category: '保养知识',
    photos: ['轮胎侧面', '轮胎花纹磨损', '刹车'],
    text: html('出厂日期在侧面的椭圆框里，四位数字：前两位是周，后两位是年。超过六年，花纹再深也建议换。'),
  },
  9 * hour,
  7,
  10,
)
/**
 * Row 6 is 159 hours old and thus older than this post of 40 hours, which passes it on.
 */
const passedOn: KeptArticle = {
  ...write(
    accountNamed('小满'),
    { title: '', category: '用车技巧', photos: [], text: '说得很清楚，转给刚提车的朋友们' },
    40 * hour,
    3,
    1,
  ),
  forwarded: own[6]!,
}
/** What everybody finds in the square, the newest first: the first shop's latest, too. */
export const articles: KeptArticle[] = [
  ...own,
  technician,
  passedOn,
  ...articlesOf(shops[0]!.store.id).slice(0, 6),
].sort((a, b) => (a.time < b.time ? 1 : -1))
// The square's list holds the same object, so the new state shows there as well, even though the
// list is already sorted.
own[9]!.state = -1

/** Also those that only their shop's page shows. */
export const everyArticle = () => [...new Set([...articles, ...[...shopArticles.values()].flat()])]
/**
 * Looks through the square and those shop lists that articlesOf has made so far; a shop's further
 * articles are found once its list has been asked for. Gives undefined if no id matches.
 */
export const articleOf = (articleId: string) => everyArticle().find(({ id }) => id === articleId)
