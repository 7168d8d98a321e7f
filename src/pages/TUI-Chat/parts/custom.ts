/** What a card message says, and how it is drawn. */
import type { ChatMessage, CardMessage } from '@/subjects/chat/api'

/** Kinds whose `extension` is the JSON text of a record. */
const recorded = [
  'order',
  'product',
  'shop',
  'car',
  'consultion',
  'evaluation',
  'location',
  'sendPhone',
  'coupon',
] as const
type CardKind = (typeof recorded)[number] | 'PhoneNumber' | 'group_create' | 'c2cCalling' | 'groupCalling' | 'text'

/** Comes from the other side: any of it may be missing, or of another kind, which counts as missing. */
export interface CardRecord {
  title: string
  name: string
  imageUrl: string
  price: number | string
  id: string
  /** The whole record that was sent. */
  order: Record<string, any>
  item: { key: string }[]
  [more: string]: any
}
export interface Card {
  kind: CardKind
  text: string
  record: CardRecord
}

const isRecord = (value: unknown) => !!value && typeof value === 'object' && !Array.isArray(value)
function read(text: string | undefined): Record<string, any> | undefined {
  try {
    const value = JSON.parse(text!)
    return isRecord(value) ? value : undefined
  } catch {
    return undefined
  }
}
/** Only two fields hold more than a text or a number. */
const fits = ([name, value]: [string, unknown]) =>
  name === 'order'
    ? isRecord(value)
    : name === 'item'
      ? Array.isArray(value)
      : ['string', 'number'].includes(typeof value)

export function parseCustom({
  payload,
  conversationType,
}: Pick<ChatMessage, 'conversationType'> & { payload: CardMessage }): Card {
  const { data, extension } = payload
  const empty: CardRecord = { title: '', name: '', imageUrl: '', price: 0, id: '', order: {}, item: [] }
  const card = (kind: CardKind, text = '', record: object = {}): Card => ({
    kind,
    text,
    record: { ...empty, ...Object.fromEntries(Object.entries(record).filter(fits)) },
  })
  const unknown = card('text', '[自定义消息]')
  if (data === 'PhoneNumber') return card(data)
  if (data === 'group_create') return card(data, extension)
  const kind = recorded.find(name => name === data)
  if (kind) {
    const record = read(extension)
    return record ? card(kind, '', record) : unknown
  }
  const calling = { C2C: 'c2cCalling', GROUP: 'groupCalling', '@TIM#SYSTEM': undefined } as const
  const call = read(data)?.businessID === 1 && calling[conversationType]
  return call ? card(call, extractCallingInfoFromMessage(payload)) : unknown
}

const length = (seconds: number) => {
  const two = (n: number) => String(Math.floor(n)).padStart(2, '0')
  return `${seconds >= 3600 ? `${two(seconds / 3600)}:` : ''}${two((seconds / 60) % 60)}:${two(seconds % 60)}`
}
/** How a call went; "" for what is no call. */
export function extractCallingInfoFromMessage({ data }: CardMessage) {
  const signal = read(data)
  if (signal?.businessID !== 1) return ''
  const inner = read(signal.data) ?? {}
  const { cmd } = inner.data ?? {}
  const turned = cmd === 'switchToAudio' ? '切换语音通话' : cmd === 'switchToVideo' ? '切换视频通话' : ''
  switch (signal.actionType) {
    case 1:
      if (signal.groupID) return '结束群聊'
      return inner.call_end >= 0 ? `通话时长：${length(inner.call_end)}` : turned || '发起通话'
    case 2:
      return '取消通话'
    case 3:
      return turned || '已接听'
    case 4:
      return '拒绝通话'
    case 5:
      return turned || '无应答'
    default:
      return ''
  }
}
