import { expect, test } from 'vitest'
import { overallScore, verdict } from './api'

test.each([
  [5, 4.5, 5, 5, '4.8'], // 4.875 is cut
  ['1.00', '2.20', '1.15', '2.85', '1.8'], // a plain sum gives 1.7999
  ['5.00', '5.00', '5.00', '5.00', '5'],
])('sub-scores of %s, %s, %s and %s make %s', (service, ambient, wor, artistic, text) => {
  expect(overallScore({ service, ambient, wor, artistic })).toBe(text)
})

test('three stars are neither praise nor blame', () => {
  expect([1, 2, 3, 4, 5].map(verdict)).toEqual(['差评', '差评', '中评', '中评', '好评'])
})
