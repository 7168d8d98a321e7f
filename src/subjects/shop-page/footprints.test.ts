/*
 * Checks that footprint pieces merge by date, wherever they stand in the list, and that days
 * without visits drop out.
 */
import { expect, test } from 'vitest'
import type { FootprintDay } from './api'
import { byDay } from './footprints'

/**
 * Null ids leave `storeVO` null, which stands for a day without visits; the cast allows leaving
 * out fields that the grouping doesn't read.
 */
const piece = (time: string, ids: string[] | null) =>
  ({ time, storeVO: ids && ids.map(id => ({ store: { id } })) }) as unknown as FootprintDay
const cases: [string, FootprintDay[], Record<string, string[]>][] = [
  ['none', [], {}],
  [
    'a day that goes on on the next page',
    [
      piece('2023-05-02T09:00:00', ['a']),
      piece('2023-05-01T20:00:00', ['b', 'a']),
      piece('2023-05-01T08:30:00', ['c']),
    ],
    { '2023-05-02': ['a'], '2023-05-01': ['b', 'a', 'c'] },
  ],
  [
    'a day that comes again after another',
    [piece('2023-05-02T09:00:00', ['a']), piece('2023-05-01', ['b']), piece('2023-05-02T07:00:00', ['c'])],
    { '2023-05-02': ['a', 'c'], '2023-05-01': ['b'] },
  ],
  ['a day without visits', [piece('2023-05-02', null)], {}],
]
test.each(cases)('%s', (_, pieces, days) => {
  // Compared as lists of pairs, so the order of days counts, not just their content. An object
  // keeps date keys in the order written, which makes the expected side dependable.
  expect(byDay(pieces).map(([date, visits]) => [date, visits.map(({ store }) => store.id)])).toEqual(
    Object.entries(days),
  )
})
