/** The VIP cards that shops sell, and what is in them. The first shop sells all of them, the others some. */
import type { StoreRecord } from '@/subjects/shops/api'
import type { VipCard, VipCardService } from '@/subjects/vipcards/api'
import { drawn } from '../pictures'
import { moment } from './times'

/**
 * Prices are per use, whatever the quantity: three services at 398 and six washes at 68 make the
 * 1602 of their card, though each service takes 4 L.
 */
type Part = [name: string, uses: number, quantity: number, unit: string, price: number, discountPrice: number]
interface Design {
  vipName: string
  price: number
  discountPrice: number
  words: string
  labels: string
  mark?: string
  /**
   * Car types, "&", brands; either side may be empty, as in '&大众,丰田,奥迪,宝马,奔驰'.
   */
  cars: string
  services: Part[]
  /** Valid for so many days after the purchase. */
  gift?: [...Part, days: number]
  details: string
  /**
   * Spread last in `cardsOf`, so it overrides computed fields, such as `state` and `validTime` of
   * a card that has run out.
   */
  more?: Partial<VipCard>
}
const all = '五座轿车,两厢车,SUV&大众,丰田,本田,比亚迪,吉利'
/**
 * The place in this list goes into card ids, dates and the choice per shop, so reordering changes
 * them all. Names must differ, because designs are looked up by name.
 */
const designs: Design[] = [
  {
    vipName: '洗车畅享卡',
    price: 680,
    discountPrice: 298,
    words: '精致洗车10次,全年不限时段',
    labels: '洗车,可转赠',
    mark: '爆款',
    cars: all,
    services: [['精致洗车', 10, 1, '次', 68, 29.8]],
    gift: ['玻璃水', 1, 2, '瓶', 50, 0, 90],
    details: '高压预冲、泡沫浸润、双桶手洗，轮毂和门边逐一擦净；车内吸尘，擦拭中控和脚垫。',
  },
  {
    vipName: '养护无忧卡',
    price: 1602,
    discountPrice: 899,
    words: '小保养3次,洗车6次',
    labels: '保养,洗车,检测',
    cars: all,
    services: [
      ['全合成机油小保养', 3, 4, 'L', 398, 239],
      ['精致洗车', 6, 1, '次', 68, 30],
    ],
    gift: ['活性炭空调滤芯', 1, 1, '个', 98, 0, 180],
    details: '一年三次小保养，机油机滤已含；每次到店顺便检查刹车、轮胎和电瓶。',
  },
  {
    vipName: '内饰焕新卡',
    price: 1192,
    discountPrice: 699,
    words: '深度清洁4次',
    labels: '内饰清洁,除味',
    cars: '&大众,丰田,奥迪,宝马,奔驰',
    services: [['内饰深度清洁', 4, 1, '次', 298, 174.8]],
    details: '座椅、顶棚、地毯逐块清洗，真皮同时上养护剂。',
    more: { backImage: '' },
  },
  {
    vipName: '新店体验卡',
    price: 70,
    discountPrice: 9.9,
    words: '外观快洗2次',
    labels: '洗车',
    cars: '',
    services: [['外观快洗', 2, 1, '次', 35, 4.95]],
    details: '外观快洗两次，十分钟完成。',
  },
  {
    vipName: '轮胎安心卡',
    price: 720,
    discountPrice: 480,
    words: '换位与定位',
    labels: '轮胎,四轮定位',
    cars: '五座轿车,SUV&',
    services: [
      ['轮胎换位', 2, 4, '条', 120, 80],
      ['四轮定位', 2, 1, '次', 240, 160],
    ],
    details: '每半年换位一次，顺便做定位，报告可以带走。',
    more: { state: 0, validTime: moment(-3 * 24 * 60) },
  },
]

export function cardsOf(store: StoreRecord, n: number): VipCard[] {
  // Shop 0 gets every design, and shops 2, 5, 8 and so on get none. Others get the first two, plus
  // any where n + k divides by 5: shop 1 adds k = 4, shop 3 adds k = 2, shop 4 adds nothing.
  const chosen = n % 3 === 2 ? [] : designs.filter((_, k) => !n || k < 2 || (n + k) % 5 === 0)
  return chosen.map(({ vipName, price, discountPrice, words, labels, mark, cars, gift, details, more }) => {
    // The place in the full list, not among the chosen: shop 1's third card has k = 4, so a design
    // keeps its number in every shop.
    const k = designs.findIndex(design => design.vipName === vipName)
    // The remainder by 190 lies between 0 and 189, so 11 to 200 cards are left; shop 0's first
    // card has 200 - 86 = 114. Validity ends 120 to 359 days ahead, unless `more` replaces it.
    return {
      vipId: `2025${store.id.slice(-4)}${k}`,
      storeId: store.id,
      storeName: store.name,
      address: store.address,
      vipName,
      price,
      discountPrice,
      publishTime: moment((-40 - k * 11) * 24 * 60),
      validTime: moment((120 + ((n * 7 + k * 30) % 240)) * 24 * 60),
      backImage: drawn('vip', vipName),
      detailsImage: drawn('shop', store.name.slice(0, 4)),
      discountDescribe: words,
      serviceLabel: labels,
      signDescribe: mark ? drawn('mark', mark) : '',
      label: cars,
      vipSize: 200,
      vipSurplusSize: 200 - ((n * 37 + k * 53 + 86) % 190),
      state: 1,
      give: gift ? 1 : 0,
      details,
      instructions: '到店出示卡片即可使用，周末请提前一小时预约。每日限用一次。',
      describes: `购买${store.name}${vipName}`,
      ...more,
    }
  })
}
/**
 * Finds the design again by the card's name, so the card must bear the name of one in `designs`.
 */
export function servicesOf({ vipName }: VipCard): VipCardService[] {
  const { services, gift } = designs.find(design => design.vipName === vipName)!
  // `giveDay` also marks a gift: 0 yields `give` 0, and 90 yields 1.
  const part = ([productName, size, productSize, unit, price, discountPrice]: Part, giveDay = 0) => ({
    productName,
    size,
    give: giveDay && 1,
    giveDay,
    // A small gift has no picture of its own
    image: productName === '玻璃水' ? '' : drawn(giveDay ? 'product' : 'service', productName),
    detailsImage: '',
    productSize,
    unit,
    price,
    discountPrice,
  })
  const given = gift && part([gift[0], gift[1], gift[2], gift[3], gift[4], gift[5]], gift[6])
  // `part` is wrapped because `map` would pass the index as `giveDay` and turn the second service
  // into a gift. The real gift comes last.
  return [...services.map(each => part(each)), ...(given ? [given] : [])]
}
