/**
 * The payment apps and the platform's till. Whoever sells makes a ticket here and learns when it is paid:
 *
 *   answer(buyVipCard, ({ user, fields: { payType } }) =>
 *     sell(user, {
 *       orders: [{ id: newId(), storeName: card.storeName, amount: card.discountPrice }],
 *       orderType: 4, subject: card.vipName, payType, paid: () => …,
 *     }))
 *
 * One payment may settle several orders. `refund(user, orderId)` gives the money back. `payments` is what bills, points
 * and the wallet's income are made of, so the demo world's past purchases belong there, too: `paidBefore`.
 */
import type { FastifyInstance } from 'fastify'
import { add } from '@/kit/amounts'
import { freePayment, userPayState, type PayTicket, type PayType } from '@/subjects/payment/api'
import { spaced } from '@/wire/times'
import { desk } from './desk'
import { newId, type Member } from './members'
import { answer, refuse } from './wire'
import { moment } from './world/times'

/** What a bill says of an order. */
interface PaidOrder {
  id: string
  storeName: string
  amount: number
}
interface Sale {
  orders: PaidOrder[]
  /** The kind of order, as bills count them. */
  orderType: number
  subject: string
  payType: PayType
  /** Spent as soon as the buyer has paid: no other payment can count on them then. */
  coupons?: { used?: string }[]
  /** What the payment sets going. */
  paid: () => void
}
export interface Refund {
  orderId: string
  amount: number
  time: string
  /** For goods that were given back. */
  returned: boolean
}
export interface Payment extends Omit<Sale, 'paid'> {
  id: string
  owner: Member
  amount: number
  /** Paid at the app; confirmed once the money has reached the till. */
  state: 'open' | 'paid' | 'confirmed'
  /** When the money arrived. */
  time?: string
  /** What has been given back of it, the latest last. */
  refunds: Refund[]
  /** The order number that the app asks for: a payment of several orders has one of its own. */
  sequence: string
  settle: () => void
}
/** The oldest first; the open ones among them. */
export const payments: Payment[] = []
let late = false

const holds = ({ orders }: Pick<Payment, 'orders'>, orderId: string) => orders.some(({ id }) => id === orderId)
const isPaid = ({ orders, orderType }: Pick<Payment, 'orders' | 'orderType'>) =>
  payments.some(p => p.state !== 'open' && p.orderType === orderType && orders.some(({ id }) => holds(p, id)))
const sum = (rows: { amount: number }[]) => rows.reduce((all, { amount }) => add(all, amount), 0)
function open(owner: Member, { paid, ...sale }: Sale) {
  if (isPaid(sale)) refuse('订单已支付，请勿重复付款')
  const { orders } = sale
  const payment: Payment = {
    ...sale,
    id: `P${Date.now().toString(36)}${payments.length}`,
    owner,
    amount: sum(orders),
    state: 'open',
    refunds: [],
    sequence: orders.length === 1 ? orders[0]!.id : newId(),
    settle: paid,
  }
  payments.push(payment)
  return payment
}

/** A pay ticket as JSON text; "0元支付" where there is nothing to pay, which settles the order. */
export function sell(owner: Member, sale: Sale): string {
  const payment = open(owner, sale)
  const { id, sequence, orderType } = payment
  if (payment.amount <= 0) {
    take(payment)
    confirm(payment)
    return freePayment
  }
  const ticket: PayTicket = {
    sequence: `${sequence}_${id}`,
    orderType,
    payment: sale.payType === '微信' ? { appid: 'wxpay', path: '/pay', pre_order_id: id } : { payurl: `/pay?p=${id}` },
  }
  return JSON.stringify(ticket)
}
/** An order for the phone's own payment call: a text for Alipay, JSON text for WeChat. */
export function sellNatively(owner: Member, sale: Sale): string {
  const { id } = open(owner, sale)
  if (sale.payType !== '微信') return `method=pay&p=${id}`
  const order = { appid: 'wxpay', noncestr: id, packages: 'Sign=WXPay', partnerid: '1', prepayid: id }
  return JSON.stringify({ ...order, timestamp: String(Math.floor(Date.now() / 1000)), sign: id })
}
/** A payment of the demo world's past. */
export const paidBefore = (owner: Member, time: string, sale: Omit<Sale, 'paid'>) =>
  confirm(open(owner, { ...sale, paid: () => {} }), spaced(time))

/** An order is given up: nobody can pay for it any more, unless its money is already on the way. */
export function closePayments(orderId: string) {
  const open = payments.filter(p => p.state !== 'confirmed' && holds(p, orderId))
  if (open.some(({ state }) => state === 'paid')) refuse('订单已付款，正在确认到账')
  for (const payment of open) payments.splice(payments.indexOf(payment), 1)
}

/** What has been given back of an order. */
export const refundsOf = ({ refunds }: Payment, orderId: string) => refunds.filter(r => r.orderId === orderId)
/** Gives back what an order cost, or a part of it; the amount given back. */
export function refund(
  owner: Member,
  orderId: string,
  amount = Infinity,
  { returned = false, time = moment() }: Partial<Refund> = {},
) {
  const payment = payments.find(p => p.owner === owner && p.state === 'confirmed' && holds(p, orderId))
  if (!payment) return 0
  const paid = payment.orders.find(({ id }) => id === orderId)!.amount
  const back = Math.min(amount, add(paid, -sum(refundsOf(payment, orderId))))
  if (back > 0) payment.refunds.push({ orderId, amount: back, time, returned })
  // Once all of it has been given back, the coupons are good again
  if (back > 0 && sum(payment.refunds) === payment.amount)
    for (const coupon of payment.coupons ?? []) coupon.used = undefined
  return back
}
/** The buyer has paid. */
function take(payment: Payment) {
  payment.state = 'paid'
  for (const coupon of payment.coupons ?? []) coupon.used = moment()
}
function confirm(payment: Payment, time = moment()) {
  if (payment.state === 'confirmed') return
  payment.state = 'confirmed'
  payment.time = time
  payment.settle()
}

answer(userPayState, ({ user, fields: { orderId, orderType } }) =>
  payments.some(
    p => p.owner === user && p.sequence === orderId && String(p.orderType) === orderType && p.state === 'confirmed',
  )
    ? 1
    : 0,
)

export function servePayments(app: FastifyInstance) {
  const find = (url: string) => payments.find(p => p.id === new URL(url, 'http://x').searchParams.get('p'))
  app.get('/pay', (request, reply) => {
    const payment = find(request.url)
    if (!payment) return reply.code(404).send({ message: '没有找到这笔付款' })
    return { subject: payment.subject, amount: payment.amount }
  })
  app.post('/pay', (request, reply) => {
    const payment = find(request.url)
    if (!payment) return reply.code(404).send({ message: '没有找到这笔付款' })
    if (isPaid(payment)) return reply.code(409).send({ message: '订单已支付，请勿重复付款' })
    if (payment.coupons?.some(({ used }) => used))
      return reply.code(409).send({ message: '订单中的优惠券已使用，请重新下单' })
    take(payment)
    if (!late) confirm(payment)
    return { subject: payment.subject, amount: payment.amount }
  })
}

desk('支付', () => [
  {
    id: 'mode',
    text: late ? '付款后稍后到账' : '付款后立即到账',
    steps: late ? { 改为立即到账: () => (late = false) } : { 改为稍后到账: () => (late = true) },
  },
  ...payments
    .filter(p => p.state === 'paid')
    .map(p => ({ id: p.id, text: `${p.subject} ￥${p.amount}，已付款，未到账`, steps: { 到账: () => confirm(p) } })),
])
