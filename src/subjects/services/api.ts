/** What shops sell as work: single services and packages. */
import { aes, get, post, query, rsa } from '@/wire/endpoint'
import { split } from '@/wire/split'

/** Kinds of service, in the order in which every place shows them. A shop's own kinds are coded by their place, from 1. */
export const serviceTypes = [
  '洗车',
  '贴膜',
  '保养',
  '补胎',
  '美容',
  '抛光',
  '维修',
  '钣喷',
  '快修',
  '改装',
  '打蜡',
  '内饰清洁',
  '车内用品',
  '代办服务',
  '四轮定位',
]

export interface ServiceItem {
  id: string
  storeId: string
  projectName: string
  /** Name of its service type. */
  type: string
  price: number
  /** What is paid. */
  discountPrice: number
  /** Comma-joined pictures; either may be empty. */
  topImage: string
  detailsImage: string
  /** Comma-joined short texts. */
  discountDescribe: string
  serviceLabel: string
  /** A small sign before the name; empty for none. */
  signDescribe: string
  /** Car types, "&", brands; both comma-joined. */
  label: string
  sold: number
  score: number
  publishTime: string
  validTime: string
  details: string
  instructions: string
  /** Only in the detail reply: what it includes, and all its pictures, comma-joined. */
  productItem?: IncludedProduct
  image?: string
}
export interface IncludedProduct {
  image?: string
  /** 1: a gift. */
  give: number
  productName: string
  size: number
  unit: string
  price: number
  discountPrice: number
  /** Days that a package's gift stays valid. */
  giveDay?: number
}
export interface ServicePackage extends Omit<ServiceItem, 'type' | 'topImage' | 'detailsImage' | 'productItem'> {
  /** Comma-joined: all its pictures. */
  image: string
  give: number
  list: IncludedProduct[]
}

// ---- A shop's catalogue, page by page

interface Page {
  pageSize: number
  storeId: string
}
type Found<T> = { list: T[]; total: number }
export const listServices = get('/service-info/list', query<Page>(), aes<Found<ServiceItem>>())
/** Of one type, by the index of its tab. */
export const listServicesOfType = get(
  '/service-info/listType',
  query<Page & { type: number }>(),
  aes<Found<ServiceItem>>(),
)
export const listPackages = get('/service-package/userList', query<Page>(), aes<Found<ServicePackage>>())
/** By a part of the name. */
export const findServices = get(
  '/service-info/selectSreAndCar',
  query<Page & { where: string }>(),
  aes<Found<ServiceItem>>(),
)
export const findPackages = get(
  '/service-package/selectSreAndCar',
  query<Page & { where: string }>(),
  aes<Found<ServicePackage>>(),
)

// ---- One offer. Its shop's customer-service worker has the messaging account `customerService` + "_2".

export const selectService = get(
  '/service-info/selectId',
  query<{ storeId: string; serviceId: string }>(),
  aes<{ list: ServiceItem[]; customerService: string }>(),
)
export const selectPackage = get(
  '/service-package/userIssueList',
  query<{ id: string; pageSize: 1; storeId: string }>(),
  aes<{ listItem: ServicePackage[]; customerService: string }>(),
)
/** As the page of a bought package's contents asks for it. */
export const purchasedPackage = get(
  '/service-package/userPurchaseList',
  query<{ id: string; pageSize: 1; storeId: string }>(),
  aes<{ listItem: ServicePackage[] }>(),
)
/** By the bare id. */
export const serviceInfo = post('/service-info/info', rsa<string>(), aes<{ list: ServiceItem[] }>())
export const packageInfo = post(
  '/service-package/info',
  rsa<string>(),
  aes<{ list: ServicePackage[]; customerService: string }>(),
)

// ---- What pages read out of an offer

export const isPackage = (offer: ServiceItem | ServicePackage): offer is ServicePackage => 'list' in offer

/** The cars that an offer fits: types before the first "&", brands after it; without one all are brands. */
export function fitting(joined: string | null | undefined) {
  const text = joined ?? ''
  const at = text.indexOf('&')
  return {
    label: split(text.slice(0, Math.max(at, 0))),
    // Some records carry the word "undefined" for no brand.
    carModel: split(text.slice(at + 1)).filter(brand => brand !== 'undefined'),
  }
}

/** The discount in tenths, shown before "折": cut, not rounded. */
export const res = ({ discountPrice, price }: Pick<ServiceItem, 'discountPrice' | 'price'>) =>
  price > 0
    ? String((discountPrice / price) * 10)
        .slice(0, 3)
        .replace(/\.$/, '')
    : ''

/** Pictures at the head of an offer's page; the first one stands on its card. */
export const carouselPictures = (offer: ServiceItem | ServicePackage) =>
  split(isPackage(offer) ? offer.image : offer.topImage || offer.detailsImage)
export const detailPictures = (offer: ServiceItem | ServicePackage) =>
  split(isPackage(offer) ? offer.image : offer.detailsImage)
export const isGift = (offer: ServiceItem | ServicePackage) =>
  (isPackage(offer) ? offer.give : offer.productItem?.give) === 1
