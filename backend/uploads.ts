/** Keeps uploaded pictures as long as it runs. */
import multipart from '@fastify/multipart'
import type { FastifyInstance } from 'fastify'

const uploads = new Map<string, { type: string; body: Buffer }>()
let last = 0

export function serveUploads(app: FastifyInstance) {
  void app.register(multipart, { limits: { fileSize: 20 * 1024 * 1024 } })
  for (const path of ['/upload/img/fileUploadYaSuo', '/upload/img/fileUploadList'])
    app.post(path, async request => {
      const part = await request.file()
      if (!part || !part.mimetype.startsWith('image/')) return { code: 'A0001', message: '请上传图片', data: null }
      const name = `${++last}.${part.mimetype.split('/')[1]!.replace(/\W.*/, '')}`
      uploads.set(name, { type: part.mimetype, body: await part.toBuffer() })
      return { code: '00000', message: '上传成功', data: [`/uploads/${name}`] }
    })
  app.get<{ Params: { name: string } }>('/uploads/:name', (request, reply) => {
    const found = uploads.get(request.params.name)
    if (!found) return reply.code(404).send('404')
    // An uploaded drawing could hold a script
    return reply
      .type(found.type)
      .header('content-security-policy', "default-src 'none'; style-src 'unsafe-inline'")
      .send(found.body)
  })
}
