/*
 * Checks how sharesOf rounds: for 23 against 17, floor(4640 / 80) gives 58 and floor(3440 / 80)
 * gives 43.
 */
import { expect, test } from 'vitest'
import { sharesOf } from './api'

test.each([
  [0, 0, undefined],
  [1, 7, { left: 13, right: 88, bar: 12.5 }],
  [1, 2, { left: 33, right: 67, bar: 33.33 }],
  [23, 17, { left: 58, right: 43, bar: 57.5 }], // 57.49999 in floating numbers
])('%s votes against %s', (support, noSupport, shares) => {
  expect(sharesOf({ support, noSupport })).toEqual(shares)
})
