/*
 * Holds the step tables of both kinds of drive orders against what the lists, the routes and the
 * payment make of them. The kinds are spelled out state by state because one number differs in
 * meaning: 5 waits for payment when a car is fetched, and is completed when it is brought back.
 */
import { expect, test } from 'vitest'
import { driveTabs, giveCar, pageOf, pickUp, statesIn } from './api'

/** Each state with its tab, the page that a tap opens, that page's title, and whether 1 yuan and nothing can be paid. */
test.each([
  [pickUp, 0, '待接受', 'Access/agreeaccessdetail', undefined, false, false],
  [pickUp, 1, '进行中', 'Access/inaccessdetail', '接车待接受订单', false, false],
  [pickUp, 2, '进行中', 'Access/inaccessdetail', '接车进行中订单', false, false],
  [pickUp, 3, '进行中', 'Access/afteraccessdetail', undefined, false, false],
  [pickUp, 4, '进行中', 'Access/afteraccessdetail', undefined, false, false],
  [pickUp, 5, '待支付', 'Access/afteraccessdetail', '接车待支付订单', true, true],
  [pickUp, 6, '已完成', 'Access/afteraccessdetail', '接车已完成订单', false, false],
  [pickUp, -1, '已拒绝', 'Access/afteraccessdetail', '接车已拒绝订单', false, false],
  [giveCar, 0, '待接受', 'Tccess/agreetccessdetail', undefined, false, false],
  [giveCar, 1, '进行中', 'Tccess/intccessdetail', '送车待接受订单', true, false],
  [giveCar, 2, '进行中', 'Tccess/intccessdetail', '送车进行中订单', true, false],
  [giveCar, 3, '进行中', 'Tccess/aftertccessdetail', undefined, true, false],
  [giveCar, 4, '待支付', 'Tccess/aftertccessdetail', '送车待支付订单', true, false],
  [giveCar, 5, '已完成', 'Tccess/aftertccessdetail', '送车已完成订单', false, false],
  [giveCar, -1, '已拒绝', 'Tccess/aftertccessdetail', '送车已拒绝订单', false, false],
] as const)('$0.word in state %s stands under %s', (kind, state, tab, page, title, toPay, free) => {
  // A state missing from `steps` would give an empty list here.
  expect(driveTabs.map(([name]) => name).filter(name => statesIn(kind, name).includes(state))).toEqual([tab])
  expect(pageOf(kind, state)).toBe(`/pages/${page}`)
  expect(kind.steps[state]!.title).toBe(title)
  // Fetching goes by the state alone, so 5 passes even at 0; bringing back needs an amount above 0
  // and a state from 1 to 4.
  expect([1, 0].map(payable => kind.toPay({ state, payable }))).toEqual([toPay, free])
})
