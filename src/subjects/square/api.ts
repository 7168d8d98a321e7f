/** What the square shows of shops, technicians and goods: boards, new and recommended ones, and used cars. */
import { aes, get, listOf, plain, query } from '@/wire/endpoint'
import type { Product } from '@/subjects/products/api'

// ---- Boards

export interface BoardStoreEntry {
  storeId: string
  storeName: string
  storeImage: string
  location: string
  /** What the board counts. */
  size: number
}
export interface BoardStaffEntry {
  workerId: string
  worName: string
  worImage: string
  /** The technician's shop. */
  storeId: string
  storeName: string
  location: string
  /** Grade; null before the first one. */
  title: number | string | null
  size?: number
}
interface Board {
  city: string
  /** Without a city: of the whole country. */
  country: boolean
  pageSize: number
  /** Rows of a page. */
  size: number
  lat1?: number | string
  lon1?: number | string
  /** From 1: the last month, quarter, year, or all time. */
  type?: number
}
/* @__NO_SIDE_EFFECTS__ */
const stores = (name: string) => get(`/square/store/${name}`, query<Board>(), listOf(aes<BoardStoreEntry>()))
/* @__NO_SIDE_EFFECTS__ */
const staff = (name: string) => get(`/square/store/${name}`, query<Board>(), listOf(aes<BoardStaffEntry>()))
export const praisedStores = stores('praiseStore')
export const busiestStores = stores('recommendStore')
export const memberStores = stores('serviceStore')
export const bestStores = stores('comprehensiveStore')
export const busiestStaff = staff('quantityStaff')
export const praisedStaff = staff('praiseStaff')
export const recommendedStaff = staff('recommendStaff')

/** Praised and recommended products carry their pictures beside the record. */
export interface BoardProductRow {
  img: string
  otherImg: string
  product: Product
}
interface ProductBoard {
  category: string
  city: string
  type: 3
  pageSize: number
}
export const soldProducts = get('/square/product/monthlyListAllAmount', query<ProductBoard>(), listOf(aes<Product>()))
export const praisedProducts = get(
  '/square/product/listCityPraise',
  query<ProductBoard & { belong: '' }>(),
  listOf(aes<BoardProductRow>()),
)
export const recommendedProducts = get(
  '/square/product/listCityRecommend',
  query<ProductBoard & { size: 6 }>(),
  listOf(aes<BoardProductRow>()),
)

// ---- Products

export interface SquareProduct extends Product {
  shopName: string
  /** Buyers, reviews, and users who keep it. */
  paymentSize: number
  commentSize: number
  collectionSize: number
}
export const productCategories = get('/square/product/listTypeAll', query<{ pageSize: 1 }>(), listOf(aes<string>()))
export const newestProducts = get(
  '/square/product/listNewestAll',
  query<{ pageSize: 1; country: true; city: string }>(),
  listOf(aes<SquareProduct>(), 'products'),
)
export const allProducts = get(
  '/square/product/listAll',
  query<{ category: ''; belong: ''; country: true; city: string; pageSize: number }>(),
  listOf(aes<SquareProduct>(), 'products'),
)
/** Of one category; the first entry of the answer holds them. */
export const productsOfCategory = get(
  '/square/product/listSmallTypes',
  query<{ category: string; pageSize: number }>(),
  listOf(aes<{ products: SquareProduct[] | null }>()),
)

// ---- Used cars

export interface UsedCarAd {
  id: string
  /** Names the car at the market. */
  carIds: string
  /** Comma-joined. */
  image: string | null
  name: string
  brand: string
  /** In units of 10,000 yuan. */
  quotations: number
  location: string
  registeTime: string
}
export const usedCars = get(
  '/usedCar/used-car-lot-info/listPush',
  query<{ pageSize: number; identity: 0 }>(),
  listOf(plain<UsedCarAd>(), 'records'),
)
