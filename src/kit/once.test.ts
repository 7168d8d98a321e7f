/*
 * Plays scripted replies and looks through `sendsOnce` and checks what the caller hears. A reply
 * without a code leaves the thing in doubt, so the next try looks before it sends.
 */
import { expect, test } from 'vitest'
import type { Reply } from '@/wire/ask'
import { sendsOnce } from './once'

const done: Reply<string> = { ok: true, code: '00000', message: '', data: 'new' }
const refused: Reply<string> = { ok: false, code: 'A0400', message: '您已申请过退款', data: null }
const silent: Reply<string> = { ok: false, code: '', message: '网络不给力，请稍后再试', data: null }
const there = ['there']

// Columns: name, replies to sends, answers to looks, what the tries hear. An `undefined` look ends
// a try without sending, so `done` stays queued for the third.
test.each([
  ['done', [done], [], ['new']],
  ['refused, then anew', [refused, done], [], ['您已申请过退款', 'new']],
  ['silent and arrived', [silent], [there], ['网络不给力，请稍后再试', 'there']],
  ['silent and lost', [silent, done], [[]], ['网络不给力，请稍后再试', 'new']],
  ['silent, and nobody can tell', [silent, done], [undefined, []], [silent.message, silent.message, 'new']],
  ['refused after silence, since it arrived late', [silent, refused], [[], there], [silent.message, 'there']],
  ['refused after silence, for good', [silent, refused], [[], []], [silent.message, refused.message]],
] as [string, Reply<string>[], (string[] | undefined)[], string[]][])('%s', async (_, replies, looks, heard) => {
  const once = sendsOnce()
  for (const expected of heard) {
    const reply = await once(
      'thing',
      async () => replies.shift()!,
      async () => looks.shift(),
    )
    expect(reply.ok ? reply.data : reply.message).toBe(expected)
  }
  // A send or look that didn't happen would leave its entry in the queue.
  expect(replies.length + looks.length).toBe(0)
})

test('what went out in between leaves the first thing in doubt', async () => {
  const once = sendsOnce()
  const say = (thing: string, reply: Reply<string>) =>
    once(
      thing,
      async () => reply,
      async () => there,
    )
  // Success clears only 'second', so the last call looks, finds `there` and doesn't send.
  await say('first', silent)
  await say('second', done)
  expect(await say('first', done)).toMatchObject({ data: 'there' })
})
