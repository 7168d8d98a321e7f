/** The nine kinds of orders that bills are written for: what each is called, and what its record says. */
import {
  equityInfo,
  marketExchangeInfo,
  productExchangeInfo,
  purchaseInfo,
  vipCardInfo,
  type BillOrderType,
  type PaidRecord,
} from './api'
import { driveBill } from '@/subjects/drives/api'
import { orderInfo } from '@/subjects/product-orders/api'
import { userSelectQuickWash } from '@/subjects/quick-wash/api'
import { orderId } from '@/subjects/workorders/api'
import { seek } from '@/wire/ask'
import { spaced } from '@/wire/times'

interface Kind {
  /** In the list of bills. */
  text?: string
  /**
   * Gets the order's record, which may turn out null or undefined: check it before `paidFacts`,
   * which reads its fields unguarded.
   */
  read: (id: string) => Promise<PaidRecord | null | undefined>
  /** In the bill itself: when it was paid, for what, and under which number. */
  time?: keyof PaidRecord
  service?: string | ((record: PaidRecord) => string | null | undefined)
  number?: (record: PaidRecord, id: string) => string | null | undefined
}
/**
 * Unwraps an answer that holds its record in a list. A missing answer, a null list and an empty
 * one all come out as undefined.
 */
const first = async (reply: Promise<{ list: PaidRecord[] | null } | undefined>) => (await reply)?.list?.[0]
const billNo = (record: PaidRecord) => record.billNo

const kinds: Record<BillOrderType, Kind> = {
  1: {
    text: '一般保养订单',
    read: id => first(seek(orderId, id)),
    time: 'leaveTime',
    service: record => record.project,
    number: (_, id) => id,
  },
  2: {
    text: '快洗订单',
    read: async orderId => (await seek(userSelectQuickWash, { orderId }))?.[0],
    service: '购买快洗服务',
  },
  3: {
    text: '购买服务',
    read: buyId => seek(purchaseInfo, { buyId }),
    time: 'time',
    service: '购买店铺服务',
    number: billNo,
  },
  4: {
    text: '购买VIP卡',
    read: id => first(seek(vipCardInfo, id)),
    time: 'time',
    service: '购买VIP卡',
    // Joins both numbers without a separator, P1 and B1 to "P1B1". A missing one counts as empty,
    // so this is a text even when both are missing.
    number: ({ payId, billNo }) => `${payId ?? ''}${billNo ?? ''}`,
  },
  5: {
    // The record lies in the order's `buy`; without that there is none. Its fields are spread
    // after the shop's name and so win over it, and `buyId` comes last, from `buy.id`.
    read: async id => {
      const order = await seek(orderInfo, id)
      return order?.buy && { storeName: order.storeName, ...order.buy, buyId: order.buy.id }
    },
    time: 'buyTime',
    service: '购买产品',
    number: billNo,
  },
  6: { read: id => first(seek(marketExchangeInfo, { id })) },
  7: { read: id => seek(driveBill, id), time: 'paymentTime', service: '接送车服务', number: billNo },
  8: { read: id => first(seek(productExchangeInfo, id)) },
  9: {
    read: id => seek(equityInfo, { id }),
    time: 'buyTime',
    service: '购买权益部',
    number: record => record.tradeNo,
  },
}
/**
 * Text works too, since "4" becomes 4; a number outside 1 to 9 gives undefined.
 */
export const kindOf = (type: number | string): Kind | undefined => kinds[Number(type) as BillOrderType]

/** When an order was paid, for what, and under which number. */
export function paidFacts({ time, service, number }: Kind, record: PaidRecord, id: string) {
  // A kind that names no time field gets undefined; otherwise `spaced` turns 2025-03-03+09:00:00
  // into 2025-03-03 09:00:00.
  return {
    time: time && spaced(record[time]),
    service: typeof service === 'function' ? service(record) : service,
    number: number?.(record, id),
  }
}
