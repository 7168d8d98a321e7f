/** How orders and their lines stand in the lists, and what can be done with them there. */
import type { ProductBuy, ProductOrderLine, ProductOrderRow } from './api'

/** To use or collect, all that were paid, completed, and awaiting a review. */
export type OrderList = 'use' | 'all' | 'complete' | 'review'

export const hasCode = ({ pickUpCode }: Pick<ProductBuy, 'pickUpCode'>) => !!pickUpCode && pickUpCode !== '0'

type Row = Pick<ProductOrderRow, 'allSize' | 'allSurplusSize' | 'priceDifferenceAll'> & {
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
export function lineState(list: OrderList, { buy, allSize, allSurplusSize }: Row, line: Line) {
  const returnable = String(line.returnTag) !== '0' && '退货'
  const completed = buy.state === 2 && '已完成'
  if (list === 'complete') return (completed && line.buyReturn === 1 ? '已退货' : completed) || ''
  if (list === 'review' && line.state > 0) return ''
  if (line.buyReturn === 0) return '退货中'
  if (line.buyReturn === 1) return '已退货'
  if (list === 'review') return returnable || ''
  const used = allSize - allSurplusSize
  if (list === 'use') return used > 0 ? `已使用:x${used}` : (line.buyReturn === -1 && returnable) || ''
  if (used > 0 && buy.state !== 2 && buy.state > -1) return `已使用:x${used}`
  return (line.productSize <= line.surplusSize && returnable) || completed || ''
}
