/*
 * Runs the request layer against a stubbed `fetch` that answers from the `answers` map and logs
 * each address and token in `sent`. Keys come from the back end's codecs and replies are closed
 * with them, so encrypted replies pass through real ciphers. Each test gets newly imported
 * modules, since the server keys and the last failure are held in module variables. A test sets
 * what an address answers, calls through `wire`, then judges the reply or the log.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { aesKey, rsaKey } from '../../backend/codecs'
import { getAesKey, jiami } from './codecs'
import { aes, get, listOf, plain, post } from './endpoint'

/** What each address answers: a body, or a status with one. */
const answers = new Map<string, string | [number, string]>()
const sent: { url: string; token: string | null }[] = []
let wire: typeof import('./ask')

beforeEach(async () => {
  sent.length = 0
  answers.clear()
  answers.set('/api/getAesKey', aesKey).set('/api/getSecretKey', rsaKey)
  vi.stubGlobal('navigator', { onLine: true })
  vi.stubGlobal('location', { href: 'http://app.example/' })
  vi.stubGlobal('fetch', async (url: string, { headers }: RequestInit) => {
    sent.push({ url, token: new Headers(headers).get('satoken') })
    const answer = answers.get(url) ?? [404, '404']
    const [status, body] = typeof answer === 'string' ? [200, answer] : answer
    return new Response(body, { status })
  })
  vi.resetModules() // no keys yet
  wire = await import('./ask')
})

const gateway = '<html><body>502 Bad Gateway</body></html>'
const closed = (envelope: object, key = aesKey) => jiami(encodeURIComponent(JSON.stringify(envelope)), key)
const list = get('/list', aes<number[] | null>())
const there = { code: '00000', message: '', data: [1] }

test.each([
  ['an error', [502, gateway]],
  ['a page', gateway],
  ['nothing', ''],
  ['an envelope', '{"code":"A0500","message":"busy","data":null}'],
] as [string, string | [number, string]][])('%s in the place of a key is not kept', async (_, broken) => {
  // No success is checked inside the loop: it would put keys in memory, and the second path would
  // not be fetched in the next round. `fetchKeys` keeps both keys or neither.
  for (const path of ['/api/getAesKey', '/api/getSecretKey']) {
    const key = answers.get(path)!
    answers.set(path, broken).set('/api/list', closed(there))
    expect((await wire.call(list)).ok).toBe(false)
    answers.set(path, key)
  }
  expect(await wire.call(list)).toMatchObject({ ok: true, data: [1] })
})

test('a key that fails once is asked for again, unseen', async () => {
  answers.set('/api/getAesKey', [502, gateway]).set('/api/list', closed(there))
  // Falls between the two tries: the first fails at once, the second follows after `pause(300)`.
  setTimeout(() => answers.set('/api/getAesKey', aesKey), 100)
  expect(await wire.call(list)).toMatchObject({ ok: true, data: [1] })
})

test('a reply under new keys is read, and asked for once more only when they do not open it', async () => {
  answers.set('/api/list', closed(there))
  await wire.call(list)
  const next = getAesKey()
  answers.set('/api/getAesKey', next).set('/api/list', closed(there, next))
  sent.length = 0
  expect(await wire.call(list)).toMatchObject({ ok: true, data: [1] })
  // `/api/list` stands here once: the body already received is read again with the new keys.
  expect(sent.map(({ url }) => url)).toEqual(['/api/list', '/api/getAesKey', '/api/getSecretKey'])
  sent.length = 0
  // A key that the server never hands out: the exchange brings back the same pair, so `newerKeys`
  // gives undefined and no second try is made.
  answers.set('/api/list', closed(there, getAesKey()))
  expect(await wire.call(list)).toMatchObject({ ok: false, message: '服务暂时不可用，请稍后再试' })
  expect(sent.filter(({ url }) => url === '/api/list')).toHaveLength(1) // the server has no other keys
})

test('a refusal always says something, whatever its status, and so does a session that ended inside a reply', async () => {
  answers.set('/api/save', [500, '{"code":"A0001","message":null}'])
  const { message } = await wire.call(post('/save', plain<null>()))
  expect(message).toBeTruthy()
  expect(wire.refusalText()).toBe(message)
  // Unlisted, so it answers 404 with a body that holds no code; `failed` then gets an empty code
  // and records no reason.
  await wire.call(post('/nowhere', plain<null>()))
  expect(wire.refusalText()).toBe('') // no answer is no refusal
  // `_get` doesn't look inside a closed body, so `ask` gets this as a refusal and shows its
  // message.
  answers.set('/api/list', closed({ code: 'B0002', message: '登录失效，请重新登录', data: null }))
  await wire.ask(list)
  const { notice } = await import('@/phone/feedback')
  expect(notice.value?.text).toBe('登录失效，请重新登录')
})

test('no page meets a list that is null or has gaps', async () => {
  const reply = (data: unknown) => answers.set('/api/rows', JSON.stringify({ code: '00000', data }))
  reply({ list: null, records: [1, null], getList: null, total: 0 })
  expect(await wire.ask(get('/rows', plain()))).toEqual({ list: [], records: [1], getList: [], total: 0 })
  for (const none of [null, {}]) {
    reply(none)
    expect(await wire.ask(get('/rows', listOf(plain())))).toEqual([])
  }
})

test('a file is what it should be or nothing, and only own hosts learn the session', async () => {
  // Imported after `vi.resetModules`, as `wire` was, to be the same instance that the requests
  // take their token from.
  const { token } = await import('./session')
  token.set('secret')
  answers.set('/data/cities', '{"A":["a"]}').set('/data/page', gateway).set('/data/error', [502, '{}'])
  answers.set('/data/refused', '{"code":"A0001","message":"","data":null}')
  answers.set('https://elsewhere.example/cities', '{"code":"B0001"}') // ends no session of ours
  const files = ['/data/cities', '/data/page', '/data/error', '/data/refused', 'https://elsewhere.example/cities']
  expect(await Promise.all(files.map(file => wire.fetchFile(file)))).toEqual([
    { A: ['a'] },
    undefined,
    undefined,
    undefined,
    undefined,
  ])
  // The order matches `files` because each request reaches `fetch` before its first await.
  expect(sent.map(({ token }) => token)).toEqual(['secret', 'secret', 'secret', 'secret', null])
  expect(token.get()).toBe('secret')
})
