/** What shops sell as goods. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'
import { split } from '@/wire/split'

export interface Product {
  id: string
  shopId: string
  title: string
  /** May be empty, as most of the texts below. */
  sonTitle: string
  remark: string
  /** The cars that it fits. */
  scope: string
  category: string
  /** The sub-category. */
  belong: string
  /** Comma-joined pictures: of the product, and those that introduce it. Either may be empty. */
  img: string
  otherImg: string
  /** Small pictures: a badge over the picture, and a label before the name. */
  headTag: string
  hotTag: string
  serviceTag: string
  activityTag: string
  festivalTag: string | null
  discountTag: string
  /** 0: no labour fee is charged. */
  includes: number
  oldPrice: number
  price: number
  /** Stock put on sale; what is left is `count` less `saleCount`. */
  count: number
  saleCount: number
  description: string
  install: string
  /** 0: can't be returned; -1: as usual; any other rule is shown as it comes. */
  returnTag: number | string
  /** How much of what one piece holds: 4, "L". */
  must: number | string
  unit: string
  /** Below 0 it isn't sold: -1 for now, -2 never again. */
  status: number
  /** -1: deleted by its shop. */
  delFlag: number
  /** Since when it has been on the shelf. */
  time: string
  /** Buyers who came back; only in the lists of a shop's own page. */
  comeBackSize?: number
  /** Only in searches: how many keep it, and how many have reviewed it. */
  dataVO?: { collectionSize: number; comSize: number }
}

type Stock = Pick<Product, 'count' | 'saleCount'>
/** How many can still be bought. */
export const stockLeft = ({ count, saleCount }: Stock) => Math.max(count - saleCount, 0)
/** What stands for a product in lists. */
export const coverOf = ({ img, otherImg }: Pick<Product, 'img' | 'otherImg'>): string | undefined =>
  split(img)[0] ?? split(otherImg)[0]

// ---- One shop's shelf, page by page

interface Page {
  pageSize: number
}
export const listProducts = post(
  '/product/listAll',
  rsa<Page & { shopId: string }>(),
  aes<{ records: Product[]; total: number }>(),
)
/** All of one category. */
export const listProductsOf = post('/product/list', rsa<{ shopId: string; category: string }>(), listOf(aes<Product>()))
/** The sub-categories of a category. */
export const listBelongs = post(
  '/product/product-belong/listAll',
  rsa<{ category: string; storeId: string }>(),
  listOf(plain<{ belong: string }>()),
)
export const listBelong = post(
  '/product/listBelong',
  rsa<Page & { belong: string; category: string; shopId: string }>(),
  listOf(aes<Product>(), 'records'),
)

// ---- Search by words, in one shop, a city or everywhere

interface Search extends Page {
  where: string
}
export const storeSearch = post(
  '/product/product-search/storeSearch',
  rsa<Search & { shopId: string }>(),
  listOf(rsa<Product>(), 'records'),
)
export const citySearch = post(
  '/product/product-search/citySearch',
  rsa<Search & { city: string }>(),
  listOf(rsa<Product>(), 'records'),
)
export const searchAll = post('/product/product-search/search', rsa<Search>(), listOf(rsa<Product>(), 'records'))

// ---- One product

export interface ProductReview {
  userImage: string
  userName: string
  /** 1 to 5. */
  serviceStar: number
  time: string
  /** What was written; lists may call it `busComment`. */
  comments?: string
  busComment?: string
  /** Comma-joined. */
  picture: string
  storeReply?: string
  replyTime?: string
}
export const reviewText = ({ busComment, comments }: ProductReview) => busComment || comments || ''

export interface ProductDetail {
  dto: Product
  /** The first reviews. */
  list: ProductReview[] | null
  count: { collectionSize: number; comSize: number; comeBackSize: number }
  /** The user keeps it as a favourite. */
  collection: boolean
  /** The shop's customer-service worker has the messaging account of this id + "_2"; empty without one. */
  customerService: string | null
}
/** Takes the bare id, as the two after it do. */
export const selectCommodity = post('/product/selectCommodity', rsa<string>(), aes<ProductDetail>())
export const keepProduct = post('/product/product-collection/save', rsa<string>(), plain<null>())
export const dropProduct = post('/product/product-collection/delete', rsa<string>(), plain<null>())

/** A product that the user keeps. */
export interface Favourite {
  collection: { productId: string; time: string }
  product: Product & { productId: string }
}
export const listFavourites = get(
  '/product/product-collection/listUser',
  query<Page>(),
  listOf(plain<Favourite>(), 'records'),
)

// ---- Its reviews: all, the good and the bad ones

/** Both name the product. */
interface OfProduct {
  portraitId: string
  productId: string
  pageSize: number
  store_id: string
}
export const allReviews = post(
  '/product/product-comment/selectMer',
  rsa<OfProduct>(),
  listOf(plain<ProductReview>(), 'list'),
)
export const goodReviews = post(
  '/product/product-comment/selectPraise',
  rsa<OfProduct>(),
  listOf(plain<ProductReview>(), 'list'),
)
export const badReviews = post(
  '/product/product-comment/selectBad',
  rsa<OfProduct>(),
  listOf(plain<ProductReview>(), 'list'),
)
export const reviewCensus = post(
  '/product/product-comment-type-census/info',
  rsa<{ store: string; productId: string }>(),
  plain<{ wellSize: number; notWellSize: number } | null>(),
)
/** Reviews an order, by its first product. One rating stands for all three; `picture` joins addresses by commas. */
export const insertReview = post(
  '/product/product-comment/insert',
  aes<{
    storeId: string
    orderId: string
    productId: string
    comments: string
    serviceStar: number
    commodityStar: number
    expressStar: number
    picture: string
    video: string
  }>(),
  plain<null>(),
)

/** Metres as kilometres with two decimals; nothing where they aren't known. */
export function kilometres(metres: number | string | null | undefined) {
  const whole = Math.trunc(Number(metres))
  return metres === null || metres === undefined || metres === '' || !(whole >= 0) ? '' : (whole / 1000).toFixed(2)
}
