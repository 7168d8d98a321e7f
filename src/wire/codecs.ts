/** How texts travel: RSA long texts, AES texts, and both in one envelope. */
import { ecb } from '@noble/ciphers/aes.js'
import { isRsaKey, open, seal } from './rsa'
export { isRsaKey }

const bytes = (text: string) => new TextEncoder().encode(text)

/** AES of a text under a key text, as base64. */
export function jiami(plaintext: string, key: string) {
  const closed = ecb(bytes(key)).encrypt(bytes(plaintext))
  let binary = ''
  for (let at = 0; at < closed.length; at += 8192) binary += String.fromCharCode(...closed.subarray(at, at + 8192))
  return btoa(binary)
}
export function jiemi(ciphertext: string, key: string) {
  const binary = atob(ciphertext)
  const closed = new Uint8Array(binary.length)
  for (let at = 0; at < binary.length; at++) closed[at] = binary.charCodeAt(at)
  return new TextDecoder().decode(ecb(bytes(key)).decrypt(closed))
}

/** Whether a text can be a key: an error page in its place would close everything for good. */
export const isAesKey = (text: unknown): text is string =>
  typeof text === 'string' && !/[<\s]/.test(text) && [16, 24, 32].includes(bytes(text).length)

/** RSA long text under the server's key. The server undoes both encodings, so that a "%" arrives as one. */
export const addTest = (text: string, key: string) => seal(encodeURIComponent(text.replaceAll('%', '%25')), key)

/**
 * RSA long text under a phone number's own key. The text is URI-decoded first, so its "%" is protected: any
 * password arrives as it was typed.
 */
export const Test = (text: string, key: string) => seal(decodeURIComponent(text.replaceAll('%', '%25')), key)

/** What an RSA reply holds. */
export const decodeTest = (text: string, key: string): unknown => JSON.parse(decodeURIComponent(open(text, key)))

/** What an AES reply holds. The server writes a blank as "+". */
export const DecryptAes = (text: string, key: string): unknown =>
  JSON.parse(decodeURIComponent(jiemi(text, key).replaceAll('+', ' ')))

/** The text under a key made for it alone, and that key under the server's. */
export function newaes(text: string, rsaKey: string) {
  const key = getAesKey()
  return { first: jiami(encodeURIComponent(text), key), second: addTest(key, rsaKey) }
}

const signs = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ'
/** A random text of digits and capital letters, each sign equally likely. */
export function getAesKey(length = 16) {
  let key = ''
  while (key.length < length) {
    const [byte] = crypto.getRandomValues(new Uint8Array(1))
    if (byte! < 252) key += signs[byte! % 36] // 252 is the last multiple of 36
  }
  return key
}
