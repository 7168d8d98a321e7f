/** How pages reach the back end: an endpoint and its fields go in, its data comes out. */
import { frontPage, sayHere } from '@/phone/feedback'
import { isOnline } from '@/phone/network'
import { addTest, DecryptAes, decodeTest, newaes } from './codecs'
import { success, type Endpoint, type Envelope } from './endpoint'
import {
  _get,
  _jpost,
  _nget,
  _post,
  _upost,
  currentKeys,
  newerKeys,
  Unanswered,
  withQuery,
  type Fields,
  type Keys,
} from './request'

/** `ok` tells a success; `data` of a failure is what the server sent along, if anything. */
export type Reply<R> =
  { ok: true; code: string; message: string; data: R } | { ok: false; code: string; message: string; data: unknown }

type Given<Q> = [Q] extends [void] ? [] : [fields: Q]

const bodyText = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value))

function send({ method, path, request }: Endpoint<any, any>, value: unknown, keys: Keys | undefined) {
  if (request.kind === 'tail') {
    const whole = path + encodeURIComponent(String(value))
    return method === 'GET' ? _get(whole) : _post(whole)
  }
  if (method === 'GET') return _get(path, value as Fields)
  switch (request.kind) {
    case 'query':
      return _post(withQuery(path, value as Fields))
    case 'fields':
      return _upost(path, value as Fields)
    case 'rsa':
      return _post(path, addTest(bodyText(value), keys!.skRSAPublicKey))
    case 'rsaForm':
      return _upost(path, addTest(bodyText(value), keys!.skRSAPublicKey))
    case 'aes': {
      const { first, second } = newaes(bodyText(value), keys!.skRSAPublicKey)
      return _jpost(path, first, second)
    }
    default:
      return _post(path, value)
  }
}

const filled = (rows: unknown) => (Array.isArray(rows) ? rows.filter(row => row !== null) : rows)
/** A list may come as null, or hold empty entries, whose record has gone: no page can show those. */
function withoutGaps(data: any, list?: string) {
  if (list) data = data?.[list]
  if (list !== undefined && !Array.isArray(data)) return []
  if (data && typeof data === 'object')
    for (const key of ['list', 'records', 'getList', 'products']) if (key in data) data[key] = filled(data[key] ?? [])
  return filled(data)
}

const posts = new Set<Promise<unknown>>()
/** Settles once what is being saved at this moment has been; undefined when there is nothing. */
export const saving = () => (posts.size ? Promise.allSettled(posts) : undefined)
/** Counts as being saved until it settles. Each post does; what first looks how things stand does from the look on. */
export function noted<T>(post: Promise<T>) {
  posts.add(post)
  const forget = () => posts.delete(post)
  post.then(forget, forget)
  return post
}

const isClosed = (kind: string) => kind === 'aes' || kind.startsWith('rsa')

/** The envelope of a reply; null when it can't be read. */
async function envelopeOf<Q, R>(endpoint: Endpoint<Q, R>, value: unknown, keys: Keys | undefined) {
  const { kind } = endpoint.reply
  const sent = send(endpoint, value, keys)
  const { body, ok } = await (endpoint.method === 'POST' ? noted(sent) : sent)
  if (kind === 'text') return ok ? { code: success, message: '', data: body } : null
  const envelope = read(body, kind, keys)
  if (envelope || !ok || !isClosed(kind)) return envelope
  // The server has changed its keys: the new ones open this reply, or that of a second try, if it only reads.
  const fresh = await newerKeys(keys!)
  if (!fresh) return null
  return (
    read(body, kind, fresh) ??
    (endpoint.method === 'GET' ? read((await send(endpoint, value, fresh)).body, kind, fresh) : null)
  )
}

/** Of the latest request, if it failed: the page that was on top, and what the back end said. */
let failure: { page: unknown; why: string } | undefined
/** Why the back end has just refused this page something; empty when it hasn't, or gave no answer. */
export const refusalText = () => (failure && failure.page === frontPage.value ? failure.why : '')
function failed(code: string, message: string, data: unknown = null) {
  failure = { page: frontPage.value, why: code && message }
  return { ok: false as const, code, message, data }
}

/** Asks without showing anything. Settles always: what can't be read counts as a refusal, which always says something. */
export async function call<Q, R>(endpoint: Endpoint<Q, R>, ...[value]: Given<Q>): Promise<Reply<R>> {
  try {
    // A reply is opened with the keys that its request went out under.
    const keys = isClosed(endpoint.request.kind) || isClosed(endpoint.reply.kind) ? await currentKeys() : undefined
    const envelope = await envelopeOf(endpoint, value, keys)
    if (!envelope?.code) return failed('', '服务暂时不可用，请稍后再试')
    const { code, message, data = null } = envelope
    if (code === success) {
      failure = undefined
      return { ok: true, code, message: message ?? '', data: withoutGaps(data, endpoint.reply.list) as R }
    }
    return failed(code, message || '操作没有成功，请稍后再试', data)
  } catch (error) {
    if (!(error instanceof Unanswered)) console.error(error)
    const ended = error instanceof Unanswered && error.message === 'session ended'
    return failed('', ended ? '' : isOnline() ? '网络不给力，请稍后再试' : '请检查网络连接')
  }
}
function read(body: unknown, kind: string, keys: Keys | undefined) {
  // A refusal may come plain where a success is encrypted.
  if (typeof body !== 'string') return body as Envelope | null
  try {
    if (kind === 'aes') return DecryptAes(body, keys!.getAesKeyAes) as Envelope
    if (kind === 'rsa') return decodeTest(body, keys!.skRSAPublicKey) as Envelope
  } catch {
    // an error page, or closed with other keys
  }
  return null
}

/** Asks for data; a refusal or failure gives undefined, and shows its message unless the user has left the page. */
export async function ask<Q, R>(endpoint: Endpoint<Q, R>, ...value: Given<Q>): Promise<R | undefined> {
  const say = sayHere()
  const reply = await call(endpoint, ...value)
  if (reply.ok) return reply.data
  say(reply.message)
  return undefined
}

/** As `ask`, but says nothing. */
export async function seek<Q, R>(endpoint: Endpoint<Q, R>, ...value: Given<Q>): Promise<R | undefined> {
  const reply = await call(endpoint, ...value)
  return reply.ok ? reply.data : undefined
}

/** A file or text; undefined when it doesn't arrive, or something else in its place. */
export async function fetchFile<T>(address: string, fields?: Fields): Promise<T | undefined> {
  try {
    const { body, ok } = await _nget(address, fields)
    const isRefusal = typeof (body as Envelope | null)?.code === 'string'
    return ok && !isRefusal ? (body as T) : undefined
  } catch {
    return undefined
  }
}
