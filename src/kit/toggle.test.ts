/*
 * Drives toggle through taps whose send never answers: each takes the next refusal from its list,
 * and the mocked refusalText hands that one back to toggle.
 */
import { expect, test, vi } from 'vitest'
import { toggle } from './toggle'

let refusal = ''
vi.mock('@/wire/ask', () => ({ refusalText: () => refusal }))

const silence = ''
test.each([
  ['refused twice', ['评论已删除', '评论已删除'], [false, false]],
  ['refused after silence, since it has arrived', [silence, '您已经点过赞了'], [false, true]],
  ['refused once it stands', [silence, '您已经点过赞了', '评论已删除'], [false, true, true]],
])('%s', async (_, refusals, shown) => {
  const post = { liked: false }
  const like = toggle<typeof post>(
    async () => void (refusal = refusals.shift()!),
    post => (post.liked = !post.liked),
  )
  for (const liked of shown) {
    // Awaited one by one, since a tap during another's sending returns false without sending.
    await like(post)
    expect(post.liked).toBe(liked)
  }
})
