/*
 * Spells a column as text, an "s" for each shop followed by its advertisement, if any.
 */
import { expect, test } from 'vitest'
import { columnAd } from './ads'

/** A column of shops with its advertisements between them. */
const column = (shops: number, first: 0 | 3) =>
  Array.from({ length: shops }, (_, at) => 's' + (columnAd(['A', 'B'], at, shops, first) ?? '')).join('')

// In the right column of 5, place 3 gives index (3 - 3) / 5 = 0, "A"; among 4 no shop follows it.
test.each([
  [1, 's', 's'],
  [4, 'sAsss', 'ssss'],
  [5, 'sAssss', 'ssssAs'],
  [7, 'sAsssssBs', 'ssssAsss'],
  [10, 'sAsssssBssss', 'ssssAsssssBs'],
])('among %s shops the left column reads %s, the right one %s', (shops, left, right) => {
  expect(column(shops, 0)).toBe(left)
  expect(column(shops, 3)).toBe(right)
})
