/** Payments, whatever is bought. */
import { aes, get, query } from '@/wire/endpoint'

export type PayType = '支付宝' | '微信'

/** What a create call answers, as JSON text. */
export interface PayTicket {
  /** Order number; what follows its first "_" is not part of it. */
  sequence: string
  orderType: number | string
  payment: {
    /** Alipay's page. */
    payurl?: string
    /** WeChat's mini-program. */
    appid?: string
    path?: string
    pre_order_id?: string
  }
}
/** A create call answers this in place of a ticket when there is nothing to pay: that is a success. */
export const freePayment = '0元支付'
/** In place of an order that would cost another amount than the button shows. */
export const priceChanged = { ok: false as const, code: '', message: '支付金额已更新，请确认后支付', data: null }
/** Undefined when the text is no ticket. */
export function readTicket(text: string): PayTicket | undefined {
  try {
    const ticket = JSON.parse(text) as PayTicket
    return { ...ticket, sequence: String(ticket.sequence).split('_')[0]! }
  } catch {
    return undefined
  }
}

/** Above 0 once the order is paid. */
export const userPayState = get(
  '/bill/tbill/userPayState',
  query<{ orderId: string; orderType: number | string }>(),
  aes<number>(),
)

/** One point for every ten yuan. */
export const pointsFor = (amount: number) => Math.floor(amount / 10)
