/*
 * Sends texts from the app's codecs through the back end's, and replies the other way: what one
 * side closes, the other must open unchanged. Broken input, the cutting into pieces and one-time
 * keys are checked apart.
 */
import { expect, test } from 'vitest'
import {
  closeAes,
  closeRsa,
  openEnvelope,
  openLogin,
  openLongText,
  phoneKey,
  aesKey,
  rsaKey,
} from '../../backend/codecs'
import { addTest, DecryptAes, decodeTest, getAesKey, newaes, Test } from './codecs'
import { pieces } from './rsa'

/**
 * `%41` would arrive as `A` if decoded once too often; 300 signs of three UTF-8 bytes each need
 * more than one RSA block.
 */
const texts = ['1660000000000000001', '100% 有效', 'a+b c&d=e', '密码😀%41', '长'.repeat(300), '']

test.each(texts)('%j reaches the server as it was typed, by every road', text => {
  expect(openLongText(addTest(text, rsaKey))).toBe(text)
  const { first, second } = newaes(text, rsaKey)
  expect(openEnvelope(first, second)).toBe(text)
  expect(openLogin(Test(text, phoneKey('13800138000')), '13800138000')).toBe(text)
})

test.each(texts)('%j comes back as the server wrote it', message => {
  const envelope = { code: '00000', message, data: { time: '2026-05-01 08:30:00' } }
  expect(DecryptAes(closeAes(JSON.stringify(envelope)), aesKey)).toEqual(envelope)
  expect(decodeTest(closeRsa(JSON.stringify(envelope)), rsaKey)).toEqual(envelope)
})

test('a foreign or broken text is told apart from a reply', () => {
  const other = phoneKey('13900139000')
  for (const text of ['', '<html>', 'abcd', closeRsa('{}').slice(2)]) expect(() => decodeTest(text, rsaKey)).toThrow()
  expect(() => decodeTest(closeRsa('{}'), other)).toThrow()
})

test('pieces hold what fits a block and never half a sign', () => {
  expect(pieces('x'.repeat(300), 117).map(piece => piece.length)).toEqual([117, 117, 66])
  // Cut inside the emoji, both pieces would hold half a surrogate pair, which UTF-8 can't carry.
  expect(pieces('ab😀', 7)).toEqual(['ab', '😀'])
})

test('one-time keys use all 36 signs', () => {
  // 3200 signs in all, so that one of the 36 missing by chance is practically ruled out.
  const keys = Array.from({ length: 200 }, () => getAesKey())
  expect(keys.every(key => /^[0-9A-Z]{16}$/.test(key))).toBe(true)
  expect(new Set(keys.join('')).size).toBe(36)
})
