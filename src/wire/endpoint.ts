/**
 * An endpoint is declared once, with how its request and its reply travel, and serves the app and the stand-in back
 * end alike. Node loads these declarations too: nothing here touches the browser.
 */
declare const carries: unique symbol
/** How a body travels, and what it carries. */
export interface Form<K extends string, T> {
  kind: K
  /** The reply is a list: itself, or in the field of that name. */
  list?: string
  [carries]?: T
}
// The marks let a build drop the endpoints that no page of a chunk uses.
/* @__NO_SIDE_EFFECTS__ */
const form =
  <K extends string>(kind: K) =>
  /* @__NO_SIDE_EFFECTS__ */
  <T>(): Form<K, T> => ({ kind })

/** Fields in the address. */
export const query = form('query')
/** One id at the end of the path: `get('/product/info/', tail(), …)` is asked with that id. */
export const tail = () => form('tail')<string | number>()
/** Plain JSON. */
export const plain = form('plain')
/** RSA long text of a JSON text or a bare id. */
export const rsa = form('rsa')
/** The same text without the quotes of a JSON text, sent as a form is. */
export const rsaForm = form('rsaForm')
/** AES: in a request with its one-time key in a header, in a reply under the server's key. */
export const aes = form('aes')
/** Form fields. */
export const fields = form('fields')
/** A bare text without an envelope. */
export const text = form('text')
/** A reply that is a list itself: what comes in its place, as null does, reads as an empty one. */
/* @__NO_SIDE_EFFECTS__ */
export const listOf = <K extends string, T>(rows: Form<K, T>, field = ''): Form<K, T[]> => ({
  kind: rows.kind,
  list: field,
})

export type RequestKind = 'query' | 'tail' | 'plain' | 'rsa' | 'rsaForm' | 'aes' | 'fields'
type ReplyForm<R> = Form<'plain' | 'rsa' | 'aes' | 'text', R>
export interface Endpoint<Q, R, K extends RequestKind = RequestKind> {
  method: 'GET' | 'POST'
  path: string
  request: Form<K, Q>
  reply: ReplyForm<R>
}

export function get<R>(path: string, reply: ReplyForm<R>): Endpoint<void, R, 'query'>
export function get<Q, R, K extends 'query' | 'tail'>(
  path: string,
  request: Form<K, Q>,
  reply: ReplyForm<R>,
): Endpoint<Q, R, K>
/* @__NO_SIDE_EFFECTS__ */
export function get(path: string, ...forms: Form<any, any>[]): Endpoint<any, any, any> {
  return { method: 'GET', path, request: forms.length > 1 ? forms[0]! : query(), reply: forms.at(-1)! }
}
/** With the form `query` the fields stand in the address and the body is an empty object. */
export function post<R>(path: string, reply: ReplyForm<R>): Endpoint<void, R, 'plain'>
export function post<Q, R, K extends RequestKind>(
  path: string,
  request: Form<K, Q>,
  reply: ReplyForm<R>,
): Endpoint<Q, R, K>
/* @__NO_SIDE_EFFECTS__ */
export function post(path: string, ...forms: Form<any, any>[]): Endpoint<any, any, any> {
  return { method: 'POST', path, request: forms.length > 1 ? forms[0]! : plain(), reply: forms.at(-1)! }
}

/** What every reply but a bare text holds. */
export interface Envelope<R = unknown> {
  code: string
  message: string
  data: R
}
export const success = '00000'
