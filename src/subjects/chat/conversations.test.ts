import { expect, test } from 'vitest'
import type { ConversationProfile } from './api'
import { nameLines } from './conversations'

const lines = (conversationID: string, peer: object = {}) =>
  nameLines({ conversationID, type: 'C2C', remark: '', ...peer } as ConversationProfile).map(l => l.kind + l.name)
const user = (nick: string) => ({ userProfile: { userID: '12_1', nick, avatar: '' } })
const group = (name: string) => ({ type: 'GROUP', groupProfile: { groupID: '8842', name } })

test.each([
  [lines('C2C12_0', user('周骁')), ['用户:周骁']],
  [lines('C2C12_1', { ...user('云杉美车'), remark: '家门口' }), ['商家:家门口']],
  [lines('C2C12_2', { ...user(''), remark: '陈师傅' }), ['技师:']],
  [lines('C2C12_3', user('养车顾问')), []],
  [lines('GROUP8842', group('')), ['群组:8842']],
  [lines('@TIM#SYSTEM', { type: '@TIM#SYSTEM' }), ['系统通知']],
])('%j names the conversation', (shown, expected) => expect(shown).toEqual(expected))
