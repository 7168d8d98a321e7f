/** The demo world's shops and what they sell. A few are written by hand to show every state; the rest fill the city. */
import type { CouponDef } from '@/subjects/coupons/api'
import type { Product } from '@/subjects/products/api'
import type { ServiceItem, ServicePackage } from '@/subjects/services/api'
import type { StoreRecord } from '@/subjects/shops/api'
import type { VipCard } from '@/subjects/vipcards/api'
import { file } from '../hosts'
import { drawn } from '../pictures'
import { stockOf } from './products'
import { cardsOf } from './vipcards'

/**
 * Builds the whole list of shops once, when the module loads. Seeds, written by hand or made by
 * fill, go through build, which derives a store record from the seed's place n in the list and has
 * sell stock the shop; whatever the seed states itself is laid over the result. Ids come from one
 * running counter, so the order of the seeds and of the calls to build fixes them, and the former
 * shops must be built after the living ones. shopOf finds only living shops; closedShops holds the
 * reason for the former ones.
 */
export interface Shop {
  store: StoreRecord
  /** Store type, from 1. */
  type: number
  district: string
  /**
   * Null means that there is no rating yet, which is not the same as a low one.
   */
  score: number | null
  /**
   * staffOf takes 0 to mean that nobody works here yet, so this number also decides whether a shop
   * has any workers.
   */
  visitorSize: number
  appointmentSize: number
  festival: string | null
  style: string
  /** Image-selected by the platform. */
  quality: boolean
  /** Days since it joined. */
  joined: number
  services: ServiceItem[]
  packages: ServicePackage[]
  coupons: CouponDef[]
  products: Product[]
  vipCards: VipCard[]
}

/** A date some days from now, at a time of day. */
export const day = (days: number, time = '00:00:00') => {
  // Moves the present moment by days of 24 hours and keeps only the local calendar date. The time
  // of day is put behind it as plain text, so day(60, '23:59:59') means the last second of that
  // date.
  const date = new Date(Date.now() + days * 86_400_000)
  const two = (n: number) => String(n).padStart(2, '0')
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())} ${time}`
}
/** Always the same choice for the same number. */
export const pick = <T>(list: readonly T[], n: number) =>
  list[Math.abs(Math.imul(n + 1, 2654435761) >> 7) % list.length]!

/**
 * A service as the city knows it, before a shop takes it over. sell copies it into a ServiceItem
 * for each shop of a fitting kind and adds the id, the sales and the score.
 */
interface Offer {
  name: string
  type: string
  /** The kind of shop that does it, where that isn't its own. */
  at?: string
  price: number
  discountPrice: number
  offer: string
  labels: string
  /**
   * Goods used up in the work. They become the service's productItem; an offer without them gets
   * none.
   */
  product?: [name: string, size: number, unit: string, price: number]
}
/**
 * The order matters: a service's id ends in its place among the offers that fit its shop, so an
 * offer put in the middle changes the ids of those behind it. The short rows at the end all name
 * the kind of shop in at, because their own type, such as 补胎, is not a kind that a shop lists.
 */
const offers: Offer[] = [
  {
    name: '精致洗车（五座轿车）',
    type: '洗车',
    price: 68,
    discountPrice: 39.9,
    offer: '到店满减',
    labels: '泡沫预洗,内饰吸尘',
  },
  {
    name: '全合成机油小保养',
    type: '保养',
    price: 398,
    discountPrice: 268,
    offer: '免工时费',
    labels: '机油4L,机滤',
    product: ['全合成机油 5W-30', 4, 'L', 268],
  },
  { name: '内饰深度清洁', type: '美容', price: 298, discountPrice: 198, offer: '新客专享', labels: '真皮护理,除味' },
  { name: '四轮定位', type: '维修', price: 180, discountPrice: 128, offer: '限时特价', labels: '打印报告,路试' },
  {
    name: '空调系统清洗',
    type: '保养',
    price: 188,
    discountPrice: 128,
    offer: '含滤芯',
    labels: '除菌除味,蒸发箱可视',
    product: ['活性炭空调滤芯', 1, '个', 78],
  },
  {
    name: '前轮刹车片更换',
    type: '维修',
    price: 520,
    discountPrice: 399,
    offer: '免工时费',
    labels: '陶瓷片,质保一年',
  },
  {
    name: '全车镀晶',
    type: '美容',
    price: 1680,
    discountPrice: 1180,
    offer: '送洗车三次',
    labels: '漆面抛光,两年维护',
  },
  { name: '外观快洗', type: '洗车', price: 35, discountPrice: 9.9, offer: '限时特价', labels: '十分钟,擦干' },
  ...(
    [
      ['前挡隔热膜', '贴膜', '美容', 1280, 880, '质保五年', '透光高,隔热'],
      ['漆面抛光', '抛光', '美容', 480, 328, '新客专享', '去太阳纹,三道工序'],
      ['手工打蜡', '打蜡', '美容', 198, 128, '限时特价', '巴西棕榈蜡'],
      ['顶棚座椅清洁', '内饰清洁', '美容', 380, 268, '新客专享', '蒸汽除菌,当天取车'],
      ['车载香薰与脚垫安装', '车内用品', '美容', 98, 59, '免工时费', '现场试装'],
      ['蘑菇钉补胎', '补胎', '维修', 80, 50, '限时特价', '含动平衡'],
      ['单面钣金喷漆', '钣喷', '维修', 600, 420, '原厂色号', '烤漆房,三天取车'],
      ['电瓶更换', '快修', '维修', 480, 398, '免工时费', '旧件回收,质保一年'],
      ['灯光升级', '改装', '维修', 1280, 980, '可过年检', '对光调试'],
      ['年检代办', '代办服务', '维修', 260, 180, '上门取车', '免排队'],
    ] as const
  ).map(([name, type, at, price, discountPrice, offer, labels]) => ({
    name,
    type,
    at,
    price,
    discountPrice,
    offer,
    labels,
  })),
]
/**
 * pick divides by the length of its list, so one more brand here can change the cars of shops that
 * are already there.
 */
const models = ['大众', '丰田', '本田', '别克', '比亚迪', '奥迪', '宝马', '奔驰', '吉利', '长安']
/**
 * Keeps the order of the names and joins with commas, so the first picture belongs to the first
 * name in the matching model text. A seed that sets model by hand has to set modelImg from the
 * same names.
 */
const brandPictures = (names: string[]) => names.map(name => drawn('brand', name)).join(',')

/** The ground of the wide coupons. */
file(
  'pictures',
  '/coupon/landscape.svg',
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 710 190" preserveAspectRatio="none"><path fill="#fff4f1" d="M0 0h710v190H0z"/><path fill="#ffe0d6" d="M0 0h190v190H0z"/><path stroke="#fff" stroke-width="4" stroke-dasharray="4 12" stroke-linecap="round" d="M190 6v180"/><circle cx="600" cy="196" r="90" fill="#ffe9e2"/></svg>`,
)

const instructions = '购买后到店出示订单即可使用；请提前电话预约；购买后三天内可申请退款。'
/**
 * Worked out once, when the module loads, and shared by every service and package: on sale since
 * 40 days ago, valid to the end of the day 120 days ahead.
 */
const valid = { publishTime: day(-40), validTime: day(120, '23:59:59') }
/**
 * What a coupon is for and how much it takes off. The least sum to spend is worked out from the
 * second number in sell.
 */
const kindsOfCoupons: [string, number][] = [
  ['通用', 20],
  ['保养', 40],
  ['车检', 15],
  ['洗车', 8],
  ['材料', 35],
  ['工时', 25],
]
/**
 * Two lists in one text: the kinds of car stand before the ampersand, the brands after it, each
 * parted by commas.
 */
const usable = '轿车,SUV&大众,丰田,本田,比亚迪'

/** Each shop sells one of them, for less than its parts cost one by one. */
const bundles = [
  ['四季养护套餐', 700, 368, '一次买齐', '一年四次到店：换季检查、小保养一次、精致洗车三次。'],
  ['新车首保套餐', 700, 348, '新车专享', '首次保养前后各到店一次：小保养一次、精致洗车三次。'],
  ['长途出行套餐', 700, 358, '出行无忧', '出发前全车检查和小保养，回来以后精致洗车三次。'],
] as const

/**
 * Stocks one shop. The seed is the shop's place in the list and stands in for chance, so the same
 * place gets the same goods. Seed 0 is treated apart: it is the first shop, which shows the full
 * set of coupons. build lays the result under the seed's own shop part, so a shop can still
 * replace a whole list, even with an empty one.
 */
function sell(
  id: string,
  store: StoreRecord,
  seed: number,
  kinds: string[],
): Pick<Shop, 'services' | 'packages' | 'coupons' | 'products' | 'vipCards'> {
  const storeId = id
  // An offer without at falls back on its own type. So 补胎, with at set to 维修, turns up in a shop
  // that lists 维修, and 外观快洗 in one that lists 洗车.
  const fitting = offers.filter(({ type, at = type }) => kinds.includes(at))
  // k counts the fitting offers, not all of them. A shop that only does 洗车 has two, and their ids
  // end in 10 and 11: a 1 for services, then k.
  const services = fitting.map((offer, k): ServiceItem => {
    // An offer without goods gives four undefined values here. productName is therefore tested
    // before the other three are used, and that test is what makes their exclamation marks hold.
    const [productName, size, unit, price] = offer.product ?? []
    // Sales stay below 400 and scores between 4 and 5. With seed 1 and k = 2, sold is 37 + 182 =
    // 219, and the score is 4 + 7 / 10 = 4.7.
    return {
      id: `${id}1${k}`,
      storeId,
      projectName: offer.name,
      type: offer.type,
      price: offer.price,
      discountPrice: offer.discountPrice,
      topImage: [drawn('service', offer.name), drawn('shop', store.name.slice(0, 4))].join(','),
      detailsImage: drawn('service', offer.name),
      discountDescribe: offer.offer,
      serviceLabel: offer.labels,
      signDescribe: drawn('icon', offer.type === '美容' ? '内饰清洁' : offer.type),
      label: usable,
      sold: (seed * 37 + k * 91) % 400,
      score: 4 + ((seed + k * 3) % 11) / 10,
      ...valid,
      details: `${offer.name}，由本店技师按标准流程操作，施工前后拍照留存，完工后请您当面验收。`,
      instructions,
      productItem: productName
        ? {
            image: drawn('product', productName),
            give: k % 2,
            productName,
            size: size!,
            unit: unit!,
            price: price!,
            discountPrice: 0,
          }
        : undefined,
    }
  })
  // Dropping the last two bits gives four neighbouring shops the same bundle: seeds 0 to 3 get the
  // first, 4 to 7 the second, 8 to 11 the third, and 12 starts again.
  const [projectName, price, discountPrice, discountDescribe, details] = bundles[(seed >> 2) % bundles.length]!
  // The parts must go on matching the sums in bundles. Their full prices are 398 + 204 + 98 = 700,
  // the price that all three bundles state, and their reduced prices make 268 + 120 + 0 = 388,
  // more than any bundle costs. The price of the washes is for three together: 3 times 68 is 204.
  const packages: ServicePackage[] = [
    {
      id: `${id}20`,
      storeId,
      projectName,
      price,
      discountPrice,
      image: [drawn('service', '保养'), drawn('service', '洗车')].join(','),
      discountDescribe,
      serviceLabel: '保养,洗车,检测',
      signDescribe: '',
      label: usable,
      sold: 30 + (seed % 60),
      score: 4.8,
      ...valid,
      details,
      instructions,
      give: 1,
      list: [
        {
          productName: '全合成机油小保养',
          size: 1,
          unit: '次',
          price: 398,
          discountPrice: 268,
          give: 0,
          image: drawn('service', '保养'),
        },
        {
          productName: '精致洗车',
          size: 3,
          unit: '次',
          price: 204,
          discountPrice: 120,
          give: 0,
          image: drawn('service', '洗车'),
        },
        {
          productName: '空调滤芯',
          size: 1,
          unit: '个',
          price: 98,
          discountPrice: 0,
          give: 1,
          giveDay: 90,
          image: drawn('product', '空调滤芯'),
        },
      ],
    },
  ]
  // Fills in a plain coupon and lets more overwrite it, which is why more is spread last. k makes
  // both ids, so it must differ within a shop. The number comes to 37, 57 or 77 and so stays below
  // allNumber. Coupons of type 2 set a discount, those of types 0 and 1 an amount of money.
  const coupon = (k: number, more: Partial<CouponDef>): CouponDef => ({
    id: `${id}3${k}`,
    couponsId: `${id}4${k}`,
    businessId: storeId,
    couponsName: '门店优惠券',
    couponType: 0,
    conponsScope: '通用',
    money: 0,
    discount: 10,
    limitMoney: 0,
    startTime: day(-20),
    endTime: day(60, '23:59:59'),
    useDemand: '每单限用一张，不与会员价同享，请在结账前出示。',
    receive: false,
    style: k === 0 ? '/pictures/coupon/landscape.svg' : '/pictures/coupon/plain.svg',
    allNumber: 100,
    number: 37 + ((k * 20) % 60),
    specialoffer: 1,
    ...more,
  })
  // The first shop keeps all six; the others get the first 0 to 3 of them in turn. Seed 1 gets (1
  // + 2) % 4 = 3, seed 2 gets none, seed 3 gets one. The order here therefore decides which
  // coupons are common: the last three appear at the first shop alone.
  const coupons = [
    coupon(0, { money: 30, limitMoney: 200 }),
    coupon(1, { couponType: 2, discount: 8.5, limitMoney: 500, conponsScope: '工时' }),
    coupon(2, { couponType: 1, money: 10, limitMoney: 50, conponsScope: '洗车', couponsName: '洗车代金券' }),
    coupon(3, { money: 50, limitMoney: 399, conponsScope: '保养', couponsName: '保养立减券', specialoffer: 0 }),
    coupon(4, { couponType: 2, discount: 9, limitMoney: 300, conponsScope: '材料' }),
    coupon(5, { money: 20, limitMoney: 100, conponsScope: '车检', couponsName: '年检代办券' }),
  ].slice(0, seed ? (seed + 2) % 4 : 6)
  // Somewhere around there is one of each kind.
  if (seed > 9 && coupons.length) {
    // Shops left without coupons stay without, as the test for length above sees to it, so the
    // city keeps some that offer none.
    const [conponsScope = '', money = 0] = pick(kindsOfCoupons, seed)
    // The buyer must spend eight times what the coupon takes off: 40 off needs 320. The 6 follows
    // the highest k used above, so the ids don't meet.
    coupons.push(coupon(6, { money, limitMoney: money * 8, conponsScope, couponsName: `${conponsScope}立减券` }))
  }
  // cardsOf gets the whole store record, so build has to finish the record, with the seed's own
  // values in it, before it calls sell.
  return { services, packages, coupons, products: stockOf(storeId, seed), vipCards: cardsOf(store, seed) }
}

/**
 * What must be said of a shop; build works out the rest.
 */
interface Seed {
  name: string
  /**
   * The text drawn on the shop's pictures. Without it the first four characters of the name are
   * used.
   */
  sign?: string
  type: number
  address: string
  place: [latitude: number, longitude: number]
  kinds: string[]
  /**
   * Laid over the derived store record last, field by field, so what stands here wins.
   */
  store?: Partial<StoreRecord>
  /**
   * Laid over the finished shop, goods included. A store given here would replace the whole
   * record, so its fields belong in the store part above.
   */
  shop?: Partial<Shop>
  /**
   * Left out, the city is 成都 and the district 武侯区.
   */
  city?: string
  district?: string
}
/**
 * A bigint, because the number is far above the 2 ** 53 up to which a plain number counts exactly;
 * adding 1 would get lost. It is raised before use, so the first shop's id ends in 001. One more
 * seed moves the id of every shop built after it.
 */
let last = 1660000000000000000n
/**
 * Called through map, so n is the seed's place in its list. It starts again at 0 for the former
 * shops, while the ids run on.
 */
function build(seed: Seed, n: number): Shop {
  const id = String(++last)
  const { city = '成都', district = '武侯区' } = seed
  const sign = seed.sign ?? seed.name.slice(0, 4)
  // Two of the three picks may hit the same brand. The filter keeps a name only at its first
  // place, so a shop has one to three brands and none twice.
  const cars = [0, 3, 7].map(k => pick(models, n + k)).filter((name, k, all) => all.indexOf(name) === k)
  // The remainders of n spread the cases over the city without chance: n % 5 sets cooperate, for
  // instance, so n = 6 gives 1, n = 8 gives 2 and n = 10 gives 0. Both opening hours carry the
  // same fixed date, even where a shop closes after midnight. The seed's own fields come last and
  // must stay there, or the derived values would cover them.
  const store: StoreRecord = {
    id,
    name: seed.name,
    storeNameLabel: pick(
      ['透明报价', '老店', seed.kinds.includes('洗车') ? '十分钟洗' : '当日交车', '技师驻店', ''],
      n,
    ),
    plaque: [drawn('shop', sign), drawn('shop', sign + '店'), drawn('service', seed.kinds[0])].join(','),
    scene: [drawn('shop', sign), drawn('service', '抛光'), drawn('service', '钣金')].join(','),
    otherImage: drawn('service', seed.kinds[0]),
    license: drawn('licence', '营业执照'),
    address: seed.address,
    // Some shops were located with their province and city.
    location: (n % 6 === 5 ? `${city === '重庆' ? '' : '四川省'}${city}市` : '') + district + seed.address,
    city,
    latitude: seed.place[0],
    longitude: seed.place[1],
    startTime: '2022-05-01 08:30:00',
    endTime: '2022-05-01 21:00:00',
    openShop: 1,
    status: 1,
    cooperate: n % 5 === 1 ? 1 : n % 5 === 3 ? 2 : 0,
    supportPlatform: n % 2,
    pickup: n % 3 === 0 ? 1 : 0,
    pickOut: n % 3 === 0 ? 1 : 0,
    openQuickWash: 0,
    quickWashCost: 19.9,
    quickWashDescribe: '外观快洗，十分钟完成，在手机上付款，不用排队结账。',
    quickWashImage: drawn('service', '洗车'),
    freeServe: pick(['免费检测,免费充气,休息区', '免费检测', '免费吸尘,休息区', ''], n),
    serve: seed.kinds.join(','),
    model: cars.join(','),
    modelImg: brandPictures(cars),
    otherModel: '奇瑞,哈弗',
    otherModelImg: brandPictures(['奇瑞', '哈弗']),
    introduction: `${seed.name}，${seed.kinds.join('、')}一站完成。价格贴在墙上，旧件交还车主，施工全程可以在休息区看到。`,
    makeTitle: seed.kinds.join(','),
    station: 4 + (n % 4),
    contactMobile: `028-8${String(5120000 + n * 37).padStart(7, '0')}`,
    customerService: n % 4 === 2 ? '' : String(9000 + n),
    ...seed.store,
  }
  // Order matters: the goods come after the derived values and the seed's own shop part after
  // both. The score runs from 4.2 to 4.9, and toFixed cuts off the stray digits of the sum: n = 3
  // gives 4.2 + 0.7 = 4.9, n = 26 gives null. At n = 0 visitorSize comes to 0, so the first shop
  // needs its own number to have any staff. joined turns 0 into 900, so no shop has joined 0 days
  // ago.
  return {
    store,
    type: seed.type,
    district,
    score: n % 17 === 9 ? null : Number((4.2 + ((n * 5) % 8) / 10).toFixed(1)),
    visitorSize: (n * 173) % 1500,
    appointmentSize: (n * 29) % 60,
    festival: null,
    style: '',
    quality: n % 40 === 23,
    joined: (n * 31) % 900 || 900,
    ...sell(id, store, n, seed.kinds),
    ...seed.shop,
  }
}

/** Somewhere around a point, always the same place for the same number. */
const near = ([latitude, longitude]: [number, number], n: number, spread: number): [number, number] => {
  // The large factor leaves digits after the point that look random, and the remainder keeps only
  // those, between -1 and 1. Halved and multiplied, they move the point by up to half the spread:
  // 0.09 gives at most 0.045 degrees, about five kilometres to the north or south. n must not be
  // 0, since the sine of 0 would put the shop right on the centre.
  const off = (seed: number) => (((Math.sin(n * seed) * 43758.5453) % 1) / 2) * spread
  // Two different factors keep the steps north and east from following each other, which would set
  // the shops in a line.
  return [Number((latitude + off(12.9898)).toFixed(6)), Number((longitude + off(78.233)).toFixed(6))]
}

/**
 * Places count here: the first shop gets six coupons and six workers because its seed is 0. A shop
 * added to this list also shifts the place and the id of every shop that fill makes.
 */
const written: Seed[] = [
  {
    name: '云杉美车养护中心',
    sign: '云杉美车',
    type: 1,
    address: '天府大道中段 688 号',
    place: [30.5764, 104.0671],
    kinds: ['洗车', '保养', '美容', '维修'],
    store: {
      cooperate: 1,
      storeNameLabel: '透明报价',
      pickup: 1,
      pickOut: 1,
      freeServe: '免费检测,免费充气,休息区',
      station: 6,
      customerService: '9001',
      model: '大众,丰田,本田,别克,奥迪,宝马',
      modelImg: brandPictures(['大众', '丰田', '本田', '别克', '奥迪', '宝马']),
    },
    shop: { score: 4.9, visitorSize: 1286, appointmentSize: 35, quality: true },
    district: '高新区',
  },
  {
    name: '蓝鲸快洗',
    type: 7,
    address: '益州大道 1999 号',
    place: [30.5602, 104.0583],
    kinds: ['洗车'],
    store: { openQuickWash: 1, storeNameLabel: '十分钟洗', freeServe: '免费吸尘', endTime: '2022-05-01 23:00:00' },
    shop: { score: 4.8, visitorSize: 940, appointmentSize: 12, quality: true },
    district: '高新区',
  },
  {
    name: '老陈汽修',
    type: 4,
    address: '科华南路 52 号附 3 号',
    place: [30.5878, 104.0739],
    kinds: ['维修', '保养'],
    store: { openShop: 0, storeNameLabel: '', freeServe: '免费检测' },
    shop: { score: 5, visitorSize: 312, appointmentSize: 0 },
  },
  {
    name: '夜行者夜间轮胎救援与汽车电瓶上门服务中心',
    sign: '夜行者',
    type: 2,
    address: '二环路南四段 11 号',
    place: [30.6241, 104.0569],
    kinds: ['维修'],
    store: { startTime: '2022-05-01 20:00:00', endTime: '2022-05-01 06:00:00' },
    shop: { festival: '春节' },
  },
  {
    name: '新叶汽车',
    type: 3,
    address: '成汉南路 33 号',
    place: [30.5911, 104.0602],
    kinds: ['美容', '洗车'],
    // Just opened: no picture, no rating, nothing on sale yet
    store: { plaque: '', scene: '', introduction: '', freeServe: '', model: '', modelImg: '' },
    shop: {
      score: null,
      visitorSize: 0,
      appointmentSize: 0,
      joined: 1,
      services: [],
      packages: [],
      coupons: [],
      products: [],
      vipCards: [],
    },
  },
  {
    name: '青禾汽车服务',
    type: 2,
    address: '府城大道西段 399 号',
    place: [30.5869, 104.0521],
    kinds: ['保养', '洗车'],
    shop: { style: 'spring', quality: true },
  },
  {
    name: '百川轮胎中心',
    type: 2,
    address: '剑南大道 716 号',
    place: [30.5622, 104.0441],
    kinds: ['维修', '保养'],
    shop: { quality: true },
  },
  {
    name: '南门钣喷工坊',
    type: 4,
    address: '机场路 105 号',
    place: [30.5983, 104.0417],
    kinds: ['维修', '美容'],
    store: { status: -1 },
  },
  {
    name: '橙子养车生活馆',
    type: 6,
    address: '天仁路 388 号',
    place: [30.5812, 104.0697],
    kinds: ['洗车', '保养', '美容'],
    shop: { quality: true, style: 'autumn' },
  },
  {
    name: '一路顺汽车',
    type: 8,
    address: '永丰路 47 号',
    place: [30.6172, 104.0461],
    kinds: ['保养', '维修'],
    // Sells packages only
    shop: { quality: true, services: [], coupons: [], products: [], vipCards: [] },
  },
]

const heads = [
  '锦程',
  '天府',
  '途安',
  '西岭',
  '金沙',
  '望江',
  '浣花',
  '麓湖',
  '东郊',
  '北湖',
  '安达',
  '宏远',
  '众诚',
  '驰野',
  '鹿鸣',
  '川行',
  '一诺',
  '顺和',
  '启明',
  '山海',
]
/**
 * How the name ends, the store type and the kinds of work. The kinds must be ones that offers
 * know, or the shop would have no services.
 */
const tails: [string, number, string[]][] = [
  ['养车馆', 1, ['洗车', '保养', '美容']],
  ['快修', 2, ['保养', '维修']],
  ['汽车美容', 3, ['美容', '洗车']],
  ['汽修厂', 4, ['维修', '保养']],
  ['改装工坊', 5, ['美容', '维修']],
  ['形象店', 6, ['洗车', '保养']],
  ['洗车', 7, ['洗车']],
  ['专修', 8, ['维修', '保养']],
]
/**
 * Each district with its centre, latitude first. formerShops takes two of the centres by their
 * index, so a new order would move those shops.
 */
const areas: [string, [number, number]][] = [
  ['高新区', [30.5702, 104.0648]],
  ['武侯区', [30.6424, 104.0434]],
  ['青羊区', [30.6747, 104.0123]],
  ['锦江区', [30.6298, 104.1015]],
  ['金牛区', [30.6917, 104.0525]],
  ['成华区', [30.6601, 104.137]],
]
const streets = [
  '光华大道',
  '蜀汉路',
  '人民中路',
  '东大街',
  '建设路',
  '科华路',
  '双楠路',
  '清江路',
  '玉双路',
  '驿都大道',
]
/**
 * Makes a city's shops from their number n, which starts at 0 in each city. Endings and districts
 * take turns, so every kind of shop comes up early in the list.
 */
function fill(city: string, count: number, around: [string, [number, number]][]): Seed[] {
  return Array.from({ length: count }, (_, n) => {
    const [tail, type, kinds] = tails[n % tails.length]!
    // Adding the count of full rounds makes each ending step through the names by 57, which shares
    // no factor with 20. So an ending meets all twenty names within 160 shops; without it the step
    // would be 56 and only five would come up. n = 9 gives (63 + 1) % 20 = 4, so 金沙快修.
    const head = heads[(n * 7 + Math.floor(n / tails.length)) % heads.length]!
    const [district, centre] = around[n % around.length]!
    // From n = 80 on, the name also carries the first two characters of a street, as in 光华店,
    // because the pairs of name and ending start again at 160.
    const branch = n >= heads.length * 4 ? `（${pick(streets, n).slice(0, 2)}店）` : ''
    // Type 7 comes at every eighth place, so together with the third this is n = 6, 30, 54 and so
    // on.
    const quick = type === 7 && n % 3 === 0
    // The quick wash is tested first and wins over the closed shops: n = 30 fits both and stays
    // open, while n = 7 is closed. near gets n + 1 because it can't use 0.
    return {
      name: head + tail + branch,
      // A chain's shops share their sign: so a long list needs few pictures.
      sign: head + '汽车',
      type,
      kinds,
      city,
      district,
      address: `${pick(streets, n * 3)} ${10 + ((n * 53) % 900)} 号`,
      place: near(centre, n + 1, 0.09),
      store: quick ? { openQuickWash: 1 } : n % 23 === 7 ? { openShop: 0 } : undefined,
    }
  })
}

/** 成都 has several hundred shops, 重庆 over a hundred, 绵阳 a few; other cities have none yet. */
export const shops: Shop[] = [
  ...written,
  ...fill('成都', 540, areas),
  ...fill('重庆', 130, [['渝中区', [29.563, 106.5516]]]),
  ...fill('绵阳', 24, [['涪城区', [31.4675, 104.6796]]]),
].map(build)

/**
 * Gives undefined for an unknown id and also for a former shop, whose id has to be looked up in
 * closedShops.
 */
export const shopOf = (id: string) => shops.find(shop => shop.store.id === id)

/** Shops that have left the platform, as old links, collections and orders still name them. */
export const formerShops = [
  { name: '旧城汽车服务部', type: 4, address: '顺城大街 206 号', place: near(areas[2]![1], 5, 0.05), kinds: ['维修'] },
  { name: '星河洗车', type: 7, address: '玉林南路 18 号', place: near(areas[1]![1], 6, 0.05), kinds: ['洗车'] },
].map(build)
/** Why each of them can't be opened, by its id. */
export const closedShops = new Map(
  formerShops.map(({ store }, k) => [store.id, k ? '该店铺已下线，去看看附近的其他门店吧' : '该店铺已注销']),
)

/** Metres between two points, on a plane: near enough within a city. */
export const metres = (fromLat: number, fromLon: number, toLat: number, toLon: number) =>
  Math.round(Math.hypot(toLat - fromLat, (toLon - fromLon) * Math.cos((toLat * Math.PI) / 180)) * 111_195)
