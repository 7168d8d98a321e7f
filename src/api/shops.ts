/** Shops, as every list and page carries them. */
import type { CouponDef } from './coupons'
import type { ServiceItem } from './services'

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

export interface StoreListItem {
  store: StoreRecord
  /** Metres from the position sent along. */
  distance: number
  /** Null before the first rating. */
  score: number | null
  visitorSize: number
  appointmentSize: number
  /** VIP cards on sale. */
  vipSize: number
  cou: CouponDef[]
  /** Featured services. */
  list: ServiceItem[]
  /** The festival whose theme the shop wears; "null" means none too. */
  festival: string | null
  style: string
}

/** In the order in which every page offers them; the code is the place in the row, from 1. */
export const storeTypes = ['品牌门店', '快修门店', '美容装饰', '修理厂', '专业改装', '品牌形象', '洗车美容', '专修厂']

const kilometres = (metres: number) => (metres / 1000).toFixed(2) + 'km'
/** "860m", "1.23km"; metres are cut. */
export const distanceText = (metres: number | string) =>
  Number(metres) >= 1000 ? kilometres(Number(metres)) : `${Math.trunc(Number(metres))}m`
/** Search results and new shops round the metres. */
export const roundedDistanceText = (metres: number | string) =>
  Number(metres) >= 1000 ? kilometres(Number(metres)) : `${Math.round(Number(metres))}m`

/** The texts of a comma-joined field; none for an empty or missing one. */
export const split = (joined: string | null | undefined) => (joined ? joined.split(',') : [])
