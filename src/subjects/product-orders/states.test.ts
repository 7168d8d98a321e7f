import { expect, test } from 'vitest'
import { sizesOf } from './api'
import { lineState, pickupOf, type OrderList } from './states'

const order = (more: object = {}, buy: object = {}) => ({
  allSize: 2,
  allSurplusSize: 2,
  priceDifferenceAll: null,
  ...more,
  buy: { state: 0, pickUpCode: '0', returnGoods: 0, ...buy },
})
const line = { buyReturn: -1 as number | null, returnTag: -1, state: 0, productSize: 2, surplusSize: 2 }
const inAll = (of: (list: OrderList) => string | undefined) => (['use', 'all', 'complete', 'review'] as const).map(of)

test.each([
  ['untouched', order(), line, ['退货', '退货', '', '退货']],
  ['never returned', order(), { ...line, buyReturn: null }, ['', '退货', '', '退货']],
  ['not returnable', order(), { ...line, returnTag: 0 }, ['', '', '', '']],
  ['partly used', order({ allSurplusSize: 1 }), { ...line, surplusSize: 1 }, ['已使用:x1', '已使用:x1', '', '退货']],
  ['return asked for', order({}, { returnGoods: 1 }), { ...line, buyReturn: 0 }, ['退货中', '退货中', '', '退货中']],
  ['returned', order({ allSurplusSize: 0 }), { ...line, buyReturn: 1 }, ['已退货', '已退货', '', '已退货']],
  [
    'completed',
    order({ allSurplusSize: 0 }, { state: 2 }),
    { ...line, state: 2, surplusSize: 0 },
    ['已使用:x2', '已完成', '已完成', ''],
  ],
  [
    'returned, the rest completed',
    order({ allSurplusSize: 0 }, { state: 2 }),
    { ...line, buyReturn: 1, surplusSize: 0 },
    ['已退货', '已退货', '已退货', '已退货'],
  ],
])('a line: %s', (_, row, line, states) => {
  expect(inAll(list => lineState(list, row, line))).toEqual(states)
})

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

test('a line that was given back makes none of the others look used', () => {
  const returned = { ...line, buyReturn: 1, surplusSize: 0 }
  expect(sizesOf([line, returned])).toEqual({ allSize: 2, allSurplusSize: 2 })
  expect(sizesOf([returned])).toEqual({ allSize: 2, allSurplusSize: 0 })
})
