/** Goods that shops sell, and who keeps them as favourites. */
import {
  citySearch,
  dropProduct,
  keepProduct,
  listBelong,
  listBelongs,
  listFavourites,
  listProducts,
  listProductsOf,
  searchAll,
  selectCommodity,
  stockLeft,
  storeSearch,
  type Product,
} from '@/subjects/products/api'
import { desk } from '../desk'
import { demo, type Member } from '../members'
import { answer, pageOf, refuse, seed } from '../wire'
import { onShelf } from '../world/products'
import { reviewsOf } from '../world/reviews'
import { formerShops, shopOf, shops, type Shop } from '../world/shops'
import { moment } from '../world/times'

/**
 * An unknown shop has an empty shelf, so the lists below answer with nothing instead of refusing.
 */
const shelfOf = (shop: Shop | undefined) => shop?.products.filter(onShelf) ?? []

/** Products by their id, with the shop that sells them. */
const all = new Map(
  [...shops, ...formerShops].flatMap(shop => shop.products.map(product => [product.id, { product, shop }])),
)
/**
 * Goods of former shops are found as well, so old orders that hold them can still be looked up.
 * Whether something can be bought is for forSale to say.
 */
export const productOf = (id: string) => all.get(id) ?? refuse('没有找到这个产品')

/** What can't be bought is refused with the reason; `size` pieces are wanted. */
export function forSale(id: string, size: number) {
  // Used when ordering, paying and exchanging. It reserves nothing, so a product that passes at
  // the order can still be refused at the payment.
  const found = productOf(id)
  const { product, shop } = found
  if (shop.store.status < 0 || !shopOf(shop.store.id)) refuse('店铺异常，无法购买')
  if (!onShelf(product)) refuse(`${product.title}已下架`)
  // Refuses NaN and fractions too, so callers can pass on Number(...) of what the client sent.
  if (!Number.isInteger(size) || size < 1) refuse('请填写正确的数量')
  const left = stockLeft(product)
  // With 2 left and 3 wanted the message names the 2; with none left it says sold out.
  if (left < size) refuse(left > 0 ? `${product.title}库存不足，仅剩${left}件` : `${product.title}已售罄`)
  return found
}

// ---- The shelf

const comeBackSize = ({ saleCount }: Product) => saleCount >> 4
/**
 * Adds the derived number to copies, which keeps it out of the stored products. A saleCount of 100
 * gives 100 >> 4 = 6.
 */
const listed = (products: Product[]) => products.map(product => ({ ...product, comeBackSize: comeBackSize(product) }))
answer(listProducts, ({ fields: { shopId, pageSize } }) => {
  const products = shelfOf(shopOf(shopId))
  return { records: listed(pageOf(products, pageSize)), total: products.length }
})
answer(listProductsOf, ({ fields: { shopId, category } }) =>
  listed(shelfOf(shopOf(shopId)).filter(product => product.category === category)),
)
answer(listBelongs, ({ fields: { storeId, category } }) => {
  const products = shelfOf(shopOf(storeId)).filter(product => product.category === category)
  // The Set drops repeats and keeps the sequence of the shelf.
  return [...new Set(products.map(({ belong }) => belong))].map(belong => ({ belong }))
})
answer(listBelong, ({ fields: { shopId, category, belong, pageSize } }) =>
  pageOf(
    shelfOf(shopOf(shopId)).filter(product => product.category === category && product.belong === belong),
    pageSize,
  ),
)

/**
 * Half of the sales, rounded down, plus the members who really keep the product: 101 sold and 2
 * kept give 52. favourites is declared further down, so this can't be called while the module is
 * still loading.
 */
export const countersOf = (product: Product) => ({
  collectionSize: (product.saleCount >> 1) + favourites.filter(kept => kept.product === product).length,
  comSize: reviewsOf(product).length,
})
function search(where: Shop[], word: string, page: number) {
  // Words are split at white space. An empty search gives one empty part, which is contained in
  // every text, so the whole shelf is found.
  const [first, ...more] = word.trim().toLowerCase().split(/\s+/)
  const fits = ({ title, category, belong }: Product) => {
    const text = `${title} ${category} ${belong}`.toLowerCase()
    // Each word has to occur, but they may be spread over title, category and belong.
    return [first!, ...more].every(part => text.includes(part))
  }
  const found = where.flatMap(shop => shelfOf(shop).filter(fits))
  return pageOf(found, page).map(product => ({ ...product, dataVO: countersOf(product) }))
}
answer(storeSearch, ({ fields: { shopId, where, pageSize } }) =>
  search(
    [shopOf(shopId)].filter(shop => !!shop),
    where,
    pageSize,
  ),
)
answer(citySearch, ({ fields: { city, where, pageSize } }) =>
  search(
    shops.filter(({ store }) => city.startsWith(store.city)),
    where,
    pageSize,
  ),
)
answer(searchAll, ({ fields: { where, pageSize } }) => search(shops, where, pageSize))

// ---- One product, and the favourites

interface Kept {
  owner: Member
  product: Product
  time: string
}
/** The latest first. */
const favourites: Kept[] = []
/**
 * Owner and product are compared by identity; -1 means not kept.
 */
const placeOf = (owner: Member, product: Product) =>
  favourites.findIndex(kept => kept.owner === owner && kept.product === product)

/** Those whose stock the desk can change: somebody has looked at them. */
const seen = new Set<Product>()
answer(selectCommodity, ({ user, fields: id }) => {
  const { product, shop } = productOf(id)
  // From now on the desk lists this product.
  seen.add(product)
  return {
    dto: product,
    list: reviewsOf(product).slice(0, 2),
    count: { ...countersOf(product), comeBackSize: comeBackSize(product) },
    collection: placeOf(user, product) >= 0,
    customerService: shop.store.customerService,
  }
})
answer(keepProduct, ({ user, fields: id }) => {
  const { product } = productOf(id)
  // Keeping a product again neither doubles it nor moves it to the front.
  if (placeOf(user, product) < 0) favourites.unshift({ owner: user, product, time: moment(0, 'T') })
  return null
})
answer(dropProduct, ({ user, fields: id }) => {
  const at = placeOf(user, productOf(id).product)
  // The check matters: splice with -1 would remove the last favourite in the list, whoever owns
  // it.
  if (at >= 0) favourites.splice(at, 1)
  return null
})
answer(listFavourites, ({ user, fields: { pageSize } }) =>
  pageOf(
    favourites.filter(({ owner }) => owner === user),
    pageSize,
  ).map(({ product, time }) => ({
    collection: { productId: product.id, time },
    product: { ...product, productId: product.id },
  })),
)

// More than a page, with a product that is sold out, one without a picture and one off the shelf
seed(() => {
  const liked = [shops[0]!, shops[5]!, shops[8]!].flatMap(({ products }) => products.filter((_, k) => k % 3 === 0))
  // Each entry is 1500 minutes older than the one before, so push keeps the latest first.
  liked.forEach((product, k) => favourites.push({ owner: demo, product, time: moment(-k * 1500 - 90, 'T') }))
})

desk('产品', () =>
  [...seen].map(product => ({
    id: product.id,
    text: `${productOf(product.id).shop.store.name}，${product.title}，${onShelf(product) ? `库存${stockLeft(product)}` : '已下架'}`,
    steps: {
      售罄: stockLeft(product) > 0 ? () => (product.saleCount = product.count) : undefined,
      // Raises count and leaves saleCount alone, because the counters shown to buyers are derived
      // from the sales.
      补货: () => (product.count += 20),
      下架: onShelf(product) ? () => (product.status = -1) : undefined,
      上架: onShelf(product) ? undefined : () => Object.assign(product, { status: 0, delFlag: 0 }),
    },
  })),
)
