/**
 * Who confirms the same purchase again gets the same order where its answer got lost, and where its payment was begun:
 * the money may still be on the way.
 */
import { seesEarlier } from '@/subjects/payment/pay'
import { openTickets } from '@/subjects/payment/tickets'
import { isGone, sendsOnce } from '@/kit/once'
import { rowsOf } from '@/kit/paged-list'
import { confirm, during } from '@/phone/feedback'
import { push, type usePage } from '@/phone/pages'
import { stored } from '@/phone/storage'
import { call, seek } from '@/wire/ask'
import { readTime } from '@/wire/times'
import { buyProduct, orderInfo, selectUserToBePaid, type ProductPurchase } from './api'

const latest = stored('productorder', { terms: '', id: '' })
export const purchaseOf = (orderId: string) => `product ${orderId}`

const once = sendsOnce()
/** The orders of this purchase that were made since. */
async function madeSince({ productId, productSize, storeCoupon, plaCouponId }: ProductPurchase, since: number) {
  const rows = rowsOf(await seek(selectUserToBePaid, { pageSize: 1 }))
  const found = rows?.filter(({ buy, products: [line, another] }) => {
    const isSame = !another && line?.productId === productId && line.productSize === productSize
    const isReduced = buy.storeDiscount > 0 === !!storeCoupon[0].id && buy.plaDiscount > 0 === !!plaCouponId[0].id
    return isSame && isReduced && readTime(buy.time) >= since
  })
  return found?.map(({ buy }) => buy.id)
}

/** The order's id; undefined when there is none, as the user has been told or has chosen. */
export async function orderOnce(order: ProductPurchase, { say, isOnTop }: ReturnType<typeof usePage>) {
  const terms = JSON.stringify(order)
  const { id, terms: before } = latest.get()
  const given = openTickets(purchaseOf(id)).findLast(ticket => ticket.given)
  if (given && before && (JSON.parse(before) as ProductPurchase).productId === order.productId) {
    const reply = await waiting(call(orderInfo, id))
    if (!isOnTop()) return undefined // nobody is left to choose
    if (reply.ok && reply.data.buy.buyTime) {
      latest.remove()
      if (await seesEarlier(given.price)) await push('/pages/order/product/takepro')
      return undefined
    }
    if (reply.ok && terms === before) return id
    if (!reply.code) return void say(reply.message)
    // With another coupon or count it is another order, which could be paid as well
    const text = `如果${given.app}已经付款，到账可能稍有延迟，请勿重复付款。确定重新下单吗？`
    if (reply.ok && !(await confirm({ text }))) return undefined
  }
  const made = await waiting(
    once(
      terms,
      () => call(buyProduct, order),
      since => madeSince(order, since),
    ),
  )
  if (!made.ok) return void say(made.message)
  latest.set({ terms, id: made.data })
  return made.data
}
const waiting = <T>(work: Promise<T>) => during('订单生成中', work, true)

/** Looks whether orders have left the unpaid ones: they do once they are cancelled or deleted. */
export const areNotUnpaid = (ids: string[]) =>
  isGone(
    async pageSize => rowsOf(await seek(selectUserToBePaid, { pageSize })),
    ({ buy }) => ids.includes(buy.id),
    null,
  )
