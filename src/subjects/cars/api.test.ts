/*
 * Checks small functions on cars and orders: the model's text, its split from the year, the next
 * service and the time left.
 */
import { expect, test } from 'vitest'
import { modelText, nextService, splitModel } from './api'
import { timeLeft } from '@/subjects/workorders/api'

test.each([
  ['大众', ['上汽大众', '朗逸', '1.5L'], '上汽大众 朗逸 1.5L'],
  ['比亚迪', ['王朝', '汉', 'EV', '605KM'], '比亚迪 王朝 汉 EV 605KM'],
])('a model of %s: %s', (brand, names, text) => {
  expect(modelText(brand, names)).toBe(text)
})

test.each([
  ['上汽大众 朗逸 1.5L 2021款', ['上汽大众 朗逸 1.5L ', '2021款']],
  ['上汽大众 朗逸 1.5L ', ['上汽大众 朗逸 1.5L ', '']], // no year was recognised
])('"%s" falls into model and year', (caro, parts) => {
  expect(splitModel(caro)).toEqual(parts)
})

// The sum must be 10000 + 5000 as numbers; joined as texts it would read 100005000. An odometer at
// 0 counts as known, an empty text doesn't.
test('the next service is due after the interval, which may come as text', () => {
  const car = JSON.parse('{ "mileage": "10000", "curmileage": 5000 }') as Parameters<typeof nextService>[0]
  expect(nextService(car)).toBe(15_000)
  expect(nextService({ mileage: 0, curmileage: 7000 })).toBe(7000)
  expect(nextService({ mileage: '', curmileage: 7000 })).toBeUndefined()
  expect(nextService({ mileage: 52_000, curmileage: '' })).toBeUndefined()
})

test.each([
  ['2025-11-10T11:45:04', '剩余 1天2时3分4秒'],
  ['2025-11-09+09:42:01', '剩余 0天0时0分1秒'],
  ['2025-11-09 09:42:00', '已超时'],
  ['', '等待预估'],
  [null, '等待预估'],
])('ready at %s: %s', (time, text) => {
  // The clock stands 0.9 seconds past 09:42:00, yet 09:42:01 still shows a whole second left,
  // while 09:42:00 is over.
  expect(timeLeft(time, new Date('2025-11-09T09:42:00.900').getTime())).toBe(text)
})
