/*
 * Checks how messages from any sender are cut down to a line of text, a peer's id or a payload
 * with fields of the right kind. The tables feed in broken payloads on purpose, so the casts get
 * past the types.
 */
import { expect, test } from 'vitest'
import { messageForShow, payloadOf, peerOf, type ChatMessage, type MessageType, type Payloads } from './api'

const line = <T extends MessageType>(type: T, payload: Partial<Payloads[T]>, more = {}) =>
  messageForShow({ type, payload, flow: 'in', isRevoked: false, ...more } as unknown as ChatMessage)

// A null payload has no type of its own to show and ends at the general card text, even for
// 'TIMTextElem'. A revoked message never reaches its payload.
test.each([
  [line('TIMTextElem', { text: '周六见' }), '周六见'],
  [line('TIMImageElem', { url: 'a.jpg' }), '[图片]'],
  [line('TIMSoundElem', { url: 'a.m4a' }), '[语音]'],
  [line('TIMVideoFileElem', { videoUrl: 'a.mp4' }), '[视频]'],
  [line('TIMGroupTipElem', { text: '小米 加入了群聊' }), '小米 加入了群聊'],
  [line('TIMCustomElem', { data: 'order', extension: '{}' }), '[订单]'],
  [line('TIMCustomElem', { data: '{"businessID":1}' }), '[通话]'],
  [line('TIMCustomElem', { data: 'something new' }), '[自定义消息]'],
  [line('TIMCustomElem', { data: 5 } as object), '[自定义消息]'],
  [line('TIMTextElem', null!), '[自定义消息]'],
  [line('TIMTextElem', { text: '打错了' }, { isRevoked: true }), '对方撤回了一条消息！'],
  [line('TIMTextElem', { text: '打错了' }, { isRevoked: true, flow: 'out' }), '你撤回了一条消息！'],
])('the last line reads %s', (shown, expected) => expect(shown).toBe(expected))

test.each([
  ['C2C12_1', '12_1'],
  ['GROUP8842', '8842'],
])('%s is with %s', (id, peer) => expect(peerOf(id)).toBe(peer))

// The first field listed for a type decides: without it the result is undefined, except for cards.
// Other wrong fields get their empty value, so `second: {}` becomes 0, while unknown fields stay.
test.each([
  ['TIMTextElem', { text: null }, undefined],
  ['TIMTextElem', null, undefined],
  ['TIMSomethingNew', { text: '在吗' }, undefined],
  ['TIMSoundElem', { url: 'a.m4a', second: {}, more: 1 }, { url: 'a.m4a', second: 0, more: 1 }],
  ['TIMCustomElem', { data: 5, description: '1' }, { data: '', description: '1', extension: '' }],
])('a %s that carries %j is read as %j', (type, sent, payload) => {
  expect(payloadOf(type as MessageType, sent)).toEqual(payload)
})
