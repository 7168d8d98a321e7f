/** RSA with the public key only: encrypt for the server, and open what its private key closed (PKCS#1 v1.5). */
interface Key {
  n: bigint
  e: bigint
  /** Bytes of a block. */
  size: number
}
const keys = new Map<string, Key>()

const toBig = (bytes: Uint8Array) => BigInt('0x' + hex(bytes))
const hex = (bytes: Uint8Array) => Array.from(bytes, b => b.toString(16).padStart(2, '0')).join('')
const unhex = (text: string) => Uint8Array.from(text.match(/../g) ?? [], x => parseInt(x, 16))

/** Modulus and exponent: the last two numbers of a PEM or bare base64 key (SPKI or PKCS#1). */
function readKey(text: string): Key {
  const known = keys.get(text)
  if (known) return known
  const der = Uint8Array.from(atob(text.replace(/-----[^-]+-----|\s/g, '')), c => c.charCodeAt(0))
  const numbers: Uint8Array[] = []
  const walk = (at: number, end: number) => {
    while (at < end) {
      const tag = der[at++]!
      let length = der[at++]!
      if (length > 127) {
        const bytes = length & 127
        length = 0
        for (let k = 0; k < bytes; k++) length = length * 256 + der[at++]!
      }
      if (tag === 0x30) walk(at, at + length)
      else if (tag === 0x03) walk(at + 1, at + length)
      else if (tag === 0x02) numbers.push(der.subarray(at, at + length))
      at += length
    }
  }
  walk(0, der.length)
  const n = toBig(numbers[0]!)
  const key = { n, e: toBig(numbers[1]!), size: Math.ceil(n.toString(16).length / 2) }
  keys.set(text, key)
  return key
}

export function isRsaKey(text: unknown): text is string {
  try {
    return readKey(text as string).size >= 64
  } catch {
    return false
  }
}

function power(base: bigint, e: bigint, n: bigint) {
  let result = 1n
  for (; e; e >>= 1n) {
    if (e & 1n) result = (result * base) % n
    base = (base * base) % n
  }
  return result
}
const apply = (key: Key, block: Uint8Array) =>
  power(toBig(block), key.e, key.n)
    .toString(16)
    .padStart(key.size * 2, '0')

/** Random bytes without a zero, since a zero ends the padding. */
function padding(length: number) {
  const bytes = crypto.getRandomValues(new Uint8Array(length))
  for (let i = 0; i < length; i++) while (!bytes[i]) crypto.getRandomValues(bytes.subarray(i, i + 1))
  return bytes
}

/** Cuts the text into pieces that fit a block; each UTF-16 unit counts with its own width, and no sign is cut in two. */
export function pieces(text: string, room: number) {
  const found: string[] = []
  let piece = ''
  let used = 0
  for (const sign of text) {
    const code = sign.charCodeAt(0)
    const width = sign.length > 1 ? 6 : code < 0x80 ? 1 : code < 0x800 ? 2 : 3
    if (used + width > room) {
      found.push(piece)
      piece = ''
      used = 0
    }
    piece += sign
    used += width
  }
  return [...found, piece]
}

/** The blocks as hexadecimal text, joined. */
export function seal(text: string, keyText: string) {
  const key = readKey(keyText)
  return pieces(text, key.size - 11)
    .map(piece => {
      const message = new TextEncoder().encode(piece)
      const block = new Uint8Array(key.size)
      block[1] = 2
      block.set(padding(key.size - message.length - 3), 2)
      block.set(message, key.size - message.length)
      return apply(key, block)
    })
    .join('')
}

/** Throws when the text was not closed with the private half of this key. */
export function open(text: string, keyText: string) {
  const key = readKey(keyText)
  const width = key.size * 2
  if (!text || text.length % width || /[^0-9a-f]/i.test(text)) throw new Error('no RSA text')
  const parts: number[] = []
  for (let at = 0; at < text.length; at += width) {
    const block = unhex(apply(key, unhex(text.slice(at, at + width))))
    const end = block.indexOf(0, 2)
    if (block[0] !== 0 || block[1] !== 1 || end < 10) throw new Error('closed with another key')
    for (let i = end + 1; i < block.length; i++) parts.push(block[i]!)
  }
  return new TextDecoder().decode(Uint8Array.from(parts))
}
