/*
 * Runs `changereminder` twice for the same day against a stored switch and a stored last day, then
 * reads both back: a due reminder moves the day on, any other leaves it as it was.
 */
import { expect, test } from 'vitest'
import { reminderDays, reminderState } from '@/subjects/points/reminder'
import { loginid } from '@/wire/session'
import { changereminder } from './reminder'

test.each([
  ['the first day', undefined, '', true, true],
  ['the next day', true, '2025-03-01', true, true],
  ['the same day', true, '2025-03-02', false, true],
  ['a day on which one has signed in before ever being reminded', undefined, '2025-03-02', false, true],
  ['switched off', false, '2025-03-01', false, false],
])('%s', (_, state, last, due, stateAfter) => {
  loginid.set(`${Math.random()}_0`)
  // An undefined state is left unset, so that the first call has to switch it on itself.
  if (state !== undefined) reminderState().set(state)
  reminderDays().set(last)
  expect(changereminder('2025-03-02')).toBe(due)
  expect(changereminder('2025-03-02')).toBe(false)
  expect(reminderState().get()).toBe(stateAfter)
  expect(reminderDays().get()).toBe(due ? '2025-03-02' : last)
})
