/*
 * Covers the display of question times and the counting of attached pictures.
 */
import { expect, test } from 'vitest'
import { hourText, picturesOf } from './api'

// Cutting at 19 characters drops ".000"; one leading zero goes, so "00:07:02" becomes "0:07:02".
test.each([
  ['2024-03-05T09:07:02', '2024-03-05 9:07:02'],
  ['2024-03-05 00:07:02.000', '2024-03-05 0:07:02'],
  ['2024-03-05 19:07:02', '2024-03-05 19:07:02'],
])('%s reads %s', (time, text) => expect(hourText(time)).toBe(text))

test('an empty list may come as its text', () => {
  expect(['', '[]', '/a.png,/b.png'].map(image => picturesOf({ image }).length)).toEqual([0, 0, 2])
})
