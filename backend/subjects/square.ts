/** The square's boards, its lists of goods, and the used cars that it advertises. */
import type { Product } from '@/subjects/products/api'
import {
  allProducts,
  bestStores,
  busiestStaff,
  busiestStores,
  memberStores,
  newestProducts,
  praisedProducts,
  praisedStaff,
  praisedStores,
  productCategories,
  productsOfCategory,
  recommendedProducts,
  recommendedStaff,
  soldProducts,
  usedCars as listUsedCars,
  type BoardStaffEntry,
  type SquareProduct,
} from '@/subjects/square/api'
import { settings } from '@/settings'
import { drawn } from '../pictures'
import { answer, pageOf } from '../wire'
import { onShelf } from '../world/products'
import { shops, type Shop } from '../world/shops'
import { staffOf, type Worker } from '../world/staff'
import { usedCars } from '../world/used-cars'
import { banner, banners } from './banners'
import { countersOf } from './products'

// ---- Boards: the first forty

interface Board {
  city: string
  pageSize: string
  size: string
  /**
   * From '1' to '4': month, quarter, year and the full thirty months. A count of 100 becomes
   * ceil(100 * 3 / 30) = 10 for '2'; without a type it stays 100.
   */
  type?: string
}
/**
 * A board ends here however many pages are asked for, since the cut comes before paging.
 */
const most = 40
const inCity = (city: string) => {
  // The city sent may be longer than the stored one, as 成都市 is than 成都. Shops without visitors are
  // left out.
  const found = shops.filter(({ store, visitorSize }) => visitorSize && (!city || city.startsWith(store.city)))
  // A named city without shops gets an empty board; without a city the fallback is all shops.
  return found.length ? found : city ? [] : shops
}
/** What the last month, quarter or year has of a count that took thirty months. */
const since = (size: number, type: string | undefined) =>
  type ? Math.ceil((size * [1, 3, 12, 30][Number(type) - 1]!) / 30) : size
/** The year's unless another period is asked for, also where several boards stand together. */
const over =
  <R>(answer: (asked: { fields: Board }) => R, type = '3') =>
  ({ fields }: { fields: Board }) =>
    answer({ fields: { type, ...fields } })
/** A place is the same in every period: pages without periods name it, too. */
function board<T, R>(rows: T[], sizeOf: (row: T) => number, shown: (row: T, size: number) => R, fields: Board) {
  // Ranks by the full count and scales it afterwards. Rounding up small periods would make ties
  // and could change places between them.
  const ranked = rows.toSorted((a, b) => sizeOf(b) - sizeOf(a)).slice(0, most)
  return pageOf(ranked, fields.pageSize, Number(fields.size)).map(row => shown(row, since(sizeOf(row), fields.type)))
}

/**
 * Takes the measure and returns the finished answer, so each board below differs just in what it
 * counts.
 */
const stores = (sizeOf: (shop: Shop) => number) => {
  const shown = ({ store }: Shop, size: number) => ({
    storeId: store.id,
    storeName: store.name,
    storeImage: store.plaque.split(',')[0]!,
    location: store.location,
    size,
  })
  return ({ fields }: { fields: Board }) => board(inCity(fields.city), sizeOf, shown, fields)
}
// A score of 4.5 with 400 visitors gives 4.5 * 400 / 6 = 300; a shop without a score counts 0.
// over fills in the year when the request has no type.
answer(praisedStores, over(stores(({ score, visitorSize }) => Math.round(((score ?? 0) * visitorSize) / 6))))
answer(busiestStores, over(stores(({ appointmentSize, visitorSize }) => appointmentSize + visitorSize)))
// The shift divides by eight and drops the rest: 3 cards and 100 visitors give 300 >> 3 = 37.
answer(memberStores, over(stores(({ vipCards, visitorSize }) => (vipCards.length * visitorSize) >> 3)))
answer(
  bestStores,
  stores(({ score }) => Math.round((score ?? 0) * 100)),
)

/**
 * Works like stores, but each row pairs a worker with the shop, because the entry shows the shop's
 * name and location too. An empty title becomes null.
 */
const staff = (sizeOf: (worker: Worker) => number) => {
  const shown = ({ worker, shop: { store } }: { worker: Worker; shop: Shop }, size: number): BoardStaffEntry => ({
    workerId: worker.worId,
    worName: worker.name,
    worImage: drawn('person', worker.name),
    storeId: store.id,
    storeName: store.name,
    location: store.location,
    title: worker.title || null,
    size,
  })
  return ({ fields }: { fields: Board }) => {
    // Looks at the first fifty shops only, so people of later shops cannot reach the board.
    const all = inCity(fields.city)
      .slice(0, 50)
      .flatMap(shop => staffOf(shop.store.id).map(worker => ({ worker, shop })))
    return board(all, ({ worker }) => sizeOf(worker), shown, fields)
  }
}
answer(busiestStaff, over(staff(({ singular }) => singular)))
answer(
  praisedStaff,
  over(staff(({ singular, worId }) => Math.round((singular * (70 + (Number(worId.slice(-4)) % 29))) / 100))),
)
// The busiest of this month
answer(
  recommendedStaff,
  over(
    staff(({ singular }) => singular),
    '1',
  ),
)

// ---- Products: of many shops, so that nobody fills a list alone

interface Ware {
  product: Product
  shop: Shop
}
/**
 * Mixes the shelves of up to sixty shops in rounds, each shop giving one product per round until
 * its shelf is used up. An empty city or category means no limit.
 */
function wares(city: string, category = '') {
  const sellers = shops.filter(({ store }) => !city || city.startsWith(store.city)).slice(0, 60)
  const shelves = sellers.map(shop =>
    shop.products.filter(product => onShelf(product) && (!category || product.category === category)),
  )
  // The 0 covers a city without sellers, where Math.max of nothing would be -Infinity.
  const rounds = Math.max(...shelves.map(shelf => shelf.length), 0)
  return Array.from({ length: rounds }, (_, k) =>
    shelves.flatMap((shelf, n) => {
      // Shop n starts at its own offset, so neighbours with like shelves do not show the same
      // product side by side. For n = 1 and a shelf of 3, rounds 0, 1 and 2 give products 1, 2 and
      // 0; the check on k then stops it, so no product comes twice. For an empty shelf the divisor
      // is 1 and nothing is found.
      const product = shelf[(k + n) % (shelf.length || 1)]
      return product && k < shelf.length ? [{ product, shop: sellers[n]! }] : []
    }),
  ).flat()
}
/** These lists say whether the labour is in the price. */
const withLabour = (product: Product): Product => ({ ...product, includes: product.includes === 0 ? 1 : 0 })
/**
 * k is the place in the list being mapped, so the first row and each third one after it have no
 * install text.
 */
function listed({ product, shop }: Ware, k: number): SquareProduct {
  const { collectionSize, comSize } = countersOf(product)
  return {
    ...withLabour(product),
    install: k % 3 ? '到店安装' : '',
    shopName: shop.store.name,
    paymentSize: product.saleCount,
    commentSize: comSize,
    collectionSize,
  }
}
/**
 * Worked out once on load, from the first shop alone, in the order its products bring them up.
 */
const categories = [...new Set(shops[0]!.products.map(({ category }) => category))]
answer(productCategories, () => categories)
// Drops goods without a picture first, then takes the eighth to the twelfth, so up to five remain.
answer(newestProducts, ({ fields: { city } }) =>
  wares(city)
    .filter(({ product }) => product.img)
    .slice(7, 12)
    .map(listed),
)
answer(allProducts, ({ fields: { city, pageSize } }) => pageOf(wares(city).slice(0, 95), pageSize).map(listed))
// Ignores the city and takes at most 24 goods from the mixed list, wrapped as a single group.
answer(productsOfCategory, ({ fields: { category, pageSize } }) => [
  { products: pageOf(wares('', category).slice(0, 24), pageSize).map(listed) },
])

/** The best of a category, each product once. */
function ranked(city: string, category: string, sizeOf: (product: Product) => number) {
  // Sorting comes before the check for titles, so of several products with one title the highest
  // ranked stays. add returns the set, which is truthy, so a title seen for the first time passes
  // the filter.
  const titles = new Set<string>()
  return wares(city, category)
    .map(({ product }) => product)
    .toSorted((a, b) => sizeOf(b) - sizeOf(a))
    .filter(({ title }) => !titles.has(title) && titles.add(title))
    .map(withLabour)
}
const row = (product: Product) => ({ img: product.img, otherImg: product.otherImg, product })
// Answers the bare products; the two lists below wrap each one with row.
answer(soldProducts, ({ fields: { city, category, pageSize } }) =>
  pageOf(
    ranked(city, category, ({ saleCount }) => saleCount),
    pageSize,
  ),
)
answer(praisedProducts, ({ fields: { city, category, pageSize } }) =>
  pageOf(
    ranked(city, category, product => countersOf(product).comSize),
    pageSize,
  ).map(row),
)
// The negated price turns the descending sort round, so the cheapest come first.
answer(recommendedProducts, ({ fields: { city, category, pageSize, size } }) =>
  pageOf(
    ranked(city, category, ({ price }) => -price),
    pageSize,
    Number(size),
  ).map(row),
)

// ---- What is advertised between them

answer(listUsedCars, ({ fields: { pageSize } }) =>
  pageOf(usedCars, pageSize, 3).map(({ id, name, brand, price, place, registered, picture }) => ({
    id: `80${id}`,
    carIds: id,
    image: `${picture},${picture}`,
    name,
    brand,
    quotations: price,
    location: place,
    registeTime: registered,
  })),
)

const page = (name: string) => `${settings.webHost}/campaign/${name}.html`
// Set on load under the key by which the banners are asked for; some entries lead to campaign
// pages on the web host, others to pages in the app.
banners.set('SquareStorePush', [
  banner('banner', '秋季爱车体检', '12项检查，到店免费做', page('autumn')),
  banner('banner', '邀友同行', '邀请好友一起养车', '/pages/user/extension/share'),
  banner('banner', '活动中心', '好券好价都在这里', '/pages/active/activecenter/centerindex'),
])
banners.set('SquarePrPush', [
  banner('banner', '轮胎安心季', '买两条送四轮定位', page('tyre')),
  banner('banner', '常洗常新', '下单即赠洗车积分', page('wash')),
])
