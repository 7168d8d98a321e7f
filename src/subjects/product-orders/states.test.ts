/*
 * Tables of what an order and its lines offer in the four lists. Each row overrides a few fields
 * of the base `order` or `line`, and its expected array follows the order in which `inAll` asks.
 */
import { expect, test } from 'vitest'
import { sizesOf } from './api'
import { lineState, pickupOf, type OrderList } from './states'

/**
 * `buy` stands after the spread: its overrides must come as the second argument, since one within
 * `more` would be replaced.
 */
const order = (more: object = {}, buy: object = {}) => ({
  allSurplusSize: 2,
  priceDifferenceAll: null,
  ...more,
  buy: { state: 0, pickUpCode: '0', returnGoods: 0, ...buy },
})
const line = { buyReturn: -1, returnTag: -1, state: 0, productSize: 2, surplusSize: 2 }
const inAll = (of: (list: OrderList) => string | undefined) => (['use', 'all', 'complete', 'review'] as const).map(of)

// Partly used: 2 bought less 1 left gives x1, but the review list looks only at the line's own
// state, 0, and still offers the return.
test.each([
  ['untouched', 0, {}, ['退货', '退货', '', '退货']],
  ['never returned', 0, { buyReturn: null }, ['', '退货', '', '退货']],
  ['not returnable', 0, { returnTag: 0 }, ['', '', '', '']],
  ['partly used', 0, { surplusSize: 1 }, ['已使用:x1', '已使用:x1', '', '退货']],
  ['return asked for', 0, { buyReturn: 0 }, Array(4).fill('退货中')],
  ['completed', 2, { state: 2, surplusSize: 0 }, ['已使用:x2', '已完成', '已完成', '']],
  ['returned, the rest completed', 2, { state: 2, buyReturn: 1, surplusSize: 0 }, Array(4).fill('已退货')],
])('a line: %s', (_, state, more, states) => {
  expect(inAll(list => lineState(list, { state }, { ...line, ...more }))).toEqual(states)
})

// With nothing left, "use" still gives "take": only "all" looks at `allSurplusSize`.
test.each([
  ['to collect', order(), ['take', 'take', undefined, undefined]],
  ['with a code', order({}, { pickUpCode: '306184' }), ['cancel', 'cancel', undefined, undefined]],
  [
    'a fen to pay',
    order({ priceDifferenceAll: 0.01 }, { pickUpCode: '306184' }),
    [...Array(3).fill('difference'), undefined],
  ],
  ['being returned', order({}, { returnGoods: 1 }), Array(4).fill(undefined)],
  ['nothing left', order({ allSurplusSize: 0 }), ['take', undefined, undefined, undefined]],
  ['completed', order({}, { state: 2 }), ['take', undefined, undefined, undefined]],
])('an order: %s', (_, row, ways) => {
  expect(inAll(list => pickupOf(list, row))).toEqual(ways)
})

// Counted in, the returned line would make it 4 bought and 2 left. Alone, it is counted after all:
// 2 and 0.
test('a line that was given back makes none of the others look used', () => {
  const returned = { ...line, buyReturn: 1, surplusSize: 0 }
  expect(sizesOf([line, returned])).toEqual({ allSize: 2, allSurplusSize: 2 })
  expect(sizesOf([returned])).toEqual({ allSize: 2, allSurplusSize: 0 })
})
