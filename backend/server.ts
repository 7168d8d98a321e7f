/** The stand-in for every outside service: API, web hosts, uploads, pictures, pushes, messaging, and the desk. */
import './clock' // before anything reads the time
import Fastify, { type FastifyInstance } from 'fastify'
import { brotliCompressSync, constants } from 'node:zlib'
import { serveDesk } from './desk'
import { serveHosts } from './hosts'
import { serveMessaging } from './messaging'
import { servePayments } from './payments'
import { servePictures } from './pictures'
import { servePlaces } from './subjects/places'
import { servePushes } from './push'
import { serveTiles } from './tiles'
import { serveUploads } from './uploads'
import { fillWorld, serveApi } from './wire'

// Each subject registers its answers, files and desk sections when it is loaded.
import.meta.glob(['./**/*.ts', '!./main.ts', '!./server.ts', '!./**/*.test.ts'], { eager: true })
fillWorld()

const prefixes = [
  'api',
  'web',
  'download',
  'data',
  'pictures',
  'upload',
  'uploads',
  'address',
  'tiles',
  'push',
  'im',
  'monitor',
  'desk',
  'pay',
]
/** Whether an address belongs to the stand-in; the others are the app's own. */
export const answers = (url: string) => prefixes.includes(url.split(/[/?]/)[1]!)

/** Replies shrink as the real services' do; an encrypted text still loses its base64 overhead. */
function compress(accept: string | undefined, payload: unknown) {
  if (typeof payload !== 'string' || payload.length < 1000 || !accept?.includes('br')) return undefined
  return brotliCompressSync(payload, { params: { [constants.BROTLI_PARAM_QUALITY]: 4 } })
}

let running: Promise<FastifyInstance> | undefined
export function backend() {
  running ??= (async () => {
    const app = Fastify({ bodyLimit: 25 * 1024 * 1024, forceCloseConnections: true })
    // The app sends an empty body and bare ciphertext as JSON: every body is read as text, and parsed by its endpoint.
    app.removeAllContentTypeParsers()
    app.addContentTypeParser(
      ['application/json', 'application/x-www-form-urlencoded', 'text/plain'],
      { parseAs: 'string' },
      (_request, body, done) => done(null, body),
    )
    app.addHook('onSend', async (request, reply, payload) => {
      const packed = compress(request.headers['accept-encoding'], payload)
      if (!packed) return payload
      reply.header('content-encoding', 'br').header('vary', 'accept-encoding').removeHeader('content-length')
      return packed
    })
    for (const serve of [
      serveApi,
      serveUploads,
      servePictures,
      serveHosts,
      servePlaces,
      serveTiles,
      servePushes,
      serveMessaging,
      servePayments,
      serveDesk,
    ])
      serve(app)
    return app
  })()
  return running
}
