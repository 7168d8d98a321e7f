/** Takes requests apart and puts replies together, each in the form that its endpoint declares. */
import type { FastifyInstance } from 'fastify'
import { success, type Endpoint, type Envelope, type RequestKind } from '@/wire/endpoint'
import { closeAes, closeRsa, openEnvelope, openLongText } from './codecs'
import { memberOf, type Member } from './members'

/** Values of a query or a form arrive as texts. */
type Arrived<Q, K> = K extends 'tail' ? string : K extends 'query' | 'fields' ? { [N in keyof Q]: string } : Q
interface Request<Q, U = Member> {
  user: U
  token: string
  fields: Q
  /** The opened body as it was written: a bare text may look like JSON. */
  body: string
}
type Result<R> = R | Said<R> | Promise<R | Said<R>>

class Refusal extends Error {
  constructor(
    message: string,
    readonly code: string,
    readonly data: unknown,
  ) {
    super(message)
  }
}
/** Ends the request with this message for the user. */
export function refuse(message: string, data: unknown = null, code = 'A0001'): never {
  throw new Refusal(message, code, data)
}
class Said<R> {
  constructor(
    readonly message: string,
    readonly data: R,
  ) {}
}
/** A success whose message matters. */
export const say = <R>(message: string, data: R) => new Said(message, data)

interface Entry {
  endpoint: Endpoint<any, any>
  open: boolean
  handler: (request: Request<any, any>) => unknown
}
const entries = new Map<string, Entry>()
const keyOf = (method: string, path: string) => `${method} ${path.replace(/\/$/, '')}`
function register(endpoint: Endpoint<any, any>, open: boolean, handler: Entry['handler']) {
  // A path that ends in an id keeps its last stroke, and so differs from the same path without one.
  const path = encodeURI(endpoint.path) // as it arrives
  const key = endpoint.request.kind === 'tail' ? `${endpoint.method} ${path}` : keyOf(endpoint.method, path)
  if (entries.has(key)) throw new Error(`two answers to ${key}`)
  entries.set(key, { endpoint, open, handler })
}
/** The entry for a path, and the id at its end where the endpoint has one. */
function find(method: string, path: string) {
  const entry = entries.get(keyOf(method, path))
  if (entry) return { entry, id: '' }
  const end = path.lastIndexOf('/') + 1
  return { entry: entries.get(`${method} ${path.slice(0, end)}`), id: decodeURIComponent(path.slice(end)) }
}

/** Answers members and visitors; without a session the request is refused. */
export function answer<Q, R, K extends RequestKind>(
  endpoint: Endpoint<Q, R, K>,
  handler: (request: Request<Arrived<Q, K>>) => Result<NoInfer<R>>,
) {
  register(endpoint, false, handler)
}
/** Answers also who has no session yet. */
export function answerAnyone<Q, R, K extends RequestKind>(
  endpoint: Endpoint<Q, R, K>,
  handler: (request: Request<Arrived<Q, K>, Member | undefined>) => Result<NoInfer<R>>,
) {
  register(endpoint, true, handler)
}

const seeds: (() => void)[] = []
/** Fills the demo world. It runs once all subjects are loaded, so that it can use what the others have. */
export const seed = (fill: () => void) => void seeds.push(fill)
export const fillWorld = () => seeds.splice(0).forEach(fill => fill())

/** One page of a list, by the page number that requests call `pageSize`; a page past the end is empty. */
export const pageOf = <T>(rows: T[], page: number | string | undefined, size = 10) => {
  const first = (Math.max(Number(page) || 1, 1) - 1) * size
  return rows.slice(first, first + size)
}

function parse(text: string) {
  try {
    return /^\s*[[{]/.test(text) ? JSON.parse(text) : text
  } catch {
    return text
  }
}
function openBody(kind: RequestKind, body: string, aesHeader: string) {
  if (kind === 'aes') return openEnvelope(body, aesHeader)
  if (kind === 'rsa') return openLongText(JSON.parse(body))
  return kind === 'rsaForm' ? openLongText(body) : body
}
function readFields(kind: Exclude<RequestKind, 'tail'>, body: string, query: object) {
  switch (kind) {
    case 'query':
      return query
    case 'fields':
      return { ...query, ...Object.fromEntries(new URLSearchParams(body)) }
    case 'rsa':
    case 'rsaForm':
    case 'aes':
      return parse(body)
    case 'plain':
      return { ...query, ...JSON.parse(body || '{}') }
  }
}

export function serveApi(app: FastifyInstance) {
  app.all('/api/*', async (request, reply) => {
    const url = new URL(request.url, 'http://here')
    const path = url.pathname.slice('/api'.length)
    const { entry, id } = find(request.method, path)
    if (!entry) {
      console.warn(`no answer to ${request.method} ${path}`)
      return reply.code(404).send({ code: 'A0404', message: '服务暂未开放', data: null })
    }
    const { endpoint, open, handler } = entry
    const token = String(request.headers.satoken ?? '')
    const user = memberOf(token)
    let envelope: Envelope
    if (!user && !open) {
      envelope = { code: token ? 'B0002' : 'B0001', message: '登录失效，请重新登录', data: null }
      return reply.send(envelope)
    }
    try {
      const query = Object.fromEntries(url.searchParams)
      const { kind } = endpoint.request
      const body = openBody(kind, String(request.body ?? ''), String(request.headers.aeskey ?? ''))
      const result = await handler({ user, token, fields: kind === 'tail' ? id : readFields(kind, body, query), body })
      if (endpoint.reply.kind === 'text') return reply.type('text/plain; charset=utf-8').send(String(result))
      const said = result instanceof Said ? result : new Said('操作成功', result)
      const { list } = endpoint.reply
      envelope = { code: success, message: said.message, data: (list ? { [list]: said.data } : said.data) ?? null }
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(`${request.method} ${path}:`, error)
      envelope =
        error instanceof Refusal
          ? { code: error.code, message: error.message, data: error.data }
          : { code: 'A0500', message: '服务器繁忙，请稍后再试', data: null }
    }
    const text = JSON.stringify(envelope)
    if (endpoint.reply.kind === 'plain') return reply.type('application/json; charset=utf-8').send(text)
    return reply.type('text/plain').send(endpoint.reply.kind === 'aes' ? closeAes(text) : closeRsa(text))
  })
}
