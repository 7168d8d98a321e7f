/*
 * Checks the shop card table by its results: how each list words a distance, which skin a card
 * wears, and how much width a service's name keeps beside its prices.
 */
import { expect, test } from 'vitest'
import type { FeaturedService, StoreListItem } from './api'
import { serviceNameWidth, storeCards, type StoreCardForm } from './store-card'
import { skinOf } from './skins'

// "list" cuts the fraction of metres where "search" rounds, so 999.6 becomes "1000m" there and not
// "1.00km". "older" divides whole metres without padding: 800.2 gives "0.8km".
test.each<[StoreCardForm, metres: number, string]>([
  ['list', 0, '0m'],
  ['list', 999.9, '999m'],
  ['list', 1000, '1.00km'],
  ['home', 1234.5, '1.23km'],
  ['list', 12345.678, '12.35km'],
  ['search', 999.6, '1000m'],
  ['new', 1000, '1.00km'],
  ['past', 350, '0.35km'],
  ['older', 1234.56, '1.234km'],
  ['older', 800.2, '0.8km'],
])('a %s card tells %s metres as %s', (form, metres, text) => {
  expect(storeCards[form].distance(metres)).toBe(text)
})

// The text "null" counts as no festival, so the style decides. Search cards ignore festivals.
test.each<[festival: string | null, style: string, list: string, search: string]>([
  ['春节', 'summer', 'springFestival', 'summer'],
  ['null', 'winter', 'winter', 'winter'],
  [null, '', '', ''],
  ['中秋', 'spring', 'routine', 'spring'],
])('festival %s and style %s dress a card as "%s", a found one as "%s"', (festival, style, list, search) => {
  const shop = { festival, style } as StoreListItem
  expect([skinOf(shop), storeCards.home.theme(shop), storeCards.search.theme(shop)]).toEqual([list, list, search])
})

// 99 and 59 take 20 units a character: 330 - 80 = 250. From 1,000,000 on, only the second price
// counts: 290 - 40 = 250. Below zero stays 0.
test.each([
  [99, 59, 250, 270],
  [99.9, 9.9, 190, 210],
  [1_000_000, 99, 250, 260],
  [123456.78, 99999.99, 0, 10],
])('beside %s and %s the name of a service has %s units, on wide cards %s', (price, discountPrice, narrow, wide) => {
  const item = { price, discountPrice } as FeaturedService
  expect([storeCards.list, storeCards.home].map(look => serviceNameWidth(item, look.service))).toEqual([narrow, wide])
})
