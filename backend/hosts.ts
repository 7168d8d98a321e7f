/** The pages, texts and data files of the platform's other hosts. */
import type { FastifyInstance } from 'fastify'

type Host = 'web' | 'download' | 'data' | 'pictures'
interface File {
  type: string
  body: (query: URLSearchParams) => string | Buffer
}
const files = new Map<string, File>()
const types: Record<string, string> = {
  html: 'text/html; charset=utf-8',
  txt: 'text/plain; charset=utf-8',
  json: 'application/json; charset=utf-8',
  mp3: 'audio/mpeg',
  svg: 'image/svg+xml',
}

/** Puts a file on a host; its type comes from the name unless given. */
export function file(host: Host, path: string, body: string | Buffer | File['body'], type?: string) {
  const ending = path.split('.').pop()!
  files.set(`/${host}${path}`, {
    type: type ?? types[ending] ?? 'application/octet-stream',
    body: typeof body === 'function' ? body : () => body,
  })
}
/** A plain page in the app's own look. */
export const webPage = (title: string, content: string) =>
  `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1"><title>${title}</title>
<style>body{margin:0;padding:20px;background:#fff;color:#333;font:16px/1.7 -apple-system,'PingFang SC','Noto Sans CJK SC',sans-serif}h1{margin:0 0 12px;font-size:20px}h2{margin:28px 0 8px;font-size:17px}p{margin:0 0 12px}p,li{color:#666}a{text-decoration:none}img{max-width:100%;margin-bottom:8px;border-radius:8px}button{display:block;width:100%;height:46px;margin-top:16px;border:0;border-radius:99px;background:linear-gradient(90deg,#d6371d,#e84a2f);color:#fff;font-family:inherit;font-size:18px;font-weight:600}button.plain{background:#f3f3f3;color:#333}button.soft{background:#fff4f1;color:#d0311a}</style>
<h1>${title}</h1>${content}</html>`

/** What it copies is given as the page's script writes it. The browser's clipboard itself is there on safe addresses only. */
export const copyButton = (name: string, text: string, done: string, look = '') =>
  `<button class="${look}" onclick="const t=document.createElement('textarea');t.value=${text};this.after(t);t.select();if(document.execCommand('copy'))this.textContent='${done}';t.remove()">${name}</button>`

export function serveHosts(app: FastifyInstance) {
  for (const host of ['web', 'download', 'data', 'pictures'] satisfies Host[])
    app.get(`/${host}/*`, (request, reply) => {
      const [path = '', query] = request.url.split('?')
      const found = files.get(decodeURIComponent(path))
      if (!found) return reply.code(404).type('text/plain').send('404')
      return reply.type(found.type).send(found.body(new URLSearchParams(query)))
    })
}
