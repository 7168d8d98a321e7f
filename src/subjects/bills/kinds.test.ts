/*
 * Checks the table of bill kinds row by row against one shared record: a kind is looked up by its
 * number as text, then its name in the list and the facts drawn from the record are compared.
 */
import { expect, test } from 'vitest'
import { kindOf, paidFacts } from './kinds'

/**
 * Each time and each number differs, so a kind that reads the wrong field fails.
 */
const record = {
  project: '小保养',
  leaveTime: '2025-01-01 09:00:00',
  time: '2025-02-02 09:00:00',
  buyTime: '2025-03-03+09:00:00',
  paymentTime: '2025-04-04 09:00:00',
  billNo: 'B1',
  payId: 'P1',
  tradeNo: 'T1',
}
test.each([
  [1, '一般保养订单', '2025-01-01 09:00:00', '小保养', '77'],
  [2, '快洗订单', undefined, '购买快洗服务', undefined],
  [3, '购买服务', '2025-02-02 09:00:00', '购买店铺服务', 'B1'],
  [4, '购买VIP卡', '2025-02-02 09:00:00', '购买VIP卡', 'P1B1'],
  [5, undefined, '2025-03-03 09:00:00', '购买产品', 'B1'],
  [6, undefined, undefined, undefined, undefined],
  [7, undefined, '2025-04-04 09:00:00', '接送车服务', 'B1'],
  [8, undefined, undefined, undefined, undefined],
  [9, undefined, '2025-03-03 09:00:00', '购买权益部', 'T1'],
])('a bill of kind %s is listed as %s and says %s, %s, %s', (type, text, time, service, number) => {
  const kind = kindOf(String(type))!
  expect(kind.text).toBe(text)
  expect(paidFacts(kind, record, '77')).toEqual({ time, service, number })
})
