/** What shops have on their shelves. The first shop sells all of it, the others a part. */
import type { Product } from '@/subjects/products/api'
import { drawn } from '../pictures'
import { moment } from './times'

/**
 * One row of the shelf list, which stockOf turns into a Product; what is left out here gets its
 * default there.
 */
interface Ware {
  /**
   * Also the words its pictures are drawn from, so a new title asks for other pictures. With 轮胎 or
   * 刹车 in it, the second of otherImg is a photo by that title, otherwise the dashboard.
   */
  title: string
  category: string
  belong: string
  /** Before and now. */
  prices: [number, number]
  /** What one piece holds. */
  size: [number | string, string]
  sonTitle?: string
  scope?: string
  /**
   * Spread last in stockOf, so it wins over what is worked out there, even with an empty string:
   * the spare tyre loses its pictures and its unit this way.
   */
  more?: Partial<Product>
}
const mark = (word: string) => drawn('mark', word)
/**
 * The order matters: the first eight are in every shop, scarce counts places in the first shop,
 * and ids are made from places. A new ware at the end leaves the others as they are.
 */
const wares: Ware[] = [
  {
    title: '静音舒适轮胎 205/55R16',
    category: '轮胎',
    belong: '轿车轮胎',
    prices: [469, 399],
    size: [1, '条'],
    sonTitle: '胎噪低，湿地刹车距离短',
    scope: '朗逸、速腾、思域等',
    more: { hotTag: mark('热卖'), activityTag: '买三送一' },
  },
  {
    title: '启停电瓶 60Ah',
    category: '电瓶',
    belong: '启停电瓶',
    prices: [680, 520],
    size: [1, '块'],
    sonTitle: '支持自动启停，旧电瓶可抵 50 元',
    scope: '带自动启停的车型',
    more: { serviceTag: '免费安装' },
  },
  {
    title: '全合成发动机润滑油 5W-30 SP级 4L装 送机油滤芯',
    category: '机油',
    belong: '全合成',
    prices: [398, 268],
    size: [4, 'L'],
    sonTitle: '适合涡轮增压和自然吸气汽油车，一万公里更换',
    scope: '汽油车',
    more: { hotTag: mark('热卖'), serviceTag: '免费安装', discountTag: '满500减50', festivalTag: '换季保养' },
  },
  { title: '无骨雨刮一对', category: '内饰用品', belong: '雨刮', prices: [98, 59], size: [2, '支'] },
  {
    title: '活性炭空调滤芯',
    category: '滤芯',
    belong: '空调滤芯',
    prices: [98, 68],
    size: [1, '个'],
    sonTitle: '过滤花粉和异味，半年一换',
    more: { headTag: mark('优选') },
  },
  {
    title: '全包围脚垫',
    category: '内饰用品',
    belong: '脚垫座垫',
    prices: [468, 328],
    size: [1, '套'],
    sonTitle: '按车型开模，边高三厘米',
    more: { serviceTag: '一车一版' },
  },
  {
    title: '前后双录行车记录仪 停车监控',
    category: '电子用品',
    belong: '记录仪',
    prices: [599, 429],
    size: [1, '台'],
    sonTitle: '夜间也看得清车牌',
    more: { activityTag: '送存储卡', headTag: mark('优选') },
  },
  { title: '车载香薰', category: '内饰用品', belong: '香薰', prices: [88, 49], size: [60, 'ml'] },
  {
    title: '玻璃水 零下25度 2L',
    category: '养护用品',
    belong: '玻璃水',
    prices: [25, 15.9],
    size: [2, 'L'],
    more: { hotTag: mark('新品'), serviceTag: '两瓶起送' },
  },
  { title: '长效防冻液 4L', category: '养护用品', belong: '防冻液', prices: [128, 89], size: [4, 'L'] },
  {
    title: '半合成机油 10W-40 4L',
    category: '机油',
    belong: '半合成',
    prices: [198, 139],
    size: [4, 'L'],
    scope: '行驶十万公里以上的汽油车',
  },
  {
    title: '机油滤芯 通用款',
    category: '滤芯',
    belong: '机油滤芯',
    prices: [58, 36],
    size: [1, '个'],
    more: { serviceTag: '原厂同款滤纸' },
  },
  {
    title: '陶瓷刹车片 前轮一套',
    category: '制动',
    belong: '刹车片',
    prices: [420, 299],
    size: [4, '片'],
    more: { serviceTag: '送拆装检查' },
  },
  {
    title: '四季通用座垫 五座',
    category: '内饰用品',
    belong: '脚垫座垫',
    prices: [299, 199],
    size: [1, '套'],
    more: { festivalTag: '春节特惠' },
  },
  {
    title: '越野全地形轮胎 235/65R17 加强胎侧 适合非铺装路面和轻度越野的四驱车型',
    category: '轮胎',
    belong: '越野轮胎',
    prices: [899, 768],
    size: [1, '条'],
  },
  { title: '全合成机油 0W-20 1L', category: '机油', belong: '全合成', prices: [88, 66], size: [1, 'L'] },
  { title: '空气滤芯', category: '滤芯', belong: '空气滤芯', prices: [78, 45], size: [1, '个'] },
  {
    title: '出风口香薰补充片 三片装',
    category: '内饰用品',
    belong: '香薰',
    prices: [12, 9.9],
    size: [3, '片'],
    more: { returnTag: 0 },
  },
  { title: '后备箱垫', category: '内饰用品', belong: '脚垫座垫', prices: [168, 118], size: [1, '张'] },
  { title: '普通电瓶 45Ah', category: '电瓶', belong: '普通电瓶', prices: [420, 318], size: [1, '块'] },
  {
    title: '燃油系统清洗剂',
    category: '养护用品',
    belong: '清洗剂',
    prices: [58, 0.1],
    size: [200, 'ml'],
    more: { activityTag: '到店试用价' },
  },
  {
    title: '备胎 小型轿车',
    category: '轮胎',
    belong: '轿车轮胎',
    prices: [260, 199],
    size: [1, '条'],
    more: { unit: '', img: '', otherImg: '' },
  },
  {
    title: '圣诞限定香薰',
    category: '内饰用品',
    belong: '香薰',
    prices: [99, 59],
    size: [60, 'ml'],
    more: { status: -1 },
  },
  {
    title: '半合成机油 旧包装',
    category: '机油',
    belong: '半合成',
    prices: [188, 99],
    size: [4, 'L'],
    more: { delFlag: -1 },
  },
]
type Way = Pick<Product, 'remark' | 'install' | 'description' | 'includes'>
/**
 * For categories that have no entry in ways: 内饰用品, 电子用品 and 制动.
 */
const way: Way = {
  remark: '正品保障，七天内质量问题包换',
  install: '到店自取，或由门店安装',
  description: '本店常备现货，下单后凭取货码到店领取。\n图片为实物拍摄，颜色以收到的为准。',
  includes: 1,
}
/** How each category is sold. */
const ways: Record<string, Way> = {
  轮胎: {
    remark: '正品保障，六年质保，支持扫码查验生产日期',
    install: '到店免工时费安装，含动平衡，约20分钟',
    includes: 0,
    description: '胎面花纹排水快，雨天过弯更稳；胎侧加强，压过坑洼不容易鼓包。\n更换后行驶一百公里请回店复查胎压。',
  },
  电瓶: {
    remark: '正品保障，两年内免费更换',
    install: '到店免工时费安装，约15分钟',
    includes: 0,
    description: '低温启动电流充足，出厂日期在三个月以内。\n安装时保持供电，车内设置不丢失。',
  },
  机油: {
    remark: '正品保障，假一赔三，支持扫码验真',
    install: '到店免工时费安装，约30分钟',
    includes: 0,
    description: '低温流动性好，冷启动保护快；高温下油膜稳定，减少磨损和积碳。\n更换前请核对随车手册的油品要求。',
  },
  滤芯: {
    remark: '正品保障，与原厂尺寸一致',
    install: '到店免工时费更换，约10分钟',
    includes: 0,
    description: '滤纸密度均匀，进气阻力小。\n建议每一万公里或半年更换一次。',
  },
  养护用品: { ...way, install: '到店免工时费加注，约5分钟', includes: 0 },
}

/** How many are left, where it isn't plenty: the last ones, none, a few. */
const scarce: Record<number, number> = { 6: 0, 12: 5, 18: 1 }

/**
 * Builds the products anew at each call, so a caller that changes them has to keep the array. Seed
 * 0 stands for the first shop, with all 24 wares. Seed 1 gets the first eight and those at places
 * 9, 14 and 19, eleven together.
 */
export function stockOf(shopId: string, seed: number): Product[] {
  // The chains' shops share what sells best.
  const carried = seed ? wares.filter((_, k) => k < 8 || (k + seed) % 5 === 0) : wares
  // From here k is the place on this shop's shelf, not in wares: at seed 1 the ware from place 14
  // stands at 9, and its id ends in 59. One ware can therefore have different endings in two
  // shops.
  return carried.map((ware, k): Product => {
    const { title, category, belong, prices, size, sonTitle = '', scope = '', more } = ware
    const [oldPrice, price] = prices
    // One is new on the shelf; the first shop's tyre sells well, as it says
    const saleCount = k === 8 ? 0 : (seed * 13 + k * 42) % 180 || 156
    // Compared with undefined below, because 0 is a real value: sold out. count holds sold and
    // left together. In the first shop, place 6 has sold 252 % 180 = 72 and has a count of 72;
    // place 12 has sold 144 and has a count of 149. Elsewhere count is 200 while sales stay below
    // 180, so some are left.
    const left = seed ? undefined : scarce[k]
    // The first is dated 15 days ago, each further one five days earlier.
    return {
      id: `${shopId}5${k}`,
      shopId,
      title,
      sonTitle,
      ...(ways[category] ?? way),
      scope: scope || ['五座轿车', '多数车型', '燃油车型'][k % 3]!,
      category,
      belong,
      img: [drawn('product', title), drawn('product', title + '背面')].join(','),
      otherImg: [drawn('product', title), drawn('photo', /轮胎|刹车/.test(title) ? title : '车内仪表盘')].join(','),
      headTag: '',
      hotTag: '',
      serviceTag: '',
      activityTag: '',
      festivalTag: null,
      discountTag: '',
      oldPrice,
      price,
      count: left === undefined ? 200 : saleCount + left,
      saleCount,
      returnTag: -1,
      must: size[0],
      unit: size[1],
      status: 0,
      delFlag: 0,
      time: moment(-(k + 3) * 5 * 24 * 60),
      ...more,
    }
  })
}

/**
 * Both are 0 from stockOf unless more sets one to -1, as for the Christmas scent and the oil in
 * its old packing. stockOf returns those too, so a list of what is for sale has to be filtered
 * with this.
 */
export const onShelf = ({ status, delFlag }: Product) => status >= 0 && delFlag >= 0
