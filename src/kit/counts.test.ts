/*
 * `countWithin` rounds down and never gives less than 1, even with a negative limit.
 */
import { expect, test } from 'vitest'
import { countWithin } from './counts'

test.each([
  ['3', 5, 3],
  ['9', 5, 5],
  ['0', 5, 1],
  ['', 5, 1],
  ['2.5', 5, 2],
  ['-2', 5, 1],
  ['4', 0, 1],
  ['4', -3, 1],
])('"%s" of %s left counts %s', (typed, left, count) => {
  expect(countWithin(typed, left)).toBe(count)
})
