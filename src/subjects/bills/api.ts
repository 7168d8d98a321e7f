/** Bills: what the user has paid in the app, whatever was bought. */
import { aes, get, post, query, tail } from '@/wire/endpoint'

export interface Bill {
  /** The order that was paid. */
  orderId: string
  orderType: BillOrderType
  paid: number | string
  /** 1 Alipay, 2 WeChat. */
  payType: number
  /** -2: refunded. */
  state: number
  leaveTime: string
  paymentTime: string
  storeName: string
}
export type BillOrderType = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9
export const isRefunded = ({ state }: Bill) => Number(state) === -2

/** A page of a month's bills, and what was spent in that month. */
export const userDateList = get(
  '/bill/tbill/userDateList',
  query<{ month: number; year: number | string; pageSize: number }>(),
  aes<{ list: Bill[] | null; sum: number | string }>(),
)

// ---- The order behind a bill, for the kinds that no other page asks for one by one

/** What a bill reads of its order's record. Each kind has its own fields for the time and the number. */
export type PaidRecord = Partial<
  Record<
    | 'storeName'
    | 'storeId'
    | 'buyId'
    | 'project'
    | 'time'
    | 'buyTime'
    | 'leaveTime'
    | 'paymentTime'
    | 'billNo'
    | 'payId'
    | 'tradeNo',
    string | null
  >
>
type One = { list: PaidRecord[] | null }
export const purchaseInfo = get('/service/service-user-buy/info', query<{ buyId: string }>(), aes<PaidRecord>())
/** By the bare id. */
export const vipCardInfo = post('/vip-card-user-buy/info', aes<string>(), aes<One>())
export const marketExchangeInfo = get('/market/user-market-exchange/info', query<{ id: string }>(), aes<One>())
export const productExchangeInfo = get('/product/product-buy-exchange/info/', tail(), aes<One>())
export const equityInfo = get('/equity/equity-user/info', query<{ id: string }>(), aes<PaidRecord>())
