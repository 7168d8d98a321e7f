/*
 * Checks the pure helpers behind a shop's hours and rating, with times as "HH:MM" texts that
 * compare in order of the clock.
 */
import { expect, test } from 'vitest'
import { hoursOf, isOpenAt, meanScore } from './api'

// When the start isn't before the end, either side of midnight will do: 20:01 is past the start,
// 06:00 not past the end. Equal times take that branch too, so 00:00 to 00:00 is open all day.
test.each([
  ['08:30', '21:00', { '08:30': false, '08:31': true, '21:00': true, '21:01': false }],
  ['20:00', '06:00', { '19:59': false, '20:00': false, '20:01': true, '00:00': true, '06:00': true, '06:01': false }],
  ['00:00', '00:00', { '00:00': true, '12:00': true }],
])('from %s to %s a shop is open: %j', (start, end, times) => {
  const found = Object.keys(times).map(now => [now, isOpenAt(now, start, end)])
  expect(Object.fromEntries(found)).toEqual(times)
})

test('hours are cut from date-times', () => {
  expect(hoursOf({ startTime: '2022-05-01 08:30:00', endTime: '2022-05-01 21:00:00' })).toEqual(['08:30', '21:00'])
  expect(hoursOf({ startTime: '', endTime: '' })).toEqual(['07:00', '19:00'])
  // One missing time discards the other as well.
  expect(hoursOf({ startTime: '2022-05-01 08:30:00', endTime: '' })).toEqual(['07:00', '19:00'])
})

// The second row sums to 490 + 3 × 480 = 1930 hundredths; 1930 / 400 is 4.825, shown as 4.83.
test.each([
  [[4.5, 4, 4.25, 5], '4.44'],
  [['4.90', '4.80', '4.80', '4.80'], '4.83'],
  [[5, 5, 5, 5], '5.00'],
])('sub-scores %j make %s', ([service, ambient, wor, artistic], mean) => {
  expect(meanScore({ service: service!, ambient: ambient!, wor: wor!, artistic: artistic! }).toFixed(2)).toBe(mean)
})
