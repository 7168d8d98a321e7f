/*
 * Checks the arithmetic of points with fixed numbers and dates: progress through the grades,
 * exchange for money, typed amounts and the days of a month.
 */
import { expect, test } from 'vitest'
import { exchangeMoney, gradeSteps, maxIntegral, moneyWithin, upgradeCredit } from './api'
import { monthDaysList } from './calendar'

/** The bar is 620 units wide. */
test.each([
  [1, 25, 43.417, 26],
  [2, 51, 88.571, 150],
  [3, 350, 221.133, 151],
  [3, 100, 177.143, 401], // below its own grade: no further back than that grade's mark
  [8, 20_000, 620, undefined],
])('grade %s with %s points fills %s, and lacks %s', (grade, history, width, missing) => {
  // Eight grades make seven steps. Grade 3 runs from 201 to 501, so 350 points give 2 + 149 / 300
  // steps, about 221.133 units.
  expect((620 / 7) * gradeSteps(grade, history)).toBeCloseTo(width, 3)
  expect(upgradeCredit(grade, history)).toBe(missing)
})

test.each([
  [150, 0.01, '1.50'],
  [57, 0.01, '0.57'],
  [10, 0.0005, ''],
  [35, 0.333, '11.66'],
  ['' as const, 0.01, ''],
])('%o points at %s yuan give "%s"', (integral, rate, money) => {
  expect(exchangeMoney(integral, rate)).toBe(money)
})
// Digits beyond the hundredth are cut, not rounded, and "12." keeps its dot so that typing can go
// on. Above the limit, the limit itself comes back.
test.each([
  ['12.345', '12.34'],
  ['12.', '12.'],
  ['99.99', '50.5'],
  ['-5', ''],
  ['1a', '1'],
])('of 50.5 yuan, "%s" typed becomes "%s"', (typed, money) => {
  expect(moneyWithin(typed, 50.5)).toBe(money)
})
test('points are exchanged by tens', () => {
  expect([57, 9, 0, -3].map(maxIntegral)).toEqual([50, 0, 0, 0])
})

test('days are signed, missed or still to come', () => {
  const cells = monthDaysList('2023-02-04', ['2023-02-01', '2023-02-04'])
  // The 2nd and 3rd lie before today, the 4th, and weren't signed, so they are -1; the 5th is
  // still ahead.
  expect(cells.slice(0, 5).map(({ state }) => state)).toEqual([1, -1, -1, 1, 0])
  expect(cells.at(-1)).toEqual({ day: 28, state: 0 })
})
