/** A shop's driver fetches the user's car, or brings it back after the work: two kinds of orders, one record. */
import { aes, get, listOf, plain, post, query, rsa, tail } from '@/wire/endpoint'
import type { Route } from '@/routes'
import type { PayType } from '@/subjects/payment/api'

export interface DriveOrder {
  id: string
  /** The two kinds count differently: see their steps. */
  state: number
  storeId: string
  storeName: string
  storeAdds: string
  userName: string
  carPlate: string
  carModel: string
  carLogo: string
  /** Where the car changes hands. */
  address: string
  latitude: number
  longitude: number
  /** An estimate until the car has arrived. */
  payable: number
  /** Why the shop refuses. */
  reason?: string
  /** The driver, once there is one. */
  staffName?: string
  staffPhone?: string
  staffImage?: string
  /** The user tells it to the driver at the hand-over. */
  receivingCode?: string
  createTime: string
  /** A driver was named. */
  operationTime?: string
  /** The driver has taken the car over, and arrived with it. */
  getIntoTime?: string
  endTime?: string
  /** Picture of the way taken. */
  move?: string
  /** JSON text; its `image` lists the pictures of the car check. */
  checks?: string
}
interface DriveRequest {
  address: string
  carDescribe: string
  carId: string
  /** The estimate's `cost`. */
  deposit: number
  /** Metres to the shop. */
  distance: number
  latitude: number
  longitude: number
  /** Local time to the second. */
  makeTime: string
  storeId: string
  /** The work order after which the car is brought back. */
  orderId?: string
}
/** For a place out of range only the distance comes, which is then the shop's range. */
export interface DriveEstimate {
  cost?: number
  /** Kilometres. */
  distance?: number
}
/** Orders in each tab of the lists. */
export type DriveCounts = Record<(typeof driveTabs)[number][1], number>

/** Their titles and their counters. */
export const driveTabs = [
  ['待接受', 'toBeSize'],
  ['进行中', 'conductSize'],
  ['待支付', 'paymentSize'],
  ['已拒绝', 'refuseSize'],
  ['已完成', 'completeSize'],
] as const
type DriveTab = (typeof driveTabs)[number][0]

/* @__NO_SIDE_EFFECTS__ */
const driveCalls = (family: 'store-pickup' | 'store-out-car') => ({
  /** Answers the new order's id. */
  save: post(`/drive/${family}/save`, plain<DriveRequest>(), plain<string>()),
  /** Refused for a place out of range. */
  getDeposit: post(
    `/drive/${family}/getDeposit`,
    plain<{ latitude: number; longitude: number; storeId: string }>(),
    plain<DriveEstimate>(),
  ),
  info: post(`/drive/${family}/info`, plain<{ id: string; identity: 0; pageSize: 1 }>(), plain<DriveOrder>()),
  cancel: post(
    `/drive/${family}/cancel`,
    plain<{ identity: 0; id: string; reason: string; state?: [-1] }>(),
    plain<null>(),
  ),
  list: post(
    `/drive/${family}/list`,
    plain<{ identity: 0; pageSize: number; state: number[] }>(),
    listOf(plain<DriveOrder>()),
  ),
  listSizeWot: post(`/drive/${family}/listSizeWot`, query<{ identity: 0 }>(), plain<DriveCounts>()),
})

/** Makes a pay ticket. The type tells the kind: 0 fetched, 1 brought back. */
export const aliSignaturePickup = post(
  '/paid/aliSignaturePickup',
  plain<{ appname: string; type: PayType; orderId: string; orderType: 0 | 1 }>(),
  rsa<string>(),
)

/** What a paid order says of itself among the user's bills; both kinds are asked by their order's id. */
interface DriveBill {
  billNo: string
  buyId: string
  storeId: string
  storeName: string
  paymentTime: string
}
export const driveBill = get('/drive/store-pick-bill/info/', tail(), aes<DriveBill>())

/** Milliseconds that the shop has to name a driver; then the order is cancelled. */
export const acceptWithin = 1_180_000

// ---- What differs between a car that is fetched and one that is brought back

/** The way of an order: each state's place in the lists, what its row says there, and the page's title. */
interface Step {
  tab: DriveTab
  says?: string
  title?: string
}
export interface DriveKind {
  /** As texts name it. */
  word: '接车' | '送车'
  calls: ReturnType<typeof driveCalls>
  orderType: 0 | 1
  /** The push that tells of a driver. */
  accepted: '111' | '119'
  pages: Record<'waiting' | 'underWay' | 'later', Route>
  steps: Record<number, Step>
  /** Why a user cancels. */
  reasons: string[]
  /** Whether the order can be paid now. */
  toPay: (order: Pick<DriveOrder, 'state' | 'payable'>) => boolean
}

const reasons = ['临时有事情了', '不想用该服务了', '其它原因不能继续']

export const pickUp: DriveKind = {
  word: '接车',
  calls: driveCalls('store-pickup'),
  orderType: 0,
  accepted: '111',
  pages: {
    waiting: '/pages/Access/agreeaccessdetail',
    underWay: '/pages/Access/inaccessdetail',
    later: '/pages/Access/afteraccessdetail',
  },
  steps: {
    0: { tab: '待接受' },
    1: { tab: '进行中', says: '门店已指派技师接单', title: '接车待接受订单' },
    2: {
      tab: '进行中',
      says: '接车人员已出发，请确保您车内的贵重物品已保管妥当车辆保险在有效期内，未接到车辆前，请不要提前告知接车码',
      title: '接车进行中订单',
    },
    3: { tab: '进行中', says: '技师已上传检查信息' },
    4: { tab: '进行中' },
    5: { tab: '待支付', title: '接车待支付订单' },
    6: { tab: '已完成', title: '接车已完成订单' },
    [-1]: { tab: '已拒绝', title: '接车已拒绝订单' },
  },
  reasons,
  toPay: ({ state }) => state === 5,
}

export const giveCar: DriveKind = {
  word: '送车',
  calls: driveCalls('store-out-car'),
  orderType: 1,
  accepted: '119',
  pages: {
    waiting: '/pages/Tccess/agreetccessdetail',
    underWay: '/pages/Tccess/intccessdetail',
    later: '/pages/Tccess/aftertccessdetail',
  },
  steps: {
    0: { tab: '待接受' },
    1: { tab: '进行中', says: '门店已指派技师接单', title: '送车待接受订单' },
    2: {
      tab: '进行中',
      says: '技师已出发，在车辆未送到您面前时请不要提前告知送车码',
      title: '送车进行中订单',
    },
    3: { tab: '进行中' },
    4: { tab: '待支付', title: '送车待支付订单' },
    5: { tab: '已完成', title: '送车已完成订单' },
    [-1]: { tab: '已拒绝', title: '送车已拒绝订单' },
  },
  reasons: [...reasons, '已自行取走车辆'],
  toPay: ({ state, payable }) => payable > 0 && state > 0 && state < 5,
}

/** The codes of a tab, as its list asks for them. */
export const statesIn = ({ steps }: DriveKind, tab: DriveTab) =>
  Object.keys(steps)
    .map(Number)
    .filter(state => steps[state]!.tab === tab)
/** The page of an order: it waits for a driver, the driver is named or on the way, and all later states. */
export function pageOf({ pages }: DriveKind, state: number) {
  if (state === 0) return pages.waiting
  return state === 1 || state === 2 ? pages.underWay : pages.later
}
