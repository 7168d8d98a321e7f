/*
 * Pins the countdown text on both sides of a fixed moment, down to an empty end.
 */
import { expect, test } from 'vitest'
import { counttime } from './times'

test.each([
  ['2024-07-01 00:00:00', '1天00:00:00'],
  ['2024-07-01+02:03:04', '1天02:03:04'],
  ['2024-06-30T00:00:59', '0天00:00:59'],
  ['2024-06-30 00:00:00', ''],
  ['2024-06-29 23:59:59', ''],
  ['', ''],
])('until %s reads "%s"', (end, text) => {
  // Month 5 is June, and its midnight is the machine's own: the rows count from China's.
  expect(counttime(end, new Date(2024, 5, 30).getTime())).toBe(text)
})
