/*
 * Pins what the work order pages rely on: texts and routes by state, sums of money, the reading of
 * materials and reports, and the shaping of notices. Most cases are tables of plain inputs and
 * expected results, with partial objects cast to the full types. Server texts are fed in broken or
 * half empty, since the readers must give fallbacks rather than throw. Materials are followed from
 * the list to what is sent back on confirmation.
 */
import { describe, expect, test } from 'vitest'
import {
  amountDue,
  materialTotal,
  saving,
  settledAmount,
  stateText,
  wayOfButton,
  wayOfTap,
  workTotal,
  type WorkStepItem,
} from './api'
import { bodyProblems, confirmedItems, materialLines, materialNames, readChecks, readSteps } from './materials'
import { handleArr, twoTimeInterval } from './notices'

test.each([
  // state, its text, where a tap leads, where the button
  [0, '', undefined, undefined],
  [1, '车检确认', 'sheet', 'sheet'],
  [2, '材料添加中', undefined, undefined],
  [3, '材料出库中', 'detail', undefined],
  [4, '费用添加中', 'detail', undefined],
  [5, '施工确认', 'sheet', 'sheet'],
  [6, '施工中', 'detail', 'detail'],
  [7, '待付款', 'detail', undefined],
  [undefined, '已完成', 'detail', undefined],
])('state %s reads "%s"', (state, text, tap, button) => {
  // A `subOrderId` of "0" means no added items, so the button at state 6 falls back to the way of
  // a tap, the detail.
  const order = { orderId: '1', state, subOrderId: '0' }
  expect([stateText(order), wayOfTap(order)?.page, wayOfButton(order)?.page]).toEqual([text, tap, button])
})
test('added items lead to the sheet, a finished order to its detail', () => {
  expect(wayOfButton({ orderId: '1', state: 6, subOrderId: '9' })).toMatchObject({ page: 'sheet', query: { id: 6 } })
  // The mark travels only at state 1; at 5 and 6 the query's `state` is undefined.
  expect(wayOfButton({ orderId: '1', state: 1 }, 'x')?.query).toEqual({ id: 1, order_id: '1', state: 'x' })
  expect(wayOfTap({ orderId: '1' })?.query).toEqual({ order_id: '1', state: 'undefined' })
})

describe('amounts', () => {
  // Fourth row: 260 + 20 are due, 300 + 20 is the undiscounted total, 250 was paid, so 320 - 250 =
  // 70 is saved.
  test.each([
    // payable, check, paid, workshop total → due, total, settled, saved
    [100.1, 0.2, 0, 100.1, 100.3, 100.3, 100.3, 0],
    [280, 0, 0, 300, 280, 300, 280, 20],
    [280, 0, 250, 300, 280, 300, 250, 50],
    [260, 20, 250, 300, 280, 320, 250, 70],
    [180, 50, 0, 200, 230, 250, 230, 20],
  ])('%s and %s for the check, %s paid of %s', (payable, cPayable, paid, total, ...expected) => {
    const order = { payable, cPayable, paid }
    const steps = { payable: total }
    expect([amountDue(order), workTotal(steps, cPayable), settledAmount(order), saving(order, steps)]).toEqual(expected)
  })
  test('own material costs nothing, and the rest adds up exactly', () => {
    const line = (materialSize: number, materialPrice: number, materialByo = 0) =>
      ({ materialSize, materialPrice, materialByo }) as WorkStepItem
    // 3 × 19.9 + 0.1 = 59.8; the third line, worth 1000, is the owner's own and skipped.
    expect(materialTotal([line(3, 19.9), line(1, 0.1), line(2, 500, 1)])).toBe(59.8)
  })
})

// The rules differ on a leading "/": `labelled` keeps it in the name, `split` and `added` drop it.
// Only the first "/" after a label divides.
test.each([
  ['labelled', '机油/全合成5W/30', '机油', '全合成5W/30'],
  ['labelled', '/机油', '', '/机油'],
  ['whole', '机油/全合成', '', '机油/全合成'],
  ['split', '机油/SN+ 全合成/5W', '机油', 'SN+ 全合成/5W'],
  ['split', '/机油', '', '机油'],
  ['split', '玻璃水', '', '玻璃水'],
  ['added', '/空调滤芯/活性炭', '', '空调滤芯/活性炭'],
] as const)('%s: "%s"', (rule, text, prefix, name) => {
  expect(materialNames[rule](text)).toEqual({ prefix, name })
})

test('the check report and the steps come as texts, which may lack anything', () => {
  // "null" is valid JSON, yet has to read as undefined like the broken texts.
  for (const text of [undefined, null, '', '{', 'null'])
    expect([readChecks(text), readSteps(text)]).toEqual([undefined, undefined])
  const nothing = '{"carBodyProblem":null,"otherProblem":null,"stepItem":null,"findProblem":null}'
  expect(readChecks(nothing)).toMatchObject({ carBodyProblem: [], otherProblem: [] })
  expect(readSteps(nothing)).toMatchObject({ stepItem: [], findProblem: [] })
  const problem = (choice: string) => ({ choice, notes: '', describe: '', list: [] })
  const steps = readSteps(JSON.stringify({ findProblem: [problem('C')] }))
  expect(steps?.stepItem).toEqual([])
  // Problems from the check come before those found during the work.
  expect(bodyProblems({ carBodyProblem: [problem('A')] }, steps).map(({ choice }) => choice)).toEqual(['A', 'C'])
  expect(bodyProblems(undefined, steps)).toHaveLength(1)
})

test('what is confirmed goes in the order of the list, with its whole name', () => {
  const item = (material: string) =>
    ({ material, materialId: material, materialByo: 0, materialSize: 1 }) as WorkStepItem
  const steps = { stepItem: [item('机油/5W'), item('滤芯/纸'), item('玻璃水')], payable: 0 } as never
  // The set names 2 before 0, but the result follows the list. `index` stays the place in the full
  // list, and a name without a label goes back with "/" in front.
  const sent = confirmedItems(materialLines(steps, materialNames.split), new Set([2, 0]))
  expect(sent.map(({ material, index }) => [material, index])).toEqual([
    ['机油/5W', 0],
    ['/玻璃水', 2],
  ])
})

test('notices show the newest step first, and the hours begun', () => {
  const content = {
    storeName: '云杉美车',
    orderId: '1',
    news: [
      { time: '2026-01-02T08:00:00', news: '已进店' },
      { time: '2026-01-02+09:59:00', news: '车主已付款' },
    ],
  }
  const notice = { sendTime: '2026-01-02T09:59:00', title: '', type: '', typeLogo: '' }
  // The second content can't be parsed: that notice stays, without content and with 0 hours.
  const [first, second] = handleArr([
    { ...notice, content: JSON.stringify(content) },
    { ...notice, content: '{' },
  ])
  // From 08:00 to 09:59 two hours have begun; "T" and "+" in times become spaces, and `type` 1
  // marks the newest step.
  expect(first).toMatchObject({
    taskTime: 2,
    content: { news: [{ time: '2026-01-02 09:59:00', type: 1 }, { type: 0 }] },
  })
  expect(second).toEqual({ ...notice, sendTime: '2026-01-02 09:59:00', taskTime: 0 })
  // Equal times already count as one hour begun.
  expect(twoTimeInterval('2026-01-02 08:00:00', '2026-01-02 08:00:00', 'hour')).toBe(1)
})
