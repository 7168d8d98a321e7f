/** Contacts and what waits in the messages tab. */
import { get, plain, post, query } from '@/wire/endpoint'

/** Adds an account to the user's contacts. */
export const friendsAdd = post(
  '/chat/tag-good-friend-type/friendsAdd',
  plain<{ identity: 0; toAccount: string }>(),
  plain<null>(),
)
export interface ChatCounters {
  /** Friend requests, likes, new followers and notices. */
  applySize: number
  praise: number
  beFollow: number
  noticeSize: number
}
export const quantityStatistics = get(
  '/chat/tag-good-friend/QuantityStatistics',
  query<{ identity: 0 }>(),
  plain<ChatCounters>(),
)

export interface FriendAddRequest {
  /** Accounts at the messaging service: an id, "_" and the kind of account. */
  fromAccount: string
  toAccount: string
  remark: string
  /** What the other one reads. */
  addwording: string
  addsource: 'AddSource_Type_Search'
}
/** Asks somebody to be a friend. */
export const saveFriendRequest = post('/chat/tag-good-friend/save', plain<FriendAddRequest>(), plain<null>())
