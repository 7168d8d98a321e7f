/** Services and packages that the user has bought at shops. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'
import type { PayType } from '@/subjects/payment/api'
import { readTime } from '@/wire/times'

/** A bought single service. */
interface PurchasedSingle {
  /** The service itself. */
  id: string
  /** The purchase; its order number. */
  buyId: string
  storeId: string
  storeName: string
  storeAdds: string
  latitude: number
  longitude: number
  projectName: string
  productName: string
  time: string
  refundState: RefundState
  /** 1 once it is used. */
  state: number
  price: number
  /** Paid. */
  discountPrice: number
  details: string
  instructions: string
  image: string
  size: number
  unit: string
  /** When and by whom it was last performed. */
  getTime: string | null
  inputer: string | null
}
/** A package's item. What concerns the whole purchase is read from the first one. */
export interface PurchasedItem extends Omit<
  PurchasedSingle,
  'id' | 'projectName' | 'refundState' | 'state' | 'details' | 'instructions'
> {
  /** 1: a gift. */
  give: number
  giveTime: string
  giveDay: number
}
interface PurchasedPackage {
  packagesId: string
  projectName: string
  refundState: RefundState
  details: string
  instructions: string
  setMeal: PurchasedItem[]
}
/** Holds one of the two. */
export interface PurchasedService {
  singleDTO?: PurchasedSingle | null
  setMeal?: PurchasedPackage | null
}

/** 0 asked for, 1 refunded, -1 refused; null as long as nobody has asked. */
export type RefundState = 0 | 1 | -1 | null
/** A wish to give a purchase back. */
export interface Refund {
  id: string
  /** The buyer's reason, and the shop's for refusing. */
  describes: string
  reason: string | null
}
export const refundTexts = { 0: '退款中', 1: '退款成功', [-1]: '退款失败' }

declare module '@/phone/events' {
  interface Events {
    /** A refund was asked for or taken back: a list that has returned to the screen meanwhile is out of date. */
    refundChanged: { buyId: string }
  }
}

/** Within three days of the purchase; a purchase without its time is never given back. */
export const isRefundable = (time: string | null | undefined, now = Date.now()) =>
  !!time && now - readTime(time) <= 3 * 86_400_000

/** What is given back: the purchase, and the service or package that it was for. */
interface Bought {
  buyId: string
  storeId: string
  serviceId: string
}
export const refundInfo = get('/service/service_user_buy_return/infoUser', query<Bought>(), aes<Refund | null>())
export const askRefund = post(
  '/service/service_user_buy_return/save',
  aes<Bought & { describes: string }>(),
  plain<null>(),
)
/** Takes the refund's id. */
export const withdrawRefund = post('/service/service_user_buy_return/delete', aes<string>(), plain<null>())

const list = <const P extends string>(path: P) =>
  get(path, query<{ pageSize: number }>(), listOf(aes<PurchasedService>(), 'list'))
/** Not yet used, and used. */
export const userList = list('/service/service-user-buy/userList')
export const userUsedList = list('/service/service-user-buy/userUsedList')

/** Creates the order of a single service (type 1) or a package (type 2) and answers its pay ticket. */
export const buyService = post(
  '/buy/service',
  rsa<{ appName: string; payType: PayType; serviceId: string; storeId: string; type: 1 | 2 }>(),
  plain<string>(),
)
