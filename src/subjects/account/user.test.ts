/*
 * Checks that overlapping reloads keep the newest record, with a mocked call whose answers the
 * test releases by hand.
 */
import { expect, test, vi } from 'vitest'
import { call } from '@/wire/ask'
import { reloadUser, user } from './user'

vi.mock('@/wire/ask', () => ({ call: vi.fn() }))

test('a slow answer from before a change brings nothing old back', async () => {
  const answers: ((nickname: string) => void)[] = []
  vi.mocked(call).mockImplementation(
    () => new Promise(done => answers.push(nickname => done({ ok: true, data: { nickname } } as never))),
  )
  const [early, late] = [reloadUser(), reloadUser()]
  answers[1]!('new')
  await late
  // The second request has set `shown` to 2; the first, numbered 1, is dropped and returns the
  // stored record.
  answers[0]!('old')
  expect((await early)?.nickname).toBe('new')
  expect(user.value?.nickname).toBe('new')
})
