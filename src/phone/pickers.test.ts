/*
 * Opens the date picker without a screen, reads the wheel that follows the units already set, then
 * finishes as the user would.
 */
import { expect, test } from 'vitest'
import { pickDate, picking } from './pickers'

test.each([
  { at: [2023], offers: '11月–12月' },
  { at: [2024], offers: '1月–12月' },
  { at: [2023, 11], offers: '10日–30日' },
  { at: [2023, 12], offers: '1日–31日' },
  { at: [2024, 2], offers: '1日–29日' },
  { at: [2025, 2], offers: '1日–28日' },
  { at: [2025, 4], offers: '1日–3日' },
])('from 10 November 2023 to 3 April 2025, $at offers $offers', async ({ at, offers }) => {
  const asked = pickDate({ min: '2023-11-10', max: '2025-04-03' })
  if (picking.value?.kind !== 'wheels') throw new Error('no wheels')
  const { wants, finish } = picking.value
  // The length of `at` is the next wheel's index: [2023] reads the months, starting at 11 because
  // 2023 is min's year.
  const { from, to, text } = wants.wheels(at)[at.length]!
  expect(`${text(from)}–${text(to)}`).toBe(offers)
  finish([2024, 3, 9])
  expect(await asked).toBe('2024-03-09')
})
