/** How pages reach the back end: an endpoint and its fields go in, its data comes out. */
import { toast } from '@/phone/feedback'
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
  Unanswered,
  withQuery,
  type Fields,
  type Keys,
} from './request'
import { isSessionEnd } from './session'

/** `ok` tells a success; `data` of a failure is what the server sent along, if anything. */
export type Reply<R> =
  { ok: true; code: string; message: string; data: R } | { ok: false; code: string; message: string; data: any }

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
    case 'aes': {
      const { first, second } = newaes(bodyText(value), keys!.skRSAPublicKey)
      return _jpost(path, first, second)
    }
    default:
      return _post(path, value)
  }
}

/** Asks without showing anything. Settles always: what can't be read counts as a refusal. */
export async function call<Q, R>(endpoint: Endpoint<Q, R>, ...[value]: Given<Q>): Promise<Reply<R>> {
  const encrypted = [endpoint.request.kind, endpoint.reply.kind].some(kind => kind === 'rsa' || kind === 'aes')
  try {
    // A reply is opened with the keys that its request went out under.
    const keys = encrypted ? await currentKeys() : undefined
    const body = await send(endpoint, value, keys)
    if (endpoint.reply.kind === 'text') return { ok: true, code: success, message: '', data: body as R }
    const envelope = read(body, endpoint.reply.kind, keys)
    if (!envelope?.code) return { ok: false, code: '', message: '服务暂时不可用，请稍后再试', data: null }
    const { code, message = '', data = null } = envelope
    return { ok: code === success, code, message, data: data as R }
  } catch (error) {
    if (!(error instanceof Unanswered)) console.error(error)
    const ended = error instanceof Unanswered && error.message === 'session ended'
    return {
      ok: false,
      code: '',
      message: ended ? '' : isOnline() ? '网络不给力，请稍后再试' : '请检查网络连接',
      data: null,
    }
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

/** Asks for data; a refusal or failure shows its message and gives undefined. */
export async function ask<Q, R>(endpoint: Endpoint<Q, R>, ...value: Given<Q>): Promise<R | undefined> {
  const reply = await call(endpoint, ...value)
  if (reply.ok) return reply.data
  if (!isSessionEnd(reply.code)) toast(reply.message)
  return undefined
}

/** As `ask`, but says nothing. */
export async function seek<Q, R>(endpoint: Endpoint<Q, R>, ...value: Given<Q>): Promise<R | undefined> {
  const reply = await call(endpoint, ...value)
  return reply.ok ? reply.data : undefined
}

/** A file or text of one of the platform's hosts; undefined when it doesn't arrive. */
export async function fetchFile<T>(address: string, fields?: Fields): Promise<T | undefined> {
  try {
    return (await _nget(address, fields)) as T
  } catch {
    return undefined
  }
}
