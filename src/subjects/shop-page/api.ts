/** One shop, as its own page tells of it. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'
import type { CouponDef } from '@/subjects/coupons/api'
import type { StoreListItem, StoreRecord } from '@/subjects/shops/api'

/** Sub-scores from 0 to 5; numbers or decimal texts. */
export type SubScores = Record<keyof typeof subScoreNames, number | string>
/** In the order in which pages show them. */
export const subScoreNames = { service: '门店服务', ambient: '门店环境', wor: '技师水平', artistic: '门店形象' }

/** A kind of service that the shop offers. */
export interface ServiceTitle {
  type: string
  /** The kind's code, above 0; -1 stands for the packages, which come last. */
  index: number
  /** How many there are. */
  shu: number
}
export const isPackages = ({ type, index }: ServiceTitle) => index === -1 || type === '套餐服务'

interface Partner {
  parImage: string
  parName: string
}

export interface StoreInfo {
  store: StoreRecord
  /** Metres from the position sent along. */
  distance: number
  /** The user has collected the shop. */
  collection: boolean
  festival: string | null
  style: string
  serTitle: ServiceTitle[]
  /** Kinds of products; the first stands for all. */
  productsTitle: string[]
  /** Null before the first rating. */
  comCastVO: SubScores | null
  score: number | null
  /** Cars in the shop now, and finished so far. */
  enterSize: number
  completeSize: number
  /** Plates of the cars finished last, and of those in the shop. */
  fulfilCar: string
  notFinishedCar: string
  appointmentSize: number
  /** The user's own appointment here, if any: date-time texts. */
  fastTime: string | null
  fullTime: string | null
  quickWashSize: number
  parList: Partner[]
  couponsList: CouponDef[]
}

/** Refused with a message that holds "注销" or "下线" once the shop has left the platform. */
export const infoDistance = get(
  '/store/user/info-distance',
  query<{ storeId: string; lat1: number | string; lon1: number | string }>(),
  aes<StoreInfo>(),
)
/** Partner brands; only the first page is ever asked for. */
export const listStoreState = get(
  '/areaqv/store-partner/listStoreState',
  query<{ pageSize: 1; state: 1; storeId: string }>(),
  listOf(plain<Partner>(), 'records'),
)

/** Notes a visit for the user's footprints; takes the shop's id. */
export const saveVisit = post('/user-bus-visits/save', rsa<string>(), plain<null>())
/** Collects the shop, or no longer; takes its id. */
export const switchCollection = post('/user-collection/save', rsa<string>(), plain<null>())
/** A shop that the user has collected, with how many others have. */
export interface CollectedShop extends StoreListItem {
  collection: number
  parList: Partner[]
}
export const listCollectedShops = get(
  '/user-collection/listUser',
  query<{ pageSize: number; lat1: number | string; lon1: number | string }>(),
  listOf(plain<CollectedShop>(), 'list'),
)

/** The shops that the user has looked at on a day, as the back end orders them; a day may come in several pieces. */
export interface FootprintDay {
  /** Date and time, of which the date counts. */
  time: string
  storeVO: { store: StoreRecord; distance: number; score: number | null; visitorSize?: number }[]
}
export const listVisits = get(
  '/user-bus-visits/listUser',
  query<{ pageSize: number; lat1: number | string; lon1: number | string }>(),
  listOf(plain<FootprintDay>(), 'list'),
)
/** Notes that the user sets out for the shop. */
export const saveNavigation = post('/user-navigation/save', plain<{ storeId: string; userId: string }>(), plain<null>())

/** Opening and closing time as "08:30". Shops that don't say keep from seven to seven. */
export const hoursOf = ({ startTime, endTime }: Pick<StoreRecord, 'startTime' | 'endTime'>) =>
  startTime && endTime ? [startTime.slice(11, -3), endTime.slice(11, -3)] : ['07:00', '19:00']
/** All three as "08:30"; hours may pass midnight. In its opening minute a shop still counts as closed. */
export const isOpenAt = (now: string, start: string, end: string) =>
  start < end ? start < now && now <= end : start < now || now <= end

/** The mean of the sub-scores. It is summed in hundredths, since sums of decimals come out a little too low. */
export const meanScore = ({ service, ambient, wor, artistic }: SubScores) =>
  [service, ambient, wor, artistic].reduce<number>((sum, score) => sum + Math.round(Number(score) * 100), 0) / 400
