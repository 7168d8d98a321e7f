/** The payment apps and the platform's till. Whoever sells makes a ticket here and learns when it is paid. */
import type { FastifyInstance } from 'fastify'
import { userPayState, type PayTicket, type PayType } from '@/subjects/payment/api'
import { desk } from './desk'
import type { Member } from './members'
import { answer, refuse } from './wire'

interface Payment {
  id: string
  orderId: string
  orderType: number
  owner: Member
  subject: string
  amount: number
  /** Paid at the app; confirmed once the money has reached the till. */
  state: 'open' | 'paid' | 'confirmed'
  settle: () => void
}
const payments: Payment[] = []
let late = false

interface Sale {
  orderId: string
  /** The kind of order, as bills count them. */
  orderType: number
  subject: string
  amount: number
  payType: PayType
  /** What the payment sets going. */
  paid: () => void
}
/** A pay ticket as JSON text. An order that is paid can't be paid again. */
export function ticketFor(owner: Member, { payType, paid, ...sale }: Sale): string {
  const same = payments.find(p => p.orderId === sale.orderId && p.orderType === sale.orderType && p.state !== 'open')
  if (same) refuse('订单已支付，请勿重复付款')
  const id = `P${Date.now().toString(36)}${payments.length}`
  payments.push({ id, owner, state: 'open', settle: paid, ...sale })
  const ticket: PayTicket = {
    sequence: `${sale.orderId}_${id}`,
    orderType: sale.orderType,
    payment: payType === '微信' ? { appid: 'wxpay', path: '/pay', pre_order_id: id } : { payurl: `/pay?p=${id}` },
  }
  return JSON.stringify(ticket)
}
function confirm(payment: Payment) {
  if (payment.state === 'confirmed') return
  payment.state = 'confirmed'
  payment.settle()
}

answer(userPayState, ({ user, fields: { orderId, orderType } }) =>
  payments.some(
    p => p.owner === user && p.orderId === orderId && String(p.orderType) === orderType && p.state === 'confirmed',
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
    const done = payments.some(
      p => p.orderId === payment.orderId && p.orderType === payment.orderType && p.state !== 'open',
    )
    if (done) return reply.code(409).send({ message: '订单已支付，请勿重复付款' })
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
