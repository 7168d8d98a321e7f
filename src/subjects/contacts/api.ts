/** Friends, requests to be one, and groups as the back end knows them. Chats themselves are the subject chat. */
import type { ImAccountId } from '@/subjects/chat/api'
import { aes, fields, get, listOf, plain, post, query, rsa, rsaForm } from '@/wire/endpoint'

export interface FriendRecord {
  id: string
  toAccount: ImAccountId
  name: string
  image: string
  /** The user's own name for the friend. */
  remark: string | null
}
export const friendList = get(
  '/chat/tag-good-friend/list',
  query<{ identity: 0; pageSize: number }>(),
  listOf(plain<FriendRecord>(), 'records'),
)
export const modifyRemarks = post(
  '/modifyRemarks',
  rsa<{ remarks: string; toUserId: ImAccountId; mianId: ImAccountId }>(),
  plain<null>(),
)

/** Their account is `id`, "_" and `identity`: 0 a car owner, 2 a technician. */
export interface FoundAccount {
  id: string
  identity: number
  name: string
  image: string
}
export const accountOf = ({ id, identity }: FoundAccount): ImAccountId => `${id}_${identity}`
export const phoneGetId = post('/user/phoneGetId', fields<{ phone: string; identity: 0 | 2 }>(), plain<FoundAccount>())
interface PersonalCode {
  toUserId: string
  toIdentity: string
}
export const selectIds = post('/user/selectIds', rsaForm<PersonalCode>(), plain<FoundAccount>())
/** Whom a scanned text names: everybody's own code is "ID" and their account. */
export const readPersonalCode = (text: string): PersonalCode | undefined =>
  text.includes('ID') ? { toUserId: text.slice(2, -2), toIdentity: text.slice(-1) } : undefined

export interface FriendRequestRecord {
  id: string
  /** Who asks, with name and picture. */
  fromAccount: ImAccountId
  toName: string
  toImage: string
  addwording: string
}
export const friendRequestList = get(
  '/chat/tag-good-friend-type/getLst',
  query<{ identity: 0; pageSize: number }>(),
  listOf(plain<FriendRequestRecord>()),
)
/** Agrees (`type` true) or refuses. */
export const answerFriendRequest = post(
  '/chat/tag-good-friend/update',
  fields<{ type: boolean; typeId: string; remark?: string; AddSource?: 'AddSource_Type_Search' }>(),
  plain<null>(),
)

// ---- Complaints to the platform

export interface ImComplaint {
  /** A car owner complains. */
  identity: 0
  /** The main reason and what it is more closely; a reason of one's own has no title. */
  title: string
  type: string
  /** An account, or a group's id. */
  complaintId: string
  content: string
  complaintImg: string[]
}
/** The second sign in "tag—complaint" is a dash. */
export const saveImComplaint = post('/chat/tag—complaint/save', aes<ImComplaint>(), plain<null>())

// ---- Groups

export interface FoundGroup {
  groupid: string
  name: string
  faceurl: string
}
export const searchGroups = post(
  '/chat/tag-group/searchName',
  query<{ identity: 0; pageSize: number; name: string }>(),
  listOf(plain<FoundGroup>(), 'records'),
)

export interface GroupNotice {
  content: string
  /** Comma-joined pictures; "" for none. */
  image: string
  time: string
}
/** Groups go by their whole conversation id here: "GROUP" and the group's. The newest notice comes first. */
export const groupNotices = get(
  '/chat/tag-group-notice/list',
  query<{ groupId: string; identity: 0; pageSize: number }>(),
  listOf(plain<GroupNotice>(), 'records'),
)
export const saveGroupNotice = post(
  '/chat/tag-group-notice/save',
  plain<{ content: string; groupId: string; identity: 0; image: string }>(),
  plain<null>(),
)
