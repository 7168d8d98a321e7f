/*
 * Pins how a payment's amount becomes points, and how the reward page's fields are filled when the
 * address lacks some of them.
 */
import { expect, test } from 'vitest'
import { pointsFor } from '@/subjects/payment/api'
import { rewardOf } from './rewards'

// Each full ten yuan counts and the rest is dropped: 129.5 gives 12.
test.each([
  [9.99, 0],
  [10, 1],
  [25.5, 2],
  [129.5, 12],
])('%s yuan earn %s points', (amount, points) => {
  expect(pointsFor(amount)).toBe(points)
})

// An empty `num` falls back to the kind's own points.
test.each([
  [{}, '已完成汽车绑定', 50, 1],
  [{ state: '1', data: '{"delta":2,"num":3,"price":35}' }, '支付成功，本次共消费35元', 3, 2],
  [{ state: '5', data: '{"delta":2,"num":""}' }, '创建车友圈', 20, 2],
  [{ state: '8' }, '签到成功', 10, 1],
  [{ state: '12' }, '发布问答', 2, 1],
])('the reward of %o', (query, text, points, delta) => {
  expect(rewardOf(query)).toMatchObject({ text, points, delta })
})
