/**
 * Street maps of a town that goes on for ever. It is laid out on a grid of blocks that is then bent, so that streets,
 * parks and rivers meet at the edges of the pictures and keep their places on every zoom.
 */
import type { FastifyInstance } from 'fastify'

const tileSize = 256
/** From this zoom on every street is drawn; a block is then 64 points wide. */
const closeUp = 16
const blocksAcross = (tileSize / 64) * 2 ** closeUp

type Point = readonly [x: number, y: number]
const waveX = (y: number) => 5 * Math.sin(y / 31) + 24 * Math.sin(y / 190 + 1)
const waveY = (x: number) => 5 * Math.sin(x / 37) + 20 * Math.sin(x / 230)
const bend = (x: number, y: number): Point => [x + waveX(y), y + waveY(x)]
/** The place on the grid that is bent to this one; each round comes closer. */
function straighten(bentX: number, bentY: number): Point {
  let [x, y] = [bentX, bentY]
  for (let round = 0; round < 6; round++) [x, y] = [bentX - waveX(y), bentY - waveY(x)]
  return [x, y]
}

/** Always the same number from 0 to 1 for the same place. */
function chance(x: number, y: number, kind: number) {
  let n = Math.imul(x, 374761393) ^ Math.imul(y, 668265263) ^ Math.imul(kind, 1274126177)
  n = Math.imul(n ^ (n >>> 13), 1274126177)
  return ((n ^ (n >>> 16)) >>> 0) / 2 ** 32
}
/** Streets aren't evenly spaced. */
const street = (n: number, kind: number) => n + (chance(n, 0, kind) - 0.5) * 0.45
/** A place in a block: whole numbers are its streets. */
function inTown(x: number, y: number) {
  const between = (at: number, kind: number) => {
    const n = Math.floor(at)
    return street(n, kind) + (street(n + 1, kind) - street(n, kind)) * (at - n)
  }
  return bend(between(x, 1), between(y, 2))
}
/** How often a street's number can be halved: 0 for a lane, more for the great roads. */
const rank = (n: number) => (n === 0 ? 20 : 31 - Math.clz32(n & -n))
/** These lead over parks and rivers. */
const greatRoad = 4
const widths = [3, 4.5, 7, 10]
const riverEvery = 104
const river = (n: number, x: number) => bend(x, n * riverEvery + 29 + 17 * Math.sin(x / 59 + n) + 5 * Math.sin(x / 17))

export function tile(zoom: number, column: number, row: number) {
  const scale = (tileSize * 2 ** zoom) / blocksAcross
  /** Farther out only every second, fourth… street is drawn. */
  const step = 2 ** Math.max(0, closeUp - zoom)
  const half = tileSize / scale / 2
  const [middleX, middleY] = straighten((column * 2 + 1) * half, (row * 2 + 1) * half)
  /** Multiples of a number that cover the picture, and some more for what leans in from outside. */
  const cover = (middle: number, every: number) => {
    const first = Math.floor((middle - half * 1.35) / every) - 1
    const last = Math.ceil((middle + half * 1.35) / every) + 1
    return Array.from({ length: last - first + 1 }, (_, k) => (first + k) * every)
  }
  const at = ([x, y]: Point) =>
    `${(x * scale - column * tileSize).toFixed(1)} ${(y * scale - row * tileSize).toFixed(1)}`
  const shape = (...corners: Point[]) => `M${corners.map(corner => at(inTown(...corner))).join('L')}Z`

  const xs = cover(middleX, step)
  const ys = cover(middleY, step)
  const streets = widths.map(() => '')
  const roads = widths.map(() => '')
  let houses = ''
  for (const x of xs)
    for (const y of ys) {
      for (const [number, kind, next] of [
        [x, 3, inTown(x, y + step)],
        [y, 4, inTown(x + step, y)],
      ] as const) {
        const width = Math.min(rank(number) - rank(step), widths.length - 1)
        // Some lanes end at a crossing.
        if (width === 0 && chance(x, y, kind) < 0.25) continue
        const kept = rank(number) < greatRoad ? streets : roads
        kept[width] += `M${at(inTown(x, y))}L${at(next)}`
      }
      if (zoom >= closeUp)
        for (const [k, left] of [0.2, 0.54].entries()) {
          const [right, top, bottom] = [left + 0.26, 0.2 + chance(x, y, 5 + k) * 0.2, 0.8]
          houses += shape([x + left, y + top], [x + right, y + top], [x + right, y + bottom], [x + left, y + bottom])
        }
    }

  let parks = ''
  if (zoom >= closeUp - 4)
    for (const x of cover(middleX, 8))
      for (const y of cover(middleY, 8)) {
        if (chance(x, y, 7) > 0.09) continue
        const [right, bottom] = [x + (chance(x, y, 8) < 0.5 ? 4 : 8), y + 8]
        parks += shape([x, y], [right, y], [right, bottom], [x, bottom])
      }
  const bank = Math.max(step / 4, 4)
  const riversApart = riverEvery * 2 ** Math.max(0, 11 - zoom)
  const turns = cover(middleX, bank)
  const course = (n: number) => 'M' + turns.map(x => at(river(n, x))).join('L')
  const rivers = cover(middleY, riversApart).map(y => course(y / riverEvery))

  const grow = Math.max(1, 2 ** ((zoom - closeUp) * 0.7))
  const drawn = (paths: string[]) =>
    paths.map((path, k) => path && `<path d="${path}" stroke-width="${(widths[k]! * grow).toFixed(1)}"/>`).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${tileSize}" height="${tileSize}" stroke-linecap="round" stroke-linejoin="round">
<rect width="100%" height="100%" fill="#f3f1ec"/><path d="${houses}" fill="#eae7df"/>
<g stroke="#fff">${drawn(streets)}</g>
<path d="${parks}" fill="#ddebd3" stroke="#ddebd3" stroke-width="4"/>
<path d="${rivers.join('')}" fill="none" stroke="#cde5f2" stroke-width="${Math.max(2, 2.6 * scale).toFixed(1)}"/>
<g stroke="#fff">${drawn(roads)}</g></svg>`
}

export function serveTiles(app: FastifyInstance) {
  app.get<{ Params: Record<'zoom' | 'column' | 'row', string> }>('/tiles/:zoom/:column/:row', (request, reply) => {
    const { zoom, column, row } = request.params
    return reply
      .type('image/svg+xml')
      .header('cache-control', 'public, max-age=86400')
      .send(tile(Number(zoom), Number(column), Number.parseInt(row)))
  })
}
