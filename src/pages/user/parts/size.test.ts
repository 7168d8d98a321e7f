/*
 * Checks where each unit begins, the last count in bytes, and a fraction.
 */
import { expect, test } from 'vitest'
import { sizeText } from './size'

test.each([
  [0, '0B'],
  [1023, '1023B'],
  [1024, '1.00K'],
  [1536, '1.50K'],
  [1_048_576, '1.00M'],
  [1_073_741_824, '1.00G'],
])('%s bytes read %s', (bytes, text) => {
  expect(sizeText(bytes)).toBe(text)
})
