/**
 * Pay tickets that may still be paid. They outlive their page, so that nobody pays twice after a reload, or when the
 * money arrives late: who buys the same again gets the same ticket.
 */
import { stored } from '@/phone/storage'
import { login_id } from '@/wire/session'
import type { PayTicket, PayType } from './api'

export interface OpenTicket extends PayTicket {
  member: string
  /** Names what is bought; several names are joined by commas. */
  purchase: string
  app: PayType
  price: number
  time: number
  /** The payment app has had it. */
  given?: boolean
}
const kept = stored<OpenTicket[]>('paytickets', [])
const day = 86_400_000
const all = () => kept.get().filter(({ time }) => Date.now() - time < day)

/** One payment may settle several purchases, joined by commas; each of them may also be paid for alone. */
const isOf = (purchase: string) => (ticket: OpenTicket) =>
  ticket.member === login_id.get() && ticket.purchase.split(',').some(name => purchase.split(',').includes(name))
export const openTickets = (purchase: string) => all().filter(isOf(purchase))

export function keepTicket(ticket: Omit<OpenTicket, 'member' | 'time'>, time = Date.now()) {
  const mine: OpenTicket = { ...ticket, member: login_id.get(), time }
  kept.set([...all().filter(other => !isSame(other, mine)), mine])
  return mine
}
/** There is one for each payment app and amount. */
const isSame = (a: OpenTicket, b: OpenTicket) =>
  a.member === b.member && a.purchase === b.purchase && a.app === b.app && a.price === b.price
export const dropTicket = (ticket: OpenTicket) => kept.set(all().filter(other => !isSame(other, ticket)))
export const dropTickets = (purchase: string) => kept.set(all().filter(ticket => !isOf(purchase)(ticket)))
