/*
 * Keeps one ticket, then a second with at most one field changed, and checks after each step what
 * is still listed. The cases share one store, so each must drop its tickets before the next
 * begins.
 */
import { expect, test } from 'vitest'
import { dropTicket, isSame, keepTicket, openTickets } from './tickets'

const held = { purchase: 'work 1', order: 'w1', terms: 'coupon 1', app: '支付宝', price: 143 } as const
const ticket = { sequence: '1', orderType: 1, payment: {} }

test.each([
  ['the same', {}, true],
  ['another coupon or term of the same worth', { terms: 'coupon 2' }, false],
  ['another order', { order: 'w2' }, false],
  ['another amount', { price: 158 }, false],
  ['the other payment app', { app: '微信' } as const, false],
])('%s: a held ticket is handed over again only for what it was made for', (_, change, again) => {
  const old = keepTicket({ ...ticket, ...held, given: 'page' })
  const chosen = { ...held, ...change }
  expect(openTickets('work 1').some(open => isSame(open, chosen))).toBe(again)
  // The new ticket leaves the old one, whose money may still arrive
  const made = keepTicket({ ...ticket, ...chosen })
  // With nothing changed, keepTicket drops the equal ticket before it adds its own, so one is
  // left. With 158 instead of 143, isSame fails and both stay, the older first.
  expect(openTickets('work 1')).toEqual(again ? [made] : [old, made])
  dropTicket(made)
  expect(openTickets('work 1')).toEqual(again ? [] : [old])
  dropTicket(old)
})
