/**
 * Who goes back from the payment of an order and confirms the same purchase again gets the same order: its money may
 * still be on the way.
 */
import { openTickets } from '@/subjects/payment/tickets'
import { confirm, during, toast } from '@/phone/feedback'
import { stored } from '@/phone/storage'
import { ask, call } from '@/wire/ask'
import { buyProduct, orderInfo, type ProductPurchase } from './api'

const latest = stored('productorder', { terms: '', id: '' })
export const purchaseOf = (orderId: string) => `product ${orderId}`

/** The order's id; undefined when there is none, as the user has been told or has chosen. */
export async function orderOnce(order: ProductPurchase) {
  const terms = JSON.stringify(order)
  const { id, terms: before } = latest.get()
  const given = openTickets(purchaseOf(id)).findLast(ticket => ticket.given)
  if (given && before && (JSON.parse(before) as ProductPurchase).productId === order.productId) {
    const reply = await waiting(call(orderInfo, id))
    const paid = reply.ok && !!reply.data.buy.buyTime
    if (paid) latest.remove() // it opens as a purchase; another one may follow
    if (paid || (reply.ok && terms === before)) return id
    if (!reply.code) return void toast(reply.message)
    // With another coupon or count it is another order, which could be paid as well
    const text = `如果${given.app}已经付款，到账可能稍有延迟，请勿重复付款。确定重新下单吗？`
    if (reply.ok && !(await confirm({ text }))) return undefined
  }
  const made = await waiting(ask(buyProduct, order))
  if (made) latest.set({ terms, id: made })
  return made
}
const waiting = <T>(work: Promise<T>) => during('订单生成中', work, true)
