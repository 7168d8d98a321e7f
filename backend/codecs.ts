/** The server's half of the encryption: it holds the private key. */
import { constants, generateKeyPairSync, privateDecrypt, privateEncrypt, type KeyObject } from 'node:crypto'
import { getAesKey, jiami, jiemi } from '@/wire/codecs'

const makePair = () => generateKeyPairSync('rsa', { modulusLength: 1024 })
const pair = makePair()
const publicText = (key: KeyObject) => key.export({ type: 'spki', format: 'der' }).toString('base64')

export const rsaKey = publicText(pair.publicKey)
export const aesKey = getAesKey()

/** A key pair of its own for each phone number that wants to log in. */
const phonePairs = new Map<string, ReturnType<typeof makePair>>()
export function phoneKey(phone: string) {
  const own = phonePairs.get(phone) ?? makePair()
  phonePairs.set(phone, own)
  return publicText(own.publicKey)
}

function openBlocks(text: string, key: KeyObject) {
  const blocks = Buffer.from(text, 'hex')
  const size = key.asymmetricKeyDetails!.modulusLength! / 8
  const parts: Buffer[] = []
  for (let at = 0; at < blocks.length; at += size) {
    // Node no longer strips this padding with a private key itself.
    const block = privateDecrypt({ key, padding: constants.RSA_NO_PADDING }, blocks.subarray(at, at + size))
    const end = block.indexOf(0, 2)
    if (block[0] !== 0 || block[1] !== 2 || end < 10) throw new Error('not encrypted with this key')
    parts.push(block.subarray(end + 1))
  }
  return Buffer.concat(parts).toString()
}
/** Undoes addTest: two URI encodings lie under the RSA. */
export const openLongText = (text: string, phone?: string) =>
  decodeURIComponent(decodeURIComponent(openBlocks(text, phone ? phonePairs.get(phone)!.privateKey : pair.privateKey)))
/** Undoes Test, which the password login uses: the text lies under the RSA as it is. */
export const openLogin = (text: string, phone: string) => openBlocks(text, phonePairs.get(phone)!.privateKey)

/** Undoes newaes. */
export const openEnvelope = (body: string, key: string) => decodeURIComponent(jiemi(body, openLongText(key)))

/** A reply that the public key opens. */
export function closeRsa(text: string) {
  const bytes = Buffer.from(encodeURIComponent(text))
  const room = 1024 / 8 - 11
  let blocks = ''
  for (let at = 0; at < bytes.length; at += room)
    blocks += privateEncrypt(pair.privateKey, bytes.subarray(at, at + room)).toString('hex')
  return blocks
}
/** A reply under the server's AES key, form-encoded: blanks become "+". */
export const closeAes = (text: string) => jiami(encodeURIComponent(text).replaceAll('%20', '+'), aesKey)
