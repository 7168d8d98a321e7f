/** Work orders: what a shop does to the user's car, from the check to the payment. */
import { accMul, add } from '@/kit/amounts'
import type { CheckoutCoupon, CouponRef } from '@/subjects/coupons/api'
import type { PayType } from '@/subjects/payment/api'
import { readTime } from '@/wire/times'
import { aes, fields, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

// ---- Records

/** Something that is wrong with the car. */
export interface WorkCheckProblem {
  /** Where, and what was found there; the latter may be empty. */
  choice: string
  notes: string
  describe: string
  /** Picture addresses. */
  list: string[]
}
export interface WorkCheckReport {
  carBodyProblem?: WorkCheckProblem[]
  otherProblem?: WorkCheckProblem[]
  /** The owner wants the replaced parts. */
  takeItAway?: boolean
}
/** A material that is used, or a service. */
export interface WorkStepItem {
  /** A short label, "/" and the name. */
  material: string
  materialId: string
  materialSize: number
  materialPrice: number
  /** 1: the owner's own. */
  materialByo: number
  materialImage: string[]
  /** What left the stock: pictures, and words unless "出库完成". */
  outImage: string[]
  outMaterial: string
  /** When it was done; null until then. */
  carBuildTime: string | null
  carBuildText: string
  carBuildImage?: string[]
  serviceCost: number
  manHourCost: number
}
export interface WorkSteps {
  stepItem: WorkStepItem[]
  materialCost: number
  manHourCost: number
  serviceCost: number
  /** All of it, before discounts and without the car check. */
  payable: number
  /** Found during the work. */
  findProblem?: WorkCheckProblem[]
}
/** What was found and done, as JSON texts, and who had a hand in it. */
export interface WorkRecord {
  checks: string | null
  steps: string | null
  carcheckName?: string
  financeName?: string
  materialName?: string
}

export interface WorkOrder extends Partial<WorkRecord> {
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
  vinId?: string
  /** Kilometres, now and at the next maintenance. */
  mileage?: number
  nextMileage?: number
  /** Tenths of a tank. */
  oilAmount?: number
  /** Absent until it is added. Empty text or null reads as the car check. */
  project?: string | null
  /** Empty or "无" without any. */
  userRemarks?: string
  enterTime: string
  predictTime: string
  fulfilTime?: string
  leaveTime?: string
  /** For the work alone; the car check costs `cPayable`. */
  payable: number
  cPayable: number
  /** What is left to pay, then what was paid; 0 until known. */
  paid: number
  /** Before discounts. */
  originalPayable?: number
  storeDiscount?: number
  plaDiscount?: number
  /** 4: at the shop. */
  payType?: number
  /** Items that the shop has added and the owner hasn't answered yet; "0" or empty for none. */
  subOrderId?: string
  /** The technician; the id may be the text "null". */
  workerId?: string
  workerName?: string
  workerPhone?: string
  workerImage?: string
  /** Who checked the car. */
  carcheckId?: string
  /** People at work on the car. */
  operationId?: number
  /** Items that the shop has added since. */
  confirm?: number
  /** 1: the shop can drive the car back to its owner. */
  pickOut?: number
  itemInfo?: { id: string; type: string; name: string; image: string }[]
}
/** The order with all that belongs to it. The fee for the car check has a spelling of its own here. */
export type FullWorkOrder = Omit<WorkOrder, 'cPayable'> & WorkRecord & { cpayable: number }

/** What the shop adds to an order during the work. */
export interface WorkSubOrder {
  id: string
  /** 5: the owner is asked; above: agreed. */
  state: number
  /** Only its items count. */
  steps: string | null
  payable: number
  enterTime: string
}

// ---- Lists

type Rows<R> = { list: R[] | null }
/** Cars in the hands of shops; `waitForTotal` counts those that are finished and wait to be collected. */
export const userOrderList = get(
  '/userOrderList',
  query<{ pageSize: number }>(),
  aes<Rows<WorkOrder> & { total: number; waitForTotal: number; shuttleBusTotal: number }>(),
)
/** Finished cars that wait to be collected. */
export const userAllSubstituteList = get(
  '/userAllSubstituteList',
  query<{ pageSize: number }>(),
  aes<Rows<WorkOrder>>(),
)
/** The owner has collected the car. */
export const updatePending = post('/updatePending', rsa<string>(), plain<null>())
/** Takes the order out of the user's lists. */
export const deleteOrderUser = post('/deleteOrderUser', rsa<string>(), plain<null>())

/** Orders in any of the states named, joined by ",". */
export const userStateOrderList = post(
  '/userStateOrderList',
  rsa<{ pageSize: number; state: string }>(),
  listOf(aes<WorkOrder>(), 'list'),
)
/** Orders with added items that wait for the owner. */
export const addedToConfirm = post(
  '/order/order-pre-sub/confirmed',
  query<{ pageSize: number }>(),
  listOf(aes<WorkOrder>()),
)
/** Finished and not yet evaluated. */
export const userList = get('/userList', query<{ pageSize: number }>(), listOf(aes<WorkOrder>(), 'list'))
export const userFulfilList = get(
  '/userFulfilList',
  query<{ pageSize: number }>(),
  aes<Rows<WorkOrder> & { total: number }>(),
)
/** One order by its number, or the finished ones whose number or plate holds a text. */
export const orderId = post('/orderId', rsa<string | { orderId: string; pageSize: number }>(), aes<Rows<WorkOrder>>())

/** As the old search lists them. */
export interface FoundOrder extends Pick<WorkOrder, 'orderId' | 'storeName' | 'state' | 'project' | 'enterTime'> {
  /** Shown as the order's number. */
  id: string
  carPlateImg: string
  payable: number
  originalPayable: number
  /** What the order's button leads to. */
  define_status: string
}
export const findOrders = get('/order/orderId', query<{ orderId: string }>(), listOf(plain<FoundOrder>(), 'list'))

export interface PendingOrder {
  orderPre: WorkOrder
}
/** Orders on hold: the work is done, the payment can wait. `all` is what they cost together. */
export const pendingOrders = get(
  '/order/order-hang/listUser',
  query<{ pageSize: number }>(),
  aes<{ dtos: { records: PendingOrder[]; total: number; pages: number }; all: number }>(),
)
export const searchPending = post('/order/order-hang/userSearch', rsa<string>(), listOf(aes<PendingOrder>()))

// ---- One order

export const userOrderId = post('/userOrderId', rsa<string>(), plain<Rows<FullWorkOrder>>())
export const getOrderId = get(
  '/getOrderId',
  query<{ orderId: string }>(),
  aes<{ order: WorkOrder; detail: WorkRecord }>(),
)
export const subOrders = post('/order/order-pre-sub/listAll', rsa<string>(), listOf(aes<WorkSubOrder>()))
export const buildWor = post('/buildWor', rsa<string>(), listOf(aes<{ image: string; name: string; task: string }>()))

// ---- What the owner says to it

export const fixCarCheckOrder = post('/fixCarCheckOrder', rsa<string>(), plain<null>())
/** To the whole of the work. */
export const addItemAffirm = post('/addItemAffirm', rsa<string>(), plain<null>())
export type ConfirmedItem = Pick<WorkStepItem, 'material' | 'materialId' | 'materialByo' | 'materialSize'> & {
  typeId: ''
  /** Its place in the order's list. */
  index: number
}
/** To the items named. */
export const confirmItem = post('/confirmItem', aes<{ item: ConfirmedItem[]; orderId: string }>(), plain<null>())
/** `backText` is the JSON text of the reasons. */
export const backFinance = post('/backFinance', rsa<{ backText: string; orderId: string }>(), plain<null>())

interface OfSubOrder {
  orderId: string
  subId: string
}
export const affirmAdded = post('/order/order-pre-sub/addItemAffirm', aes<OfSubOrder>(), aes<null>())
export const refuseAdded = post('/order/order-pre-sub/refuseItemAffirm', rsa<OfSubOrder>(), aes<null>())
export const disputeAdded = post(
  '/order/order-pre-sub/backFinance',
  rsa<OfSubOrder & { backText: string }>(),
  aes<null>(),
)

// ---- Its payment

/** The user's coupons of the shop, and of the platform; those whose `receive` is true can be used on this order. */
export const payStoreCoupons = post('/userCoupon/payStoreUnused', rsa<string>(), listOf(aes<CheckoutCoupon>()))
export const payPlatformCoupons = post('/userCoupon/payPlatformUnused', rsa<string>(), listOf(aes<CheckoutCoupon>()))
/** Sets both kinds at once, the platform's in `conId`, and answers the new amount. */
export const setCoupons = post(
  '/useCoupons',
  plain<{ conId: [CouponRef]; orderId: string; storeConId: [CouponRef] }>(),
  plain<number>(),
)
export const aliSignature = post(
  '/paid/aliSignature',
  rsa<{ appname: string; type: PayType; orderId: string }>(),
  rsa<string>(),
)

// ---- Afterwards

/** Both make a document of each kind and answer its address first. */
const report = (path: string) => post(path, rsa<{ orderId: string[] }>(), aes<{ imageList: string[] }>())
export const reports = { maintenance: report('/orderExport'), check: report('/orderCheckExport') }

/** Each notes that the user has looked at a list: cars in service, cars to collect, progress notices. */
export const serviceOptime = get('/areaqv/useroptime/service-optime', plain<null>())
export const takeOptime = get('/areaqv/useroptime/take-optime', plain<null>())
export const newsOptime = get('/areaqv/useroptime/news-optime', plain<null>())

export interface WorkOrderNotice {
  sendTime: string
  title: string
  type: string
  typeLogo: string
  /** JSON text of a WorkOrderNoticeContent. */
  content: string
}
export interface WorkOrderNoticeContent {
  storeName: string
  orderId: string
  /** The oldest first. */
  news: { time: string; news: string }[]
}
const notices = listOf(rsa<WorkOrderNotice>(), 'records')
export const selectNews = post(
  '/notice/news-related/selectNews',
  fields<{ pageSize: number; unread: boolean }>(),
  notices,
)
export const selectNewsAll = post('/notice/news-related/selectNewsAll', fields<{ pageSize: number }>(), notices)

// ---- States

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

const listTexts = ['', '车检确认', '材料添加中', '材料出库中', '费用添加中', '施工确认', '施工中', '待付款']
/** What the lists of orders say. */
export const stateText = ({ state }: Pick<WorkOrder, 'state'>) => listTexts[state ?? -1] ?? '已完成'

export const hasAddedItems = ({ subOrderId }: Pick<WorkOrder, 'subOrderId'>) => !!subOrderId && subOrderId !== '0'

/** Where an order leads: to what the owner is asked, or to its detail; nowhere as long as there is nothing to see. */
type Way = { page: 'sheet' | 'detail'; query: Record<string, string | number | undefined> } | undefined
/** A tap on it. The detail knows a finished order by the text "undefined". */
export function wayOfTap({ orderId: order_id, state }: Pick<WorkOrder, 'orderId' | 'state'>): Way {
  if (state === 0 || state === 2) return undefined
  return { page: state === 1 || state === 5 ? 'sheet' : 'detail', query: { order_id, state: String(state) } }
}
/** A tap on one of its buttons; "x" only shows what is asked. */
export function wayOfButton(order: Pick<WorkOrder, 'orderId' | 'state' | 'subOrderId'>, mark?: 'x'): Way {
  const { orderId: order_id, state } = order
  if (state === 6 && !hasAddedItems(order)) return wayOfTap(order)
  if (state !== 1 && state !== 5 && state !== 6) return undefined
  return { page: 'sheet', query: { id: state, order_id, state: state === 1 ? mark : undefined } }
}

/** How long the shop still needs, by its own estimate. */
export function timeLeft(predictTime: string | null | undefined, now = Date.now()) {
  if (!predictTime) return '等待预估'
  const seconds = Math.floor(readTime(predictTime) / 1000) - Math.floor(now / 1000)
  if (!(seconds > 0)) return '已超时'
  const [days, hours, minutes] = [86_400, 3600, 60].map(unit => Math.floor(seconds / unit))
  return `剩余 ${days}天${hours! % 24}时${minutes! % 60}分${seconds % 60}秒`
}

// ---- Amounts

type Fees = Pick<WorkOrder, 'payable' | 'cPayable'>
/** What the order costs: the work and the car check. */
export const amountDue = ({ payable, cPayable }: Fees) => add(payable, cPayable)
/** What all the work would cost without any discount. */
export const workTotal = (steps: Pick<WorkSteps, 'payable'>, cPayable = 0) =>
  cPayable > 0 ? add(steps.payable, cPayable) : steps.payable
/** What is left to pay, or was paid. */
export const settledAmount = (order: Fees & Pick<WorkOrder, 'paid'>) => order.paid || amountDue(order)
/** 0 when nothing was saved, or when nobody can tell. */
export function saving(order: Fees & Pick<WorkOrder, 'paid'>, steps: Pick<WorkSteps, 'payable'>) {
  if (!(order.cPayable >= 0)) return 0
  return Math.max(add(workTotal(steps, order.cPayable), -settledAmount(order)), 0)
}
/** The owner's own materials cost nothing. */
export const materialTotal = (items: WorkStepItem[]) =>
  items.reduce(
    (sum, { materialByo, materialSize, materialPrice }) =>
      materialByo === 1 ? sum : add(sum, accMul(materialSize, materialPrice)),
    0,
  )
