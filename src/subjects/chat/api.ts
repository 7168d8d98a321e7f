/** Chats: who writes to whom, what a message carries, and the back end's part in it. */
import type { WorkOrder } from '@/subjects/workorders/api'
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

// ---- Accounts and conversations of the messaging service

/** An id, "_" and who it is: 0 a car owner, 1 a shop, 2 a technician or a shop's customer service, 3 an agent. */
export type ImAccountId = string
/** "C2C" and an account, or "GROUP" and a group's id; the system's notices have an id of their own. */
export type ConversationId = string
export const peerOf = (id: ConversationId) => id.slice(id.includes('GROUP') ? 5 : 3)

export type JoinOption = 'FreeAccess' | 'NeedPermission' | 'DisableApply'

export interface ConversationProfile {
  conversationID: ConversationId
  type: 'C2C' | 'GROUP' | '@TIM#SYSTEM'
  /** The user's own name for the other one. */
  remark: string
  userProfile?: { userID: ImAccountId; nick: string; avatar: string }
  groupProfile?: {
    groupID: string
    name: string
    avatar: string
    introduction: string
    /** What is on the group's board. */
    notification: string
    /** How others get in. */
    joinOption?: JoinOption
  }
  isPinned: boolean
  unreadCount: number
  /** Absent as long as nothing was written; times are in seconds. */
  lastMessage?: { messageForShow: string; lastTime: number; payload: { operationType?: number } }
}

// ---- Messages

/** The app's own cards: an order, a product, a shop … `extension` is the JSON text of what they show. */
export interface CardMessage {
  data: string
  /** Where the card stands, for both sides: "1" agreed or claimed, "-1" refused or expired. */
  description?: string
  extension?: string
}
export interface Payloads {
  TIMTextElem: { text: string }
  TIMImageElem: { url: string; width?: number; height?: number }
  /** Whole seconds. */
  TIMSoundElem: { url: string; second: number }
  /** Until it is sent, `videoUrl` and `thumbUrl` are the phone's own copies. */
  TIMVideoFileElem: { videoUrl: string; remoteVideoUrl: string; thumbUrl: string }
  TIMCustomElem: CardMessage
  TIMFaceElem: { url: string }
  TIMFileElem: { url: string; fileName: string; fileSize: number }
  /** Somebody came, left, or changed something in the group. */
  TIMGroupTipElem: { text: string }
}
export type MessageType = keyof Payloads
const whole: { [T in MessageType]: Required<Payloads[T]> } = {
  TIMTextElem: { text: '' },
  TIMImageElem: { url: '', width: 0, height: 0 },
  TIMSoundElem: { url: '', second: 0 },
  TIMVideoFileElem: { videoUrl: '', remoteVideoUrl: '', thumbUrl: '' },
  TIMCustomElem: { data: '', description: '', extension: '' },
  TIMFaceElem: { url: '' },
  TIMFileElem: { url: '', fileName: '', fileSize: 0 },
  TIMGroupTipElem: { text: '' },
}
/**
 * Another app may have sent anything: a field of the wrong kind counts as absent. Undefined where nothing is left to
 * show, without a message's text or its file; a card that can't be read still shows as one.
 */
export function payloadOf(type: MessageType, sent: unknown): ChatMessage['payload'] | undefined {
  const fields = Object.entries(whole[type] ?? {})
  const payload = { ...(sent as Record<string, unknown>) }
  const absent = fields.filter(([name, kind]) => typeof payload[name] !== typeof kind)
  const isEmpty = absent[0] === fields[0] && type !== 'TIMCustomElem'
  return isEmpty ? undefined : ({ ...payload, ...Object.fromEntries(absent) } as unknown as ChatMessage['payload'])
}

export interface MessageOf<T extends MessageType> {
  ID: string
  type: T
  flow: 'in' | 'out'
  from: ImAccountId
  /** An account, or a group's id. */
  to: string
  conversationID: ConversationId
  conversationType: ConversationProfile['type']
  /** Seconds. */
  time: number
  /** The sender's name and picture; either may be empty. */
  nick: string
  avatar: string
  /** One-to-one only. */
  isPeerRead: boolean
  isRevoked: boolean
  payload: Payloads[T]
}
export type ChatMessage = { [T in MessageType]: MessageOf<T> }[MessageType]

const cardNames: Record<string, string> = {
  order: '[订单]',
  product: '[产品]',
  shop: '[店铺]',
  car: '[爱车]',
  coupon: '[优惠券]',
  PhoneNumber: '[请求获取电话号码]',
  sendPhone: '[电话号码]',
  location: '[门店定位]',
  consultion: '[咨询]',
  evaluation: '[评价]',
}
/** A message in one line, for lists and notices. */
export function messageForShow({
  type,
  payload: sent,
  isRevoked,
  flow,
}: Pick<ChatMessage, 'type' | 'payload' | 'isRevoked' | 'flow'>): string {
  if (isRevoked) return flow === 'in' ? '对方撤回了一条消息！' : '你撤回了一条消息！'
  const payload = payloadOf(type, sent)
  if (payload && 'text' in payload) return payload.text
  switch (type) {
    case 'TIMImageElem':
      return '[图片]'
    case 'TIMSoundElem':
      return '[语音]'
    case 'TIMVideoFileElem':
      return '[视频]'
    case 'TIMFaceElem':
      return '[表情]'
    case 'TIMFileElem':
      return '[文件]'
  }
  const { data = '', extension = '' } = (payload ?? {}) as Partial<CardMessage>
  if (data === 'group_create') return extension
  return cardNames[data] ?? (data.startsWith('{') ? '[通话]' : '[自定义消息]')
}

// ---- Contacts, and what waits in the messages tab

/** Adds an account to the user's contacts. */
export const friendsAdd = post(
  '/chat/tag-good-friend-type/friendsAdd',
  plain<{ identity: 0; toAccount: ImAccountId }>(),
  plain<null>(),
)
export interface MessageCounters {
  /** Friend requests, likes, new followers and notices. */
  applySize: number
  praise: number
  beFollow: number
  noticeSize: number
  /** The likes' share of topics, and of articles. */
  discussPraise: number
  publishPraise: number
}
export const quantityStatistics = get(
  '/chat/tag-good-friend/QuantityStatistics',
  query<{ identity: 0 }>(),
  plain<MessageCounters>(),
)

export interface FriendAddRequest {
  fromAccount: ImAccountId
  toAccount: ImAccountId
  remark: string
  /** What the other one reads. */
  addwording: string
  addsource: 'AddSource_Type_Search'
}
/** Asks somebody to be a friend. */
export const saveFriendRequest = post('/chat/tag-good-friend/save', plain<FriendAddRequest>(), plain<null>())

export interface PeerRelation {
  /** 1: a friend. */
  relation: number
  name: string
  image: string
  introduction: string
}
/** Who another account is to the user; refused for one who has left. */
export const provingInfo = post(
  '/provingInfo',
  rsa<{ mianId: ImAccountId; toUserId: ImAccountId }>(),
  plain<PeerRelation>(),
)
export const deleteFriend = get(
  '/chat/tag-good-friend/delete',
  query<{ identity: 0; toAccount: ImAccountId }>(),
  plain<null>(),
)

// ---- The archive of what was sent

interface MessageArchiveRecord {
  /** JSON text of the payload, and of the payload with its type. */
  msgContent: string
  msgBody: string
  msgType: MessageType
  toAccount: string
  fromAccount: ImAccountId
}
export const saveMessage = post('/chat/tag-message/save', plain<MessageArchiveRecord>(), plain<null>())

// ---- Coupons as gifts

/** Puts a coupon aside for whoever gets the card; answers the gift's id. */
export const giveCoupon = post(
  '/coupon/user-coupon-give/save',
  rsa<{ couponsId: string; receiveId: string }>(),
  plain<string>(),
)
export const receiveCoupon = post('/coupon/user-coupon-give/receive', rsa<{ giveId: string }>(), plain<null>())
export const revokeCoupon = post('/coupon/user-coupon-give/revoke', rsa<{ giveId: string }>(), plain<null>())

/** The user's work orders at a shop, which goes by its account here. */
export const storeUserOrderPreList = get(
  '/storeUserOrderPreList',
  query<{ pageSize: number; userId: ''; storeId: ImAccountId; identity: 0 }>(),
  listOf(aes<WorkOrder>(), 'list'),
)
