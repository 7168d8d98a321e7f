/*
 * Encodes a post as its link does, then decodes it with the same key.
 */
import { expect, test } from 'vitest'
import { settings } from '@/settings'
import { jiemi } from '@/wire/codecs'
import { setAES } from './share'

test('a shared post can be read from its link', () => {
  const post = JSON.stringify({ discussTitle: '雨天 & 50%', discussContent: '<p>“慢”😀</p>' })
  const value = setAES(post)
  // A `+` in a query would be read as a space.
  expect(value).toMatch(/^[A-Za-z0-9]+=*$/)
  expect(jiemi(atob(value), settings.shareKey)).toBe(post)
})
