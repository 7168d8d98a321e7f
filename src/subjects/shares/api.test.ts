/*
 * Holds share texts to both directions: the digits made for one id must match a fixed ciphertext,
 * and the reader must find that id, a shop's id, both or neither in a copied text. The reader's
 * cases reuse those digits.
 */
import { expect, test } from 'vitest'
import { readShareText, shareText } from './api'

const id = '1880000000000000123'
const digits = shareText(id).slice('share:'.length)
const link = 'https://web.example/download_new/?storeId=1660000000000000002'

test('a share text is readable for whoever has the key', () => {
  // As openssl's aes-256-ecb writes it under the 32 digits of the key
  expect(digits).toBe('6aed7a4e7c6b2ac3d28444e8305f903af88144029a291a8742ff7fa9b6759330')
})
// Only what lies between the first two colons is decrypted, so text or a link behind it does no
// harm. The damaged case loses one byte of 32; 31 don't fill whole 16-byte blocks, decryption
// throws, and the id comes out empty.
test.each([
  ['a share text', `share:${digits}`, id, ''],
  ['in capital letters', `share:${digits.toUpperCase()}`, id, ''],
  ['with more behind it', `share:${digits}:来自林岚`, id, ''],
  ['damaged', `share:${digits.slice(2)}`, '', ''],
  ['a shop link', link, '', '1660000000000000002'],
  ['a shop link with more fields', `${link}&from=1`, '', '1660000000000000002'],
  ['both', `share:${digits}:${link}`, id, '1660000000000000002'],
  ['the shop page that the app shares', 'https://web.example/download_new/store/store.html?storeId=1', '', ''],
  ['an order number', '2025120141', '', ''],
])('%s', (_, text, shareId, storeId) => {
  expect(readShareText(text)).toEqual({ shareId, storeId })
})
