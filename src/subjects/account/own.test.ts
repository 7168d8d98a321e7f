/*
 * Plays several users on one phone, switching the stored user record between reads and writes.
 */
import { expect, test } from 'vitest'
import { userInfoLine } from '@/wire/session'
import { ownPlace } from './own'

const as = (id: string, identity = 1) => {
  userInfoLine.set(JSON.stringify({ id, identity }))
  return ownPlace('words', '')
}

test('a member takes over what the phone holds, and keeps it from the next one', () => {
  as('9', 0).set('before the login')
  expect(as('1').get()).toBe('before the login')
  expect(as('2').get()).toBe('')
  as('9', 0).set('later')
  // Member 1's place is already filled, so "later" stays with the phone until member 2, whose
  // place is empty.
  expect(as('1').get()).toBe('before the login')
  expect(as('2').get()).toBe('later')
})
