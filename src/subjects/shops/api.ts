/** Shops, as every list and page carries them. */
import { aes, get, listOf, query } from '@/wire/endpoint'
import type { CouponDef } from '@/subjects/coupons/api'
import type { ServiceItem } from '@/subjects/services/api'

/** Fields that hold several texts join them with ",". */
export interface StoreRecord {
  id: string
  name: string
  storeNameLabel: string
  /** Pictures, the cover first. */
  plaque: string
  scene: string
  otherImage: string
  license: string
  address: string
  /** The located address; may begin with the province. */
  location: string
  city: string
  latitude: number
  longitude: number
  /** Date-time texts, of which the time of day counts. */
  startTime: string
  endTime: string
  /** 1 open for business, 0 resting. */
  openShop: number
  /** Below 0 the shop may not sell. */
  status: number
  /** 1 alliance shop, 2 cooperation shop. */
  cooperate: number
  supportPlatform: number
  /** 1: fetches cars, and returns them. */
  pickup: number
  pickOut: number
  openQuickWash: number
  quickWashCost: number
  quickWashDescribe: string
  quickWashImage: string
  freeServe: string
  serve: string
  model: string
  modelImg: string
  otherModel: string
  otherModelImg: string
  introduction: string
  /** What one can make an appointment for. */
  makeTitle: string
  /** Work stations. */
  station: number
  contactMobile: string
  /** Id of the customer-service worker, or empty. */
  customerService: string
}
/** Shops of past maintenance also tell of the user's last work order there. */
export interface PastStore extends StoreRecord {
  maxTime: string
  orderId: string
  orderSize: number
}

/** As much of a service as the lists of shops tell. */
export type FeaturedService = Pick<
  ServiceItem,
  'id' | 'projectName' | 'price' | 'discountPrice' | 'signDescribe' | 'serviceLabel' | 'discountDescribe'
>

export interface StoreListItem<S extends StoreRecord = StoreRecord> {
  store: S
  /** Metres from the position sent along. */
  distance: number
  /** Null before the first rating. */
  score: number | null
  visitorSize: number
  appointmentSize: number
  /** VIP cards on sale. */
  vipSize: number
  cou: CouponDef[]
  list: FeaturedService[]
  /** The festival whose theme the shop wears; "null" means none too. */
  festival: string | null
  style: string
  /** How many users collected the shop; only in the square and the activity centre. */
  collection?: number
  /** Work orders taken; only among the shops recommended for a service. */
  orderSize?: number
  /** An advertisement among found shops is nothing but a picture and the address that it opens. */
  type?: 'advert'
  pic?: string
  url?: string
}

/** Where distances are measured from. */
interface From {
  lat1: number | string
  lon1: number | string
}
interface InCity extends From {
  city: string
}
interface Paged extends InCity {
  /** The page's number, from 1. */
  pageSize: number
}
type OfType = Paged & { type: number }
export interface StoreList {
  list: StoreListItem[]
  /** Shops that match in the city, and shops of the whole platform. */
  total: number
  allTotal: number
}

/** With `model` those for the user's car come first, else the nearest. */
export const listAll = get('/store/user/list-all', query<Paged & { model: boolean }>(), aes<StoreList>())
/** Shops of a type: the nearest first, those for the user's car first, the best first. */
export const listDistance = get(
  '/store/user/list-distance',
  query<OfType & { cooperate?: boolean }>(),
  aes<StoreList>(),
)
export const listType = get('/store/user/list-type', query<OfType>(), aes<StoreList>())
export const comprehensiveAll = get('/store/user/comprehensive-all', query<OfType>(), aes<StoreList>())
export const squareAll = get('/store/user/square-all', query<OfType>(), aes<StoreList>())
/** Image-selected shops, all at once. */
export const selectQuality = get('/store/user/selectQuality', query<InCity & { identity: 0 }>(), aes<StoreList>())

/** Newly joined: the newest of the city, and the nearest. `allTotal` counts them. */
export const newlyCity = get('/store/user/newly-city', query<Paged>(), aes<StoreList>())
export const currentNewlyCity = get('/store/user/current-newly-city', query<Paged>(), aes<StoreList>())

/** By a word in the name; in name, services and type; in the services alone. */
export const listName = get('/store/user/list-name', query<Paged & { name: string }>(), aes<StoreList>())
export const listBlend = get('/store/user/list-blend', query<Paged & { blend: string }>(), aes<StoreList>())
export const listService = get('/store/user/list-service', query<Paged & { service: string }>(), aes<StoreList>())

/** Recommended shops of a district, and for a service. */
export const nearbyArea = get(
  '/store/user/nearbyComprehensive-area-all',
  query<InCity & { district?: string; identity: 0; type: number }>(),
  aes<StoreList>(),
)
export const nearbyType = get(
  '/store/user/nearbyComprehensive-type-all',
  query<InCity & { service: string; identity: 0 }>(),
  aes<StoreList>(),
)
export const comprehensiveArea = get(
  '/store/user/comprehensive-area-all',
  query<{ city: string; district: string; identity: 0; pageSize: number }>(),
  aes<StoreList>(),
)

/** Shops where the user's cars have been worked on. */
export const historyAll = get(
  '/store/user/history-all',
  query<From & { pageSize: number }>(),
  listOf(aes<StoreListItem<PastStore>>()),
)

interface StorePosition {
  id: string
  latitude: number
  longitude: number
}
interface OnMap {
  city: string
  type: number
  latitude?: number | string
  longitude?: number | string
}
/** The home's map; `model` is 0 by distance, 1 by car, 3 overall. */
export const listPositions = get(
  '/store/user/list-all-positions',
  query<OnMap & { model: 0 | 1 | 3; cooperate: boolean }>(),
  listOf(aes<StorePosition>()),
)
export const listAllPositions = get('/store/user/list-all-positions-all', query<OnMap>(), listOf(aes<StorePosition>()))

/** In the order in which every page offers them; the code is the place in the row, from 1. */
export const storeTypes = ['品牌门店', '快修门店', '美容装饰', '修理厂', '专业改装', '品牌形象', '洗车美容', '专修厂']

const kilometres = (metres: number) => (metres / 1000).toFixed(2) + 'km'
/** "860m", "1.23km"; metres are cut. */
export const distanceText = (metres: number | string) =>
  Number(metres) >= 1000 ? kilometres(Number(metres)) : `${Math.trunc(Number(metres))}m`
/** Search results and new shops round the metres. */
export const roundedDistanceText = (metres: number | string) =>
  Number(metres) >= 1000 ? kilometres(Number(metres)) : `${Math.round(Number(metres))}m`
