/** How orders and their lines stand in the lists, and what can be done with them there. */
import type { ProductBuy, ProductOrderLine, ProductOrderRow } from './api'

/** To use or collect, all that were paid, completed, and awaiting a review. */
export type OrderList = 'use' | 'all' | 'complete' | 'review'

export const hasCode = ({ pickUpCode }: Pick<ProductBuy, 'pickUpCode'>) => !!pickUpCode && pickUpCode !== '0'

type Row = Pick<ProductOrderRow, 'allSurplusSize' | 'priceDifferenceAll'> & {
  buy: Pick<ProductBuy, 'state' | 'pickUpCode' | 'returnGoods'>
}
/** The order's way to its goods: a difference to pay first, a code to ask for, or one to give up. */
export function pickupOf(list: OrderList, { buy, allSurplusSize, priceDifferenceAll }: Row) {
  if (Number(priceDifferenceAll) > 0 && list !== 'review') return 'difference'
  if (list === 'complete' || list === 'review') return undefined
  if (list === 'use') return hasCode(buy) ? 'cancel' : buy.returnGoods === 0 ? 'take' : undefined
  if (buy.returnGoods !== 0 || buy.state === 2) return undefined
  return hasCode(buy) ? 'cancel' : allSurplusSize > 0 ? 'take' : undefined
}

type Line = Pick<ProductOrderLine, 'buyReturn' | 'returnTag' | 'state' | 'productSize' | 'surplusSize'>
/** What a line says of itself; "退货" where it can be given back. */
export function lineState(list: OrderList, { state }: Pick<ProductBuy, 'state'>, line: Line) {
  if (line.buyReturn === 0) return '退货中'
  if (line.buyReturn === 1) return '已退货'
  const returnable = String(line.returnTag) !== '0' && '退货'
  const completed = state === 2 && '已完成'
  if (list === 'complete') return completed || ''
  if (list === 'review') return (line.state < 1 && returnable) || ''
  const used = line.productSize - line.surplusSize
  if (list === 'use') return used > 0 ? `已使用:x${used}` : (line.buyReturn === -1 && returnable) || ''
  if (used > 0) return completed || (state > -1 && `已使用:x${used}`) || ''
  return returnable || completed || ''
}
