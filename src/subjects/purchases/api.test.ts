/*
 * Pins the three-day refund window to a fixed clock.
 */
import { expect, test } from 'vitest'
import { isRefundable } from './api'

const now = Date.parse('2025-03-10T12:00:00+08:00')

// The second purchase is one second past the inclusive limit.
test.each([
  ['2025-03-07 12:00:00', true],
  ['2025-03-07T11:59:59', false],
  ['2025-03-11 00:00:00', true],
  ['', false],
])('what was bought at %s can be given back: %s', (time, yes) => {
  expect(isRefundable(time, now)).toBe(yes)
})
