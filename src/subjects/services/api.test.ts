/*
 * Checks how car types part from brands, and how a discount is cut to tenths.
 */
import { expect, test } from 'vitest'
import { fitting, res } from './api'

// Only the first "&" separates; a later one stays inside a brand.
test.each([
  ['A,B&C,D', ['A', 'B'], ['C', 'D']],
  ['&C', [], ['C']],
  ['A&', ['A'], []],
  ['C,D', [], ['C', 'D']],
  ['A&undefined', ['A'], []],
  ['A&B&C', ['A'], ['B&C']],
  [null, [], []],
])('%s fits the car types %j and the brands %j', (joined, label, carModel) => {
  expect(fitting(joined)).toEqual({ label, carModel })
})

// 57 of 100 computes to 5.699…, so three characters leave 5.6; 115 gives "11.", which loses its
// dot.
test.each([
  [85, 100, '8.5'],
  [57, 100, '5.6'],
  [10, 30, '3.3'],
  [49.9, 99, '5.0'],
  [80, 100, '8'],
  [100, 100, '10'],
  [120, 100, '12'],
  [115, 100, '11'],
  [20, 0, ''],
])('%s instead of %s reads "%s"折', (discountPrice, price, text) => {
  expect(res({ discountPrice, price })).toBe(text)
})
