/*
 * Checks how opening hours are cut into slots and when a slot counts as over, with the process set
 * to UTC so that the results can't lean on a local Chinese clock.
 */
import { expect, test } from 'vitest'
import { hourOf, isOver, rangeText, slotsBetween } from './slots'

process.env.TZ = 'UTC' // the shops keep China's time wherever the phone is

test.each([
  ['07:00', '19:00', '07:00-09:00 09:00-11:00 11:00-13:00 13:00-15:00 15:00-17:00 17:00-19:00'],
  ['08:00', '19:00', '08:00-10:00 10:00-12:00 12:00-14:00 14:00-16:00 16:00-18:00 18:00-19:00'],
  ['09:30', '18:00', '09:00-11:00 11:00-13:00 13:00-15:00 15:00-17:00 17:00-18:00'],
  ['07:00', '10:00', '07:00-09:00 09:00-11:00'],
  ['20:00', '02:00', ''],
])('from %s to %s: %s', (opening, closing, slots) => {
  expect(slotsBetween(hourOf(opening), hourOf(closing)).map(rangeText).join(' ')).toBe(slots)
})

// The end hour itself already counts as over: at 10:30 the slot that ends at 10 is, the one that
// ends at 11 isn't. The last row shows that the year is compared too.
test.each([
  ['2024-03-08', '09', 11, false],
  ['2024-03-08', '08', 10, true],
  ['2024-03-07', 17, 19, true],
  ['2024-03-09', '08', 10, false],
  ['2025-03-08', '08', 10, false],
])('at 10:30 on 2024-03-08 the slot of %s from %s to %s is over: %s', (day, start, end, over) => {
  expect(isOver(day, { start, end }, new Date('2024-03-08T10:30+08:00'))).toBe(over)
})
