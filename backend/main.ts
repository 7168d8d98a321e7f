/** Serves the built app and the stand-in back end on one port. */
import { readdir, readFile } from 'node:fs/promises'
import type { AddressInfo } from 'node:net'
import { networkInterfaces } from 'node:os'
import { dirname, extname, join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import { backend } from './server'

const folder = join(dirname(fileURLToPath(import.meta.url)), '../app')
const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
  '.json': 'application/json',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
}

/**
 * Read once at the start and served from memory, so a new build shows after a restart.
 */
const files = new Map<string, Buffer>()
for (const entry of await readdir(folder, { recursive: true, withFileTypes: true }))
  if (entry.isFile()) {
    const path = join(entry.parentPath, entry.name)
    // Keys are request paths: assets/app.js inside the folder becomes /assets/app.js, with Windows
    // backslashes turned round.
    files.set('/' + relative(folder, path).replaceAll('\\', '/'), await readFile(path))
  }

const app = await backend()
// Reached when no route of the back end matches, so those routes win over built files of the same
// path.
app.setNotFoundHandler((request, reply) => {
  const path = decodeURIComponent(request.url.split('?')[0]!)
  // Addresses of pages have no ending; they all start the app.
  const name = extname(path) ? path : '/index.html'
  const plain = files.get(name)
  if (!plain || request.method !== 'GET') return reply.code(404).type('text/plain').send('404')
  // The .br twin is sent to clients that accept it, while the type still comes from the plain
  // name; without a twin the plain file goes out.
  const packed = request.headers['accept-encoding']?.includes('br') ? files.get(name + '.br') : undefined
  if (packed) reply.header('content-encoding', 'br')
  return reply
    .type(types[extname(name)] ?? 'application/octet-stream')
    .header('vary', 'accept-encoding')
    .header('cache-control', path.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache')
    .send(packed ?? plain)
})

await app.listen({ port: Number(process.env.PORT ?? 5180), host: '0.0.0.0' })
/**
 * PORT may be 0, and the system then picks a free port, so the real one is read back from the
 * socket.
 */
const { port } = app.server.address() as AddressInfo
const near = Object.values(networkInterfaces())
  .flat()
  .find(net => net?.family === 'IPv4' && !net.internal)
console.log(`\n  App    http://localhost:${port}${near ? `   (phones nearby: http://${near.address}:${port})` : ''}`)
console.log(`  Desk   http://localhost:${port}/desk\n`)
