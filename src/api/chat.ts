/** Contacts and what waits in the messages tab. */
import { get, plain, post, query } from '../wire/endpoint'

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
