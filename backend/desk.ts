/**
 * The other side of the counter: a page where a person plays the shops, the drivers, the payer and other users.
 * Tests press the same buttons over HTTP.
 */
import type { FastifyInstance } from 'fastify'

export interface DeskRow {
  id: string
  text: string
  /** Address of a picture to hold before the phone, or to save to its album. */
  picture?: string
  /** The next steps from here, by the words on their buttons. */
  steps?: Record<string, (() => unknown) | undefined>
}
const sections = new Map<string, () => DeskRow[]>()
/** Adds a section; its rows are asked for each time the page is drawn. */
export const desk = (title: string, rows: () => DeskRow[]) => void sections.set(title, rows)

const stepsOf = ({ steps = {} }: DeskRow) => Object.keys(steps).filter(step => steps[step])

const escape = (text: string) => text.replace(/[<>&"]/g, sign => `&#${sign.charCodeAt(0)};`)
const style = `body{max-width:60rem;margin:0 auto;padding:1rem;background:#f9f9f9;color:#333;font:16px/1.5 sans-serif}
h2{margin:1.5rem 0 .5rem;font-size:1.1rem}form{display:flex;gap:.5rem;align-items:center;padding:.6rem 1rem;background:#fff;border-bottom:1px solid #e6e6e6}
span{flex:1;white-space:pre-line}img{height:8rem;image-rendering:pixelated}button{padding:.4rem 1rem;border:0;border-radius:9rem;background:#d0311a;color:#fff;font:inherit;cursor:pointer}`

export function serveDesk(app: FastifyInstance) {
  const list = () => [...sections].map(([title, rows]) => ({ title, rows: rows() }))
  const wantsJson = (accept = '') => accept.includes('json')

  app.get('/desk', (request, reply) => {
    if (wantsJson(request.headers.accept))
      return list().map(({ title, rows }) => ({
        title,
        rows: rows.map(row => ({ id: row.id, text: row.text, steps: stepsOf(row) })),
      }))
    const drawRow = (title: string, row: DeskRow) =>
      `<form method="post"><input type="hidden" name="title" value="${escape(title)}"><input type="hidden" name="id" value="${escape(row.id)}"><span>${escape(row.text)}</span>${row.picture ? `<img src="${escape(row.picture)}" alt="">` : ''}${stepsOf(
        row,
      )
        .map(step => `<button name="step" value="${escape(step)}">${escape(step)}</button>`)
        .join('')}</form>`
    const body = list()
      .filter(({ rows }) => rows.length)
      .map(
        ({ title, rows }) =>
          `<h2 id="${escape(title)}">${escape(title)}</h2>${rows.map(row => drawRow(title, row)).join('')}`,
      )
      .join('')
    return reply
      .type('text/html; charset=utf-8')
      .send(
        `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><link rel="icon" href="/icon.svg"><title>柜台</title><style>${style}</style><h1>柜台</h1>${body || '<p>现在没有要处理的事。</p>'}`,
      )
  })

  app.post('/desk', async (request, reply) => {
    const { title = '', id, step = '' } = Object.fromEntries(new URLSearchParams(String(request.body)))
    const row = sections
      .get(title)?.()
      .find(r => r.id === id)
    const act = row?.steps?.[step]
    await act?.()
    // The page comes back at the same section, and without the button if the other side has gone on meanwhile.
    if (!wantsJson(request.headers.accept)) return reply.redirect(`/desk#${encodeURIComponent(title)}`, 303)
    return act ? { done: true } : reply.code(404).send({ message: `${title} / ${id} / ${step}: 没有这一步` })
  })
}
