/** Washes at a fixed price, paid at once. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'
import type { PayType } from '@/subjects/payment/api'

export interface QuickWashOrder {
  orderWashId: string
  storeId: string
  storeName: string
  storeImg: string
  payable: number
  paid: number
  /** Above 0 once it is paid. */
  payType: number
  enterTime: string
  /** Null until the wash is done. */
  leaveTime: string | null
}

/** Creates an order; it can be paid for then. */
export const insertQuickWash = post(
  '/order/order-quick-wash/insertQuickWash',
  rsa<{ storeId: string }>(),
  aes<QuickWashOrder>(),
)
/** Answers the pay ticket. */
export const divideQuickWash = post(
  '/paid/divideQuickWash',
  rsa<{ appname: string; orderId: string; type: PayType }>(),
  rsa<string>(),
)
/** A page of the user's orders, or the one with the given number. */
export const userSelectQuickWash = get(
  '/order/order-quick-wash/userSelectQuickWash',
  query<{ pageSize?: number; orderId?: string }>(),
  listOf(aes<QuickWashOrder>(), 'list'),
)
/** By the bare id. */
export const deleteOrder = post('/order/order-quick-wash/deleteOrder', rsa<string>(), plain<null>())
