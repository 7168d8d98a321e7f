/*
 * Pins how an invitation text is split and which numbers pass as phones.
 */
import { expect, test } from 'vitest'
import { isPhone, readInvitation } from './api'

// The first "_" splits, so "815_2_7" keeps "2_7" as its type; without one there is no invitation.
test.each([
  ['77_3', { parent: '77', type: '3' }],
  ['815_2_7', { parent: '815', type: '2_7' }],
  ['815', undefined],
  ['', undefined],
])('the invitation in "%s"', (text, invitation) => {
  expect(readInvitation(text)).toEqual(invitation)
})

test.each([
  ['13800138000', true],
  ['12800138000', false],
  ['1380013800', false],
  ['138001380000', false],
  ['1380013800a', false],
])('%s is a phone number: %s', (number, valid) => {
  expect(isPhone(number)).toBe(valid)
})
