import type { ConversationProfile } from './api'

const kinds = [
  ['_0', '用户:'],
  ['_1', '商家:'],
  ['_2', '技师:'],
] as const

/** How the list names a conversation: a line for each mark in its id. An agent's has none. */
export function nameLines({ conversationID, type, remark, userProfile, groupProfile }: ConversationProfile) {
  if (type === '@TIM#SYSTEM') return [{ kind: '', name: '系统通知' }]
  const name =
    type === 'GROUP' ? groupProfile!.name || groupProfile!.groupID : userProfile!.nick && (remark || userProfile!.nick)
  const lines: { kind: string; name: string }[] = kinds
    .filter(([mark]) => conversationID.includes(mark))
    .map(([, kind]) => ({ kind, name }))
  return type === 'GROUP' ? [...lines, { kind: '群组:', name }] : lines
}
