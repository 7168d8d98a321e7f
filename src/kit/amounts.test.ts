/*
 * Feeds operand pairs to `add` and `accMul`; `toBe` leaves no tolerance, so a trace such as
 * 0.30000000000000004 fails.
 */
import { expect, test } from 'vitest'
import { accMul, add } from './amounts'

test.each([
  [0.1, 0.2, 0.3],
  [1.5, 2.25, 3.75],
  [10, -3.3, 6.7],
  [-0.5, 0.25, -0.25],
  ['', 5, 5],
  [undefined, 2.5, 2.5],
  ['abc', 1, 1],
  ['1.10', '2', 3.1],
])('%s and %s make %s', (a, b, sum) => {
  expect(add(a, b)).toBe(sum)
})

// '1,5' isn't empty, so it passes the first check and becomes NaN.
test.each([
  [1.1, 1.1, 1.21],
  [100, 0.85, 85],
  [99.9, 0.95, 94.905],
  ['1.50', 2, 3],
  [5, 0, 0],
  ['0', 5, 0],
  [2, '', 0],
  [0, 5, undefined],
  ['', 5, undefined],
  [3, undefined, undefined],
  ['1,5', 2, NaN],
])('%s times %s is %s', (a, b, product) => {
  expect(accMul(a, b)).toBe(product)
})
