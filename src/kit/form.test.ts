/*
 * Pasted numbers lose their gaps, marks and a complete +86; an unfinished "+8" keeps its plus.
 */
import { expect, test } from 'vitest'
import { cleaned } from './form'

test.each([
  ['138 0013 8000', '13800138000'],
  ['+86 138-0013-8000', '13800138000'],
  ['\u202a+86 138 0013 8000\u202c', '13800138000'],
  ['+8', '+8'], // the country is still being typed
])('a phone number given as %j', (given, number) => {
  expect(cleaned(given, 'phone')).toBe(number)
})
