import { expect, test } from 'vitest'
import { feedAd, listAd } from './api'

const ads = ['A', 'B', 'C']
/** The places after which advertisements stand, with their names: "5A" is A after the fifth shop. */
const places = (shops: number, ad: (at: number) => string | undefined) =>
  Array.from({ length: shops }, (_, at) => ad(at) && `${at + 1}${ad(at)}`)
    .filter(Boolean)
    .join(' ')

test.each([
  [9, '', '5A'],
  [10, '5A', '5A 10B'],
  [18, '5A', '5A 10B 15C'],
  [19, '5A 15B', '5A 10B 15C'],
  [30, '5A 15B 25C', '5A 10B 15C'],
])('among %s shops the feed has "%s", a list "%s"', (shops, feed, list) => {
  expect(places(shops, at => feedAd(ads, at, shops))).toBe(feed)
  expect(places(shops, at => listAd(ads, at))).toBe(list)
})
