/*
 * Checks which amounts amountFault refuses and why: the balance is compared first, so "1" exceeds
 * an empty one, which Number reads as 0.
 */
import { expect, test } from 'vitest'
import { amountFault } from './api'

test.each([
  ['', '100.00', '请输入提现金额'],
  ['0.00', '100.00', '提现金额不能为0'],
  ['0', 0, '提现金额不能为0'],
  ['100.01', '100.00', '提现金额超出余额'],
  ['1', '', '提现金额超出余额'],
  ['-5', 100, '请输入提现金额'],
  ['38,000', 100, '请输入提现金额'],
  ['1e1', 100, '请输入提现金额'],
  ['0.5', 100, undefined],
  ['100.00', '100.00', undefined],
])('of %o out of %o one is told %o', (typed, available, fault) => {
  expect(amountFault(typed, available)).toBe(fault)
})
