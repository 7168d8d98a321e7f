/** Pushes: an event stream for each open window of a device. What is sent while nobody listens waits for the next connection. */
import type { ServerResponse } from 'node:http'
import type { FastifyInstance } from 'fastify'
import type { Member } from './members'

const streams = new Map<string, Set<ServerResponse>>()
const waiting = new Map<string, string[]>()

function send(device: string, event: string) {
  const open = streams.get(device)
  if (open?.size) open.forEach(stream => stream.write(event))
  else waiting.set(device, [...(waiting.get(device) ?? []), event].slice(-20))
}

/** Tells a member's phone that something has changed; the code says what. */
export function push(to: Member, code: number | string, title: string, content: string) {
  if (!to.device) return
  const message = { title, content, payload: { payloads: JSON.stringify({ data: code }) } }
  send(to.device, `data: ${JSON.stringify(message)}\n\n`)
}
/** An event of the messaging service, on the same line. */
export const tell = (device: string, name: string, data: unknown = {}) =>
  send(device, `event: ${name}\ndata: ${JSON.stringify(data)}\n\n`)

/** The same for phones that listen now: later it would be out of date. */
export const tellConnected = (device: string, name: string) => {
  if (streams.get(device)?.size) tell(device, name)
}

export function servePushes(app: FastifyInstance) {
  app.get<{ Querystring: { cid: string } }>('/push', (request, reply) => {
    const { cid } = request.query
    reply.hijack()
    const stream = reply.raw
    stream.writeHead(200, { 'content-type': 'text/event-stream', 'cache-control': 'no-cache' })
    stream.write(':\n\n')
    const open = streams.get(cid) ?? new Set()
    streams.set(cid, open.add(stream))
    waiting.get(cid)?.forEach(event => stream.write(event))
    waiting.delete(cid)
    request.raw.on('close', () => open.delete(stream))
  })
}
