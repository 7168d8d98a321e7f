/** The five ways a request leaves the app, and the two server keys. Pages don't come here: they use ask and call. */
import { pause, toast } from '@/phone/feedback'
import { isOnline } from '@/phone/network'
import { settings } from '@/settings'
import { decodeTest, isAesKey, isRsaKey } from './codecs'
import type { Envelope } from './endpoint'
import { isSessionEnd, sessionEnded, token } from './session'

export type Fields = Record<string, unknown>

/** No answer came, or the session that the request belonged to is over. */
export class Unanswered extends Error {}

/** `ok` is false for an error, and for a web page: nothing that the app asks for is one. */
export interface Answer {
  body: unknown
  ok: boolean
}

const limit = 60_000
const given = (data: Fields = {}) =>
  new URLSearchParams(
    Object.entries(data)
      .filter(([, value]) => value !== undefined)
      .map(([key, value]) => [key, String(value)]),
  ).toString()
/** A path with fields in its query. */
export const withQuery = (path: string, data?: Fields) => {
  const search = given(data)
  return search ? path + (path.includes('?') ? '&' : '?') + search : path
}

/** How far the back end's clock is ahead of the phone's. */
let ahead = 0
/** The back end's time in milliseconds, as it writes it on what it stores. */
export const serverNow = () => Math.floor((Date.now() + ahead) / 1000) * 1000

async function transport(address: string, request: RequestInit, ms = limit): Promise<Answer & { body: string }> {
  // AbortSignal.timeout would hold on to each request for the whole minute.
  const late = new AbortController()
  const timer = setTimeout(() => late.abort(), ms)
  try {
    const response = await fetch(address, { ...request, signal: late.signal })
    const sentAt = Date.parse(response.headers.get('date') ?? '')
    if (sentAt && address.startsWith(settings.app_url)) ahead = sentAt - Date.now()
    const body = await response.text()
    return { body, ok: response.ok && !/^\s*<(!doctype|html|\?xml)/i.test(body) }
  } catch (error) {
    throw new Unanswered(String(error))
  } finally {
    clearTimeout(timer)
  }
}
/** A body that is JSON text arrives parsed, any other as it is. */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Only the platform's own hosts learn the session, and may end it. */
function isOwn(address: string) {
  const { app_url, webHost, downloadHost, dataHost, imageHost, uploadHost } = settings
  const origin = (url: string) => new URL(url, location.href).origin
  return [app_url, webHost, downloadHost, dataHost, imageHost, uploadHost].some(
    host => origin(host) === origin(address),
  )
}
async function send(address: string, request: RequestInit, looksInside: boolean, ms?: number): Promise<Answer> {
  if (!isOnline()) toast('请检查网络连接')
  if (!isOwn(address)) {
    const { body, ok } = await transport(address, request, ms)
    return { body: parsed(body), ok }
  }
  const sent = token.get()
  const answer = await transport(address, { ...request, headers: { ...request.headers, satoken: sent } }, ms)
  const body = parsed(answer.body)
  const code = (body as Envelope | null)?.code
  if (isSessionEnd(code)) {
    void sessionEnded(sent)
    if (sent && !token.get()) return send(address, request, looksInside, ms)
    throw new Unanswered('session ended')
  }
  if (looksInside && typeof body === 'string') {
    const inside = opened(body)
    if (inside && isSessionEnd(inside.code)) {
      void sessionEnded(sent, inside.message)
      throw new Unanswered('session ended')
    }
  }
  return { body, ok: answer.ok }
}
function opened(body: string) {
  try {
    return decodeTest(body, keys.skRSAPublicKey) as Envelope | null
  } catch {
    return null // no RSA reply
  }
}

const json = { 'content-type': 'application/json' }
export const _get = (path: string, data?: Fields) => send(withQuery(settings.app_url + path, data), {}, false)
/** From any host of the platform: files and texts without an envelope. */
export const _nget = (address: string, data?: Fields) => send(withQuery(address, data), {}, true)
/** A text goes out as a JSON text too, quotes included. */
export const _post = (path: string, data: unknown = {}, ms?: number) =>
  send(settings.app_url + path, { method: 'POST', headers: json, body: JSON.stringify(data) }, true, ms)
/** A text goes out as it is. */
export const _upost = (path: string, data?: Fields | string) => {
  const headers = { 'content-type': 'application/x-www-form-urlencoded' }
  const body = typeof data === 'string' ? data : given(data)
  return send(settings.app_url + path, { method: 'POST', headers, body }, true)
}
/** Ciphertext as it is, its key in a header. */
export const _jpost = (path: string, body: string, aesKey = '') =>
  send(settings.app_url + path, { method: 'POST', headers: { ...json, aesKey }, body }, true)

// ---- Keys

/** Held in memory: each start fetches them anew. */
export interface Keys {
  getAesKeyAes: string
  skRSAPublicKey: string
}
let keys: Keys = { getAesKeyAes: '', skRSAPublicKey: '' }
let exchange: Promise<boolean> | undefined

/** Keys are small, and the whole app waits for them: one that takes longer won't come. */
const keyLimit = 6000
async function fetchKeys() {
  try {
    const headers = { ...json, satoken: token.get() }
    const [aes, rsa] = await Promise.all([
      transport(settings.app_url + '/getAesKey', { method: 'POST', headers }, keyLimit),
      _post('/getSecretKey', {}, keyLimit),
    ])
    if (!aes.ok || !isAesKey(aes.body) || !rsa.ok || !isRsaKey(rsa.body)) return false
    keys = { getAesKeyAes: aes.body, skRSAPublicKey: rsa.body }
    return true
  } catch {
    return false
  }
}
/** Fetches both server keys, with a second try; false when that failed, and the old ones stay. */
export function updatekey() {
  exchange ??= (async () => {
    const done = (await fetchKeys()) || (isOnline() && (await pause(300), await fetchKeys()))
    exchange = undefined
    return done
  })()
  return exchange
}
/** The keys of this moment. Before the first exchange is through, its end is waited for. */
export async function currentKeys(): Promise<Keys> {
  if (!keys.skRSAPublicKey && !(await updatekey())) throw new Unanswered('no keys')
  return keys
}
/** For a reply that the given keys don't open: what the server has by now, if that is something else. */
export async function newerKeys(old: Keys): Promise<Keys | undefined> {
  if (keys === old) await updatekey()
  return JSON.stringify(keys) === JSON.stringify(old) ? undefined : keys
}
