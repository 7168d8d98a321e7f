/*
 * Covers the shapes in which a topic's pictures arrive, and the marks for following and liking.
 */
import { expect, test } from 'vitest'
import * as articles from '@/subjects/articles/api'
import { isFollowed, picturesOf } from './api'

// JSON text is parsed and read again, so a quoted address loses its quotes; broken JSON gives no
// pictures.
test.each([
  [undefined, []],
  ['', []],
  ['/1.png', ['/1.png']],
  ['/1.png,/2.png', ['/1.png', '/2.png']],
  ['["/1.png","/2.png"]', ['/1.png', '/2.png']],
  ['"/1.png"', ['/1.png']],
  ['[broken', []],
  [['/1.png', ''], ['/1.png']],
])('the pictures in %j', (discussImage, pictures) => {
  expect(picturesOf({ discussImage })).toEqual(pictures)
})

test('marks mean the opposite on topics and on articles', () => {
  // Only 0 means not followed, so null counts as followed.
  expect([0, 1, 2, null].map(relation => isFollowed({ relation }))).toEqual([false, true, true, true])
  expect([0, 1, 2].map(relation => articles.isFollowed({ relation }))).toEqual([true, false, true])
  expect([0, 1, 2].map(praiseStatus => articles.isLiked({ praiseStatus }))).toEqual([true, false, false])
})
