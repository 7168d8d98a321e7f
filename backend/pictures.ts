/** Pictures are drawn when they are asked for, by kind and name. */
import type { FastifyInstance } from 'fastify'
import { picture } from './picture'

/** Only what would end a part of the address, or the address in a list: replies stay as short as real ones. */
const escape = (text: string) => text.replace(/[%/?#&,+"'\s]/g, sign => encodeURIComponent(sign))
/** The address of a drawing: drawn('shop', '云杉美车'). */
export const drawn = (kind: string, name = '', words = '') =>
  `/pictures/drawn/${kind}/${escape(name || '-')}.svg${words && '?words=' + escape(words)}`

export function servePictures(app: FastifyInstance) {
  app.get<{ Params: { kind: string; name: string }; Querystring: { words?: string } }>(
    '/pictures/drawn/:kind/:name',
    (request, reply) => {
      const { kind, name } = request.params
      return reply
        .type('image/svg+xml')
        .header('cache-control', 'public, max-age=86400')
        .send(picture(kind, name.replace(/\.svg$/, '').replace(/^-$/, ''), request.query.words))
    },
  )
}
