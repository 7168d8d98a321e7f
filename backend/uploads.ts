/** Keeps uploaded pictures, sounds and videos as long as it runs. */
import multipart from '@fastify/multipart'
import type { FastifyInstance } from 'fastify'

interface Upload {
  type: string
  body: Buffer
}
const uploads = new Map<string, Upload & { still?: Upload }>()
let last = 0
/** The address under which it is to be had; a video's first frame is asked for there with a query. */
export function keepUpload(type: string, body: Buffer, still?: Upload) {
  const name = `${++last}.${type.split('/')[1]!.replace(/\W.*/, '')}`
  uploads.set(name, { type, body, still })
  return `/uploads/${name}`
}

export function serveUploads(app: FastifyInstance) {
  void app.register(multipart, { limits: { fileSize: 20 * 1024 * 1024 } })
  for (const path of ['/upload/img/fileUploadYaSuo', '/upload/img/fileUploadList'])
    app.post(path, async request => {
      const part = await request.file()
      if (!part || !part.mimetype.startsWith('image/')) return { code: 'A0001', message: '请上传图片', data: null }
      const data = [keepUpload(part.mimetype, await part.toBuffer())]
      return { code: '00000', message: '上传成功', data }
    })
  app.get<{ Params: { name: string }; Querystring: { 'x-oss-process'?: string } }>(
    '/uploads/:name',
    (request, reply) => {
      const kept = uploads.get(request.params.name)
      const found = request.query['x-oss-process']?.startsWith('video/snapshot') ? kept?.still : kept
      if (!found) return reply.code(404).send('404')
      // An uploaded drawing could hold a script, ask for passwords, or lead on
      reply.type(found.type).header('content-security-policy', "default-src 'none'; style-src 'unsafe-inline'; sandbox")
      // Players ask for parts, and some play nothing that doesn't come so.
      const part = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '')
      reply.header('accept-ranges', 'bytes')
      if (!part) return reply.send(found.body)
      const size = found.body.length
      const [first, end] = [Number(part[1]), Math.min(Number(part[2] || size - 1), size - 1)]
      if (first > end) return reply.code(416).header('content-range', `bytes */${size}`).send()
      return reply
        .code(206)
        .header('content-range', `bytes ${first}-${end}/${size}`)
        .send(found.body.subarray(first, end + 1))
    },
  )
}
