/** The owners' rights package: a membership for some months, with privileges at shops, on the road and by phone. */
import type { PayType } from '@/subjects/payment/api'
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'
import { readTime } from '@/wire/times'

export interface EquityStatus {
  /** Set while the user holds the package. */
  equity: number | boolean
  endTime: string | null
  userName: string
  userImage: string | null
  /** Always in the same order, by which pages name them. */
  services: EquityService[]
}
export interface EquityService {
  id: string
  serviceTitle: string
  /** Below 0 uses are not counted. */
  serviceQuantity: number
  /** Uses left this month, and so far. */
  monthQuantity: number
  usedQuantity: number
  /** Comma-joined. */
  rule: string | null
  /** Icons: chosen, and not. */
  url: string
  nurl: string
}
export const equityUser = get('/equity/equity-user/list', plain<EquityStatus>())

/** Whole days until the package ends. */
export const daysLeft = (endTime: string | null, now = Date.now()) =>
  Math.max(Math.floor((readTime(endTime ?? '') - now) / 86_400_000) || 0, 0)

// ---- Privileges

/** The avatar's pendant is the app's own privilege, after those that the back end lists. */
export const pendantTitle = '专属头像挂件'
export const privilegeName = (title: string) => (title === pendantTitle ? title : `免费${title}`)
/** What a privilege's page tells of it follows from its kind. */
export function kindOf(title: string) {
  if (title.includes('挂件')) return 'pendant'
  if (title.includes('道路救援')) return 'rescue'
  if (title.includes('法律')) return 'legal'
  return title.includes('接驳') ? 'shuttle' : 'service'
}
export const isCounted = ({ serviceQuantity, monthQuantity }: EquityService) =>
  serviceQuantity >= 0 && monthQuantity >= 0

export interface EquityUseRecord {
  time: string
  storeName: string
}
export const useRecords = get(
  '/equity/equity-user-use/selectServiceAll',
  query<{ pageSize: number; useServiceId: string }>(),
  listOf(plain<EquityUseRecord>()),
)

/** The right that a hosted page has added to the package: its picture, and its own web page. */
interface ReceivedEquity {
  id: string
  link: { equityUrl: string; equityBanner: string }
}
export const receivedRights = get(
  '/equity/equity-receive/listUser',
  query<{ pageSize: number; state: 0 }>(),
  listOf(plain<ReceivedEquity>(), 'records'),
)

// ---- Buying

export interface EquityPrice {
  cost: number
  /** Months. */
  time: number
  /** 0 one month, 1 three, 2 six, 3 twelve. */
  equityType: number
}
/** From the shortest term to the longest. */
export const equityPrices = get('/equity/equity-service/getPrice', listOf(aes<EquityPrice>()))
/** Creates the order and answers its pay ticket. */
export const buyEquity = post(
  '/buy/buyEquity',
  plain<{ equityType: number; equityGrade: 1; payType: PayType; appName: string }>(),
  plain<string>(),
)

export interface EquityPurchase {
  id: string
  equityType: number
  paid: number
  buyTime: string
  tradeNo: string
}
export const termNames = ['一个月', '三个月', '六个月', '十二个月']
export const equityPurchases = get(
  '/equity/equity-user-buy/list',
  query<{ pageSize: number }>(),
  listOf(aes<EquityPurchase>(), 'records'),
)

// ---- Shops around a place

interface Place {
  city: string
  lat1: number | string
  lon1: number | string
}
export interface TopStore {
  id: string
  name: string
  /** One picture. */
  plaque: string
  storeNameLabel: string
  score: number | string | null
  location: string
  distance: number | null
  /** Comma-joined. */
  freeServe: string | null
  serve: string | null
  visitorSize: number | null
  appointmentSize: number | null
}
export const topStores = get('/insiders/store-ten-best-apply/list', query<Place>(), listOf(aes<TopStore>()))

/** A shop that takes the package, or comes to the rescue. */
export interface EquityStore {
  id: string
  name: string
  /** Comma-joined pictures. */
  plaque: string
  score: number | null
  distance: number
  collection: number
  location: string
  latitude: number
  longitude: number
}
const storesNear = <const P extends string>(path: P) =>
  get(path, query<Place & { pageSize: number }>(), listOf(aes<EquityStore>()))
export const supportingStores = storesNear('/equity/equity-service/getStore')
export const rescueStores = storesNear('/store/user/rescue-all')

// ---- Legal advice

export interface LegalConsultant {
  id: string
  name: string
  image: string
  beGoodAt: string
  /** Years. */
  workingTime: number
  phone: string
  introduce: string
}
export const legalConsultants = get(
  '/consulting/consulting-legal/list',
  query<{ city: string; pageSize: 1 }>(),
  listOf(aes<LegalConsultant>(), 'records'),
)
/** Notes that the user calls a lawyer, by the lawyer's id. */
export const saveConsultation = post('/consulting/consulting-legal-record/save', rsa<string>(), plain<null>())

export interface LegalConsultRecord {
  date: string
  inputerName: string
}
export const consultations = get(
  '/consulting/consulting-legal-record/list',
  query<{ pageSize: number }>(),
  listOf(plain<LegalConsultRecord>(), 'records'),
)
