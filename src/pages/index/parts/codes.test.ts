/*
 * Checks readCode against a table of scanned texts, comparing kind and value together.
 */
import { expect, test } from 'vitest'
import { readCode } from './codes'

// 'activity:7?ID' fits two forms and pins their order: person wins. 'a_b:c' is cut from 1 to 4,
// and '_b:' holds a colon, so it is no order.
test.each([
  ['ID1880000000000000102_0', 'person', 'ID1880000000000000102_0'],
  ['activity:7?ID', 'person', 'activity:7?ID'],
  ['个人二维码', 'person', '个人二维码'],
  ['https://host/shop/payquick?storeid=1001', 'quickWash', '1001'],
  ['https://host/shop/payquick?storeid=1001&from=poster', 'quickWash', '1001'],
  ['shop/payquick', 'quickWash', ''],
  ['activity:9001', 'campaign', '9001'],
  ['activity:9001:spring', 'campaign', '9001'],
  ['order:2025120141_7', 'order', '2025120141'],
  ['https://host/a_b', 'unknown', '无法打开网络地址'],
  ['https://host/', 'unknown', '无法打开网络地址'],
  ['a_b:c', 'unknown', '未识别到店铺信息'],
  ['6901234567892', 'unknown', '未识别到店铺信息'],
])('%s is a code of the kind %s', (text, kind, value) => {
  expect(readCode(text)).toEqual({ kind, value })
})
