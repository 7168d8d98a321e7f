/** Work orders: what a shop does to the user's car, from the check to the payment. */
import { readTime } from '@/wire/times'
import { aes, get, plain, post, query, rsa } from '@/wire/endpoint'

export interface WorkOrder {
  orderId: string
  /**
   * 0 car being checked, 1 check to confirm, 2 materials being added, 3 leaving stock, 4 fees being added,
   * 5 work to confirm, 6 in work, 7 to pay; absent when finished.
   */
  state?: number
  storeId: string
  storeName: string
  storePhone: string
  storeImage: string
  carLogo: string
  carPlate: string
  carModel: string
  carOwner: string
  /** Absent until it is added. Empty text or null reads as the car check. */
  project?: string | null
  enterTime: string
  predictTime: string
  fulfilTime?: string
  leaveTime?: string
  payable: number
  cPayable: number
  paid: number
  /** The technician; the id may be the text "null". */
  workerId?: string
  workerName?: string
  workerPhone?: string
  workerImage?: string
  /** Who checked the car. */
  carcheckId?: string
  carcheckName?: string
  /** People at work on the car. */
  operationId?: number
  /** Items that the shop has added since. */
  confirm?: number
  /** 1: the shop can drive the car back to its owner. */
  pickOut?: number
}

/** Cars in the hands of shops; `waitForTotal` counts those that are finished and wait to be collected. */
export const userOrderList = get(
  '/userOrderList',
  query<{ pageSize: number }>(),
  aes<{ list: WorkOrder[]; total: number; waitForTotal: number; shuttleBusTotal: number }>(),
)
/** Finished cars that wait to be collected. */
export const userAllSubstituteList = get(
  '/userAllSubstituteList',
  query<{ pageSize: number }>(),
  aes<{ list: WorkOrder[] }>(),
)
/** The owner has collected the car. */
export const updatePending = post('/updatePending', rsa<string>(), plain<null>())
/** Takes the order out of the user's lists. */
export const deleteOrderUser = post('/deleteOrderUser', rsa<string>(), plain<null>())

/** Each notes that the user has looked at a list: cars in service, cars to collect, progress notices. */
export const serviceOptime = get('/areaqv/useroptime/service-optime', plain<null>())
export const takeOptime = get('/areaqv/useroptime/take-optime', plain<null>())
export const newsOptime = get('/areaqv/useroptime/news-optime', plain<null>())

/** What the trackers say of each state: the bar's text, the line under it and the badge. */
export const serviceStates = [
  ['车辆车检中', '车辆已进店', '车辆车检中'],
  ['确认车检', '进度已完成1/7', '车检确认'],
  ['材料添加中', '进度已完成2/7', '材料添加中'],
  ['材料出库中', '进度已完成3/7', '材料出库中'],
  ['费用添加中', '进度已完成4/7', '费用添加中'],
  ['施工确认', '进度已完成5/7', '施工确认'],
  ['车辆施工中', '进度已完成6/7', '车辆施工中'],
  ['待支付', '已完成(等待支付)', '待支付'],
] as const
/** States at which the shop waits for the owner. */
export const waitsForOwner = (state: number | undefined) => state === 1 || state === 5 || state === 7

/** How long the shop still needs, by its own estimate. */
export function timeLeft(predictTime: string | null | undefined, now = Date.now()) {
  if (!predictTime) return '等待预估'
  const seconds = Math.floor(readTime(predictTime) / 1000) - Math.floor(now / 1000)
  if (!(seconds > 0)) return '已超时'
  const [days, hours, minutes] = [86_400, 3600, 60].map(unit => Math.floor(seconds / unit))
  return `剩余 ${days}天${hours! % 24}时${minutes! % 60}分${seconds % 60}秒`
}
