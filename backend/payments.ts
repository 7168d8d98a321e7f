/**
 * The payment apps and the platform's till. Whoever sells makes a ticket here and learns when it is paid:
 *
 *   answer(buyVipCard, ({ user, fields: { payType } }) =>
 *     sell(user, { orderId: newId(), orderType: 4, subject: card.title, amount: card.discountPrice, payType, paid: () => … }))
 *
 * `orderId` may be a list: one payment then settles several orders. `refund(user, orderId)` gives the money back.
 * `payments` is what bills and points are made of.
 */
import type { FastifyInstance } from 'fastify'
import { add } from '@/kit/amounts'
import { freePayment, userPayState, type PayTicket, type PayType } from '@/subjects/payment/api'
import { desk } from './desk'
import { newId, type Member } from './members'
import { answer, refuse } from './wire'
import { moment } from './world/times'

interface Sale {
  orderId: string | string[]
  /** The kind of order, as bills count them. */
  orderType: number
  subject: string
  amount: number
  payType: PayType
  /** What the payment sets going. */
  paid: () => void
}
export interface Payment {
  id: string
  owner: Member
  orderIds: string[]
  orderType: number
  subject: string
  amount: number
  payType: PayType
  /** Paid at the app; confirmed once the money has reached the till. */
  state: 'open' | 'paid' | 'confirmed'
  /** When the money arrived. */
  time?: string
  /** What has been given back of it. */
  refunded: number
  /** The order number that the app asks for: a payment of several orders has one of its own. */
  sequence: string
  settle: () => void
}
/** The oldest first; the open ones among them. */
export const payments: Payment[] = []
let late = false

const isPaid = ({ orderIds, orderType }: Pick<Payment, 'orderIds' | 'orderType'>) =>
  payments.some(p => p.state !== 'open' && p.orderType === orderType && p.orderIds.some(id => orderIds.includes(id)))
function open(owner: Member, { orderId, paid, ...sale }: Sale) {
  const orderIds = [orderId].flat()
  if (isPaid({ orderIds, orderType: sale.orderType })) refuse('订单已支付，请勿重复付款')
  const payment: Payment = {
    ...sale,
    id: `P${Date.now().toString(36)}${payments.length}`,
    owner,
    orderIds,
    state: 'open',
    refunded: 0,
    sequence: orderIds.length === 1 ? orderIds[0]! : newId(),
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
/** Gives back what an order cost, or a part of it; the amount given back. */
export function refund(owner: Member, orderId: string, amount?: number) {
  const payment = payments.find(p => p.owner === owner && p.state === 'confirmed' && p.orderIds.includes(orderId))
  if (!payment) return 0
  const back = Math.min(amount ?? Infinity, add(payment.amount, -payment.refunded))
  payment.refunded = add(payment.refunded, back)
  return back
}
function confirm(payment: Payment) {
  if (payment.state === 'confirmed') return
  payment.state = 'confirmed'
  payment.time = moment()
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
    payment.state = 'paid'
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
