/*
 * Checks that the days left are floored and never negative.
 */
import { expect, test } from 'vitest'
import { daysLeft } from './api'

const now = Date.parse('2025-03-10T12:00:00+08:00')

// Midnight on the 12th is 36 hours ahead: 1.5 days, floored to 1.
test.each([
  ['2025-03-12 00:00:00', 1],
  ['2025-03-11 11:00:00', 0],
  ['2025-03-01 00:00:00', 0],
  [null, 0],
])('a package until %s has %i days left', (endTime, days) => {
  expect(daysLeft(endTime, now)).toBe(days)
})
