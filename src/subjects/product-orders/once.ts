/**
 * Who goes back from the payment of an order and confirms the same purchase again gets the same order: its money may
 * still be on the way.
 */
import { openTickets } from '@/subjects/payment/tickets'
import { toast } from '@/phone/feedback'
import { stored } from '@/phone/storage'
import { ask, call } from '@/wire/ask'
import { buyProduct, orderInfo, type ProductPurchase } from './api'

const latest = stored('productorder', { terms: '', id: '' })
export const purchaseOf = (orderId: string) => `product ${orderId}`

/** The order's id; undefined when there is none, which the user has been told. */
export async function orderOnce(order: ProductPurchase) {
  const terms = JSON.stringify(order)
  const { id, terms: before } = latest.get()
  if (terms === before && openTickets(purchaseOf(id)).some(({ given }) => given)) {
    const reply = await call(orderInfo, id)
    if (reply.ok && reply.data.buy.buyTime) latest.remove() // it opens as a purchase; another one may follow
    if (reply.ok) return id
    if (!reply.code) return void toast(reply.message)
  }
  const made = await ask(buyProduct, order)
  if (made) latest.set({ terms, id: made })
  return made
}
