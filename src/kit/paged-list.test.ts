/*
 * Runs `usePagedList` and `useLoaded` against an array in memory or hand-made promises, and checks
 * what shows after deletions, overlapping requests, unreadable data and late answers. `server` is
 * filled with seven rows again before each test, so one test's changes don't reach the next. Some
 * calls start without being awaited, so that a later one meets them under way.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { changing, useLoaded } from './loaded'
import { rowsOf, usePagedList } from './paged-list'

interface Row {
  id: number
  record?: { id: number } | null
}
/** The back end's rows, in pages of three. */
let server: Row[]
const listOf = () =>
  usePagedList(async page => server.slice(page * 3 - 3, page * 3), { id: (row: Row) => (row.record ?? row).id })
const ids = (list: ReturnType<typeof listOf>) => list.rows.value.map(row => row.id)
beforeEach(() => {
  server = [1, 2, 3, 4, 5, 6, 7].map(id => ({ id }))
})

test('what was deleted hides no other row, and what arrives meanwhile shows no row twice', async () => {
  const list = listOf()
  await list.more()
  // Page 2 now holds 3, 4, 5; row 3 is known already, so only 4 and 5 are added.
  server.unshift({ id: 0 })
  await list.more()
  expect(ids(list)).toEqual([1, 2, 3, 4, 5])
  const drop = (id: number) => {
    server = server.filter(row => row.id !== id)
    return list.remove({ id })
  }
  // One row is missing, so the next request steps back a page and reads pages 2 and 3: [3, 5, 6]
  // and [7].
  await drop(4)
  await list.more()
  expect(ids(list)).toEqual([1, 2, 3, 5, 6, 7])
  server.push({ id: 8 }, { id: 9 }, { id: 10 })
  // Four rows gone at three a page make two pages to step back: pages 2 to 4 are read, and page 2
  // brings 8, 9, 10.
  await Promise.all([1, 2, 3, 5].map(drop)) // more than a page
  await list.again()
  expect(ids(list)).toEqual([6, 7, 8, 9, 10])
})

test('what is read anew while the next rows are on their way brings those, too', async () => {
  const list = listOf()
  await list.more()
  // Both refreshes find the list loading, so they read up to page 2, the last one asked for, and
  // not just page 1.
  await Promise.all([list.more(), list.refresh(), list.refresh()])
  expect(ids(list)).toEqual([1, 2, 3, 4, 5, 6])
})

test('a list of which all that came was deleted goes on', async () => {
  const list = listOf()
  await list.more()
  const late = list.refresh()
  const [first, ...others] = list.rows.value
  // The refresh under way still gets row 1 from `server`; the list has noted it as gone and drops
  // it from that answer.
  void list.remove(first!)
  await late
  expect(ids(list)).toEqual([2, 3])
  server = server.slice(3)
  // Removing the last row while the footer is 'more' restarts the list, and page 1 now begins with
  // 4.
  await Promise.all(others.map(list.remove))
  expect(ids(list)).toEqual([4, 5, 6])
})

// Missing rows count as an empty page, which ends the list; only undefined would be a failure.
test.each([
  ['null', null, []],
  ['without rows', { list: null }, []],
  ['with empty entries', { list: [null, { id: 1 }, { id: 2, record: null }] }, [1, 2]],
])('a list whose data is %s', async (_, data, expected) => {
  const list = usePagedList(async () => rowsOf(data as { list: Row[] } | null))
  await list.more()
  expect([list.rows.value.map(row => row.id), list.failed.value, list.fresh.value]).toEqual([expected, false, false])
})
test('entries that lack the record that they are known by are left out', async () => {
  // `id` throws on the null record; the list catches that and skips the entry.
  const list = usePagedList(async () => [{ record: null }, { record: { id: 1 } }], { id: row => row.record!.id })
  await list.more()
  expect(list.rows.value).toEqual([{ record: { id: 1 } }])
})

test('an answer that can not be read is a failure, and a later one mends it', async () => {
  // `attempt` logs what it catches, so the expected errors would fill the test output.
  vi.spyOn(console, 'error').mockReturnValue()
  let data: Row | null = null
  const list = usePagedList(async () => [data!.id])
  const record = useLoaded(async () => data)
  const broken = useLoaded(async () => data!.id)
  const all = () => Promise.all([list.more(), record.load(), broken.load()])
  const failed = () => [list, record, broken].map(one => one.failed.value)
  await all()
  expect(failed()).toEqual([true, true, true])
  data = { id: 1 }
  await all()
  expect(failed()).toEqual([false, false, false])
})

test('nobody waits for an answer that a later request has overtaken', async () => {
  // The first answer never settles: unless the second restart lets the first go, `Promise.all`
  // hangs.
  const answers = [new Promise<Row[]>(() => {}), Promise.resolve(server.slice(0, 1))]
  const list = usePagedList(() => answers.shift()!)
  await Promise.all([list.restart(), list.restart()])
  expect(list.rows.value).toHaveLength(1)
})

test('a total that comes with such an answer is not taken over', async () => {
  const late = new Promise<number>(done => setTimeout(done, 5, 1))
  const totals = [late, 2]
  let shown = 0
  const list = usePagedList(async (_, awaited) => {
    const total = await totals.shift()!
    // The late total 1 arrives when `awaited()` is already false, so `shown` keeps 2.
    if (awaited()) shown = total
    return server
  })
  void list.restart()
  await list.restart()
  await late
  expect(shown).toBe(2)
})

test.each(['before', 'during', 'first during'])('what was asked for %s a change does not undo it', async when => {
  const pause = (ms: number) => new Promise(done => setTimeout(done, ms))
  let collected = false
  let asked = 0
  async function ask() {
    asked++
    // Taken before the pause, so a request that went out before the change answers with the old
    // state.
    const answer = { collected }
    await pause(5)
    return answer
  }
  const shop = useLoaded(ask)
  const shops = usePagedList(async () => [await ask()])
  const read = () => Promise.all([shop.load(), shops.refresh()])
  if (when !== 'first during') await read()
  // Only 'before' starts reading ahead of the change; its outdated answer is thrown away and read
  // again.
  const early = when === 'before' && read()
  await pause(0)
  const change = changing(pause(20).then(() => (collected = true)))
  await (early || read())
  await change
  expect([shop.found.value, ...shops.rows.value]).toEqual([{ collected: true }, { collected: true }])
  if (when === 'first during') expect(asked).toBe(2) // forms that a second answer fills would lose what was typed
})
