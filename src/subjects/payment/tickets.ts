/**
 * Pay tickets that may still be paid. They outlive their page, so that nobody pays twice after a reload, or when the
 * money arrives late: who buys the same again gets the same ticket.
 */
import { stored } from '@/phone/storage'
import { login_id } from '@/wire/session'
import type { PayTicket, PayType } from './api'

/** What is paid for, as it stood at the tap. */
export interface Bought {
  /** Names what is bought; several names are joined by commas. */
  purchase: string
  order?: string
  terms?: string
  app: PayType
  price: number
}
export interface OpenTicket extends PayTicket, Bought {
  member: string
  time: number
  /** The page from which the payment app has had it, by its key. */
  given?: string
}
const kept = stored<OpenTicket[]>('paytickets', [])
const day = 86_400_000
const all = () => kept.get().filter(({ time }) => Date.now() - time < day)

/** One payment may settle several purchases, joined by commas; each of them may also be paid for alone. */
export const isOf = (purchase: string) => (ticket: OpenTicket) =>
  ticket.member === login_id.get() && ticket.purchase.split(',').some(name => purchase.split(',').includes(name))
/** All that is sold is paid by it, not only a part. */
export const covers = (ticket: OpenTicket, purchase: string) =>
  purchase.split(',').every(name => ticket.purchase.split(',').includes(name))
export const openTickets = (purchase: string) => all().filter(isOf(purchase))

/** One member's tickets differ by all that was chosen. */
export const isSame = (a: Bought, b: Bought) =>
  (['purchase', 'order', 'terms', 'app', 'price'] as const).every(key => a[key] === b[key])

export function keepTicket(ticket: PayTicket & Bought & { given?: string }, time = Date.now()) {
  const mine: OpenTicket = { ...ticket, member: login_id.get(), time }
  dropTicket(mine)
  kept.set([...all(), mine])
  return mine
}
export const dropTickets = (gone: (ticket: OpenTicket) => boolean) => kept.set(all().filter(ticket => !gone(ticket)))
export const dropTicket = (ticket: OpenTicket) =>
  dropTickets(other => other.member === ticket.member && isSame(other, ticket))
