import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import type { CartLine } from './api'
import { useCounts } from './counts'

/** What was sent, as "line:count"; each answer waits until it is given. */
const sent: string[] = []
let replies: ((code?: string) => void)[] = []
/** What a deletion answers. */
let deleted: string | undefined
vi.mock('@/wire/ask', () => ({
  call: (_: unknown, { cartId, productSize }: CartLine) => {
    sent.push(`${cartId}:${productSize}`)
    return new Promise(done => replies.push(code => done({ ok: !code, code })))
  },
  ask: async () => deleted,
}))
async function reply(code?: string) {
  // Swapped out before the timers run: a request that an answer sets off, such as 'a:1' after
  // 'a:2', stays open for the next `reply()`.
  const now = replies
  replies = []
  now.forEach(done => done(code))
  await vi.advanceTimersByTimeAsync(0)
}

test('quick taps go out once, each line for itself, and the newest count last', async () => {
  vi.useFakeTimers()
  const refusals: boolean[] = []
  const { save, settle, read } = effectScope().run(() => useCounts(1000, ({ ok }) => refusals.push(!ok)))!
  const [first, second] = ['a', 'b'].map(cartId => ({ cartId, productSize: 5 }) as CartLine)
  const change = (line: CartLine, count: number) => {
    line.productSize = count
    save(line)
  }
  change(first!, 4)
  change(first!, 3)
  await vi.advanceTimersByTimeAsync(600)
  change(second!, 6)
  // Restarts the wait for 'a' at 600 ms, so both lines are due at 1600; 'b' goes first because its
  // timer was set first.
  change(first!, 2)
  await vi.advanceTimersByTimeAsync(999)
  expect(sent).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(sent).toEqual(['b:6', 'a:2'])

  // A purchase waits for what is on its way and for what still waits
  change(first!, 1)
  const settled = settle()
  // 'a:2' is still unanswered, so `settle` only marks the line as due; 'a:1' follows in the same
  // loop after the answer.
  expect(sent).toHaveLength(2)
  await reply()
  expect(sent).toEqual(['b:6', 'a:2', 'a:1'])
  await reply('A0400')
  expect(await settled).toBe(false)
  expect(refusals).toEqual([false, true])
  expect(await settle()).toBe(true)

  // A cart that is read while a count changes is read again
  const load = vi.fn(async () => {
    // Changing the count during the first load makes `read` settle and load again, hence 'b:7'
    // without the delay and a result of 2.
    if (load.mock.calls.length === 1) change(second!, 7)
    return load.mock.calls.length
  })
  const found = read(load)
  await vi.advanceTimersByTimeAsync(0)
  expect(sent.at(-1)).toBe('b:7')
  await reply()
  expect(await found).toBe(2)
})

test('the count of a line that is deleted goes out only when the line stays', async () => {
  vi.useFakeTimers()
  const { save, deleteLines, settle } = effectScope().run(() => useCounts(1000, () => {}))!
  const line = { cartId: 'c', productSize: 3 } as CartLine
  for (const [answer, count] of [
    ['删除成功', 0],
    [undefined, 1],
  ] as const) {
    sent.length = 0
    deleted = answer
    save(line)
    await deleteLines(['c'])
    // Not awaited, since nobody answers the request; `sent` is filled before `settle` first
    // pauses.
    void settle()
    expect(sent).toHaveLength(count)
  }
})
