/*
 * Checks how parseCustom turns a card's data and extension into a kind, a text and a record. The
 * first table covers the choice of kind, with its fallback to text where no record can be read;
 * the test after it covers the defaults of a record. The last table sends call signals through
 * both conversation types.
 */
import { expect, test } from 'vitest'
import { parseCustom } from './custom'

const parse = (data: string, extension?: string, conversationType: 'C2C' | 'GROUP' = 'C2C') =>
  parseCustom({ conversationType, payload: { data, extension } })

test.each([
  ['order', '{"id":"1"}', 'order'],
  ['coupon', '{}', 'coupon'],
  ['PhoneNumber', 'anything', 'PhoneNumber'],
  ['group_create', '大刘 创建了群聊', 'group_create'],
  ['order', 'no json', 'text'],
  ['order', 'null', 'text'],
  ['order', undefined, 'text'],
  ['order', '[1]', 'text'],
  ['something new', '{}', 'text'],
  ['{"businessID":2}', '', 'text'],
])('a card %s with %s is drawn as %s', (data, extension, kind) => {
  expect(parse(data, extension).kind).toBe(kind)
})
test('what a card lacks reads as empty', () => {
  expect(parse('product', '{"name":"轮胎"}').record).toMatchObject({ name: '轮胎', title: '', price: 0, order: {} })
  expect(parse('unknown').text).toBe('[自定义消息]')
  // A number in place of a list would be drawn as so many lines
  expect(parse('consultion', '{"title":{},"item":30000000,"order":"x"}').record).toEqual(
    parse('consultion', '{}').record,
  )
})

/**
 * The inner record becomes JSON on its own, because the parser reads the signal's data a second
 * time; what is in more lands beside it.
 */
const call = (actionType: number, inner: object, more = {}) =>
  JSON.stringify({ businessID: 1, actionType, data: JSON.stringify(inner), ...more })
// 3725 seconds give 01 from 3725 / 3600, 02 from 62.08 % 60 and 05 from 3725 % 60; below 3600 the
// hours are left out.
test.each([
  [call(1, { call_end: 156 }), '通话时长：02:36'],
  [call(1, { call_end: 3725 }), '通话时长：01:02:05'],
  [call(1, { call_end: 0 }), '通话时长：00:00'],
  [call(1, { call_end: 0 }, { groupID: '8842' }), '结束群聊'],
  [call(1, { data: { cmd: 'switchToVideo' } }), '切换视频通话'],
  [call(1, {}), '发起通话'],
  [call(2, {}), '取消通话'],
  [call(3, { data: { cmd: 'switchToAudio' } }), '切换语音通话'],
  [call(3, {}), '已接听'],
  [call(4, {}), '拒绝通话'],
  [call(5, {}), '无应答'],
  [call(9, {}), ''],
])('a call %s reads %s', (data, text) => {
  expect(parse(data)).toMatchObject({ kind: 'c2cCalling', text })
  expect(parse(data, '', 'GROUP').kind).toBe('groupCalling')
})
