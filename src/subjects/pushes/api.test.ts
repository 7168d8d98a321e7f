/*
 * Checks how a push payload becomes a code, and which voice file and list that code selects.
 */
import { expect, test } from 'vitest'
import { codeIn, listOf, voiceOf } from './api'

// Code 121 speaks but opens nothing: it is in `ownVoice`, not in `drives`.
test.each([
  ['101', 'uqv7004', undefined],
  ['102', 'uqv7001', { workOrders: 1 }],
  ['104', 'uqv7006', { workOrders: 3 }],
  ['105', 'uqv7005', { workOrders: 3 }],
  ['109', 'aqv7002', undefined],
  ['113', '113', 'drives'],
  ['114', undefined, undefined],
  ['118', '118', 'drives'],
  ['121', '121', undefined],
  ['1', '001', undefined],
])('code %s speaks %s and opens %o', (code, voice, list) => {
  expect(voiceOf(code)).toBe(voice)
  expect(listOf(code)).toEqual(list)
})

// Text in `payloads` is parsed and read again, so its "001" also loses the zeros.
test.each([
  [102, '102'],
  ['001', '1'],
  [{ data: '102' }, '102'],
  [{ payloads: '{"data":"001"}' }, '1'],
  [{ payloads: 'no JSON' }, ''],
  [null, ''],
])('the payload %o holds the code "%s"', (payload, code) => {
  expect(codeIn(payload)).toBe(code)
})
