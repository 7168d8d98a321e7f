/** The lists of friends, requests and groups. */
import {
  answerFriendRequest,
  friendList,
  friendRequestList,
  groupNotices,
  modifyRemarks,
  phoneGetId,
  saveGroupNotice,
  saveImComplaint,
  searchGroups,
  selectIds,
  type FoundAccount,
  type GroupNotice,
  type ImComplaint,
} from '@/subjects/contacts/api'
import type { FriendAddRequest } from '@/subjects/chat/api'
import { accountOf, friendRequests, friendsOf, listFriend } from './chat'
import { memberWith, newId, type Member } from '../members'
import { groups, profileOf, remarkFor, setRemark } from '../messaging'
import { answer, pageOf, refuse } from '../wire'
import { everybody, personOf } from '../world/people'
import { workerWith } from '../world/staff'
import { moment } from '../world/times'

// Name and avatar are looked up for each answer, so changes to a profile show at once. An empty
// remark is sent as null.
answer(friendList, ({ user, fields: { pageSize } }) =>
  pageOf(friendsOf(accountOf(user)), pageSize, 15).map(({ id, toAccount }) => {
    const { nick = '', avatar = '' } = profileOf(toAccount) ?? {}
    return { id, toAccount, name: nick, image: avatar, remark: remarkFor(accountOf(user), toAccount) || null }
  }),
)
answer(modifyRemarks, ({ user, fields: { remarks, toUserId } }) => {
  if (!friendsOf(accountOf(user)).some(({ toAccount }) => toAccount === toUserId)) refuse('对方不是您的好友')
  setRemark(accountOf(user), toUserId, remarks)
  return null
})

/**
 * Turns an id and an identity into an account such as 15_2 for id 15 and identity '2'. It refuses
 * a missing id, an identity other than '0' or '2', a person who has left and an account without a
 * profile, all with the same text, so the caller can't tell which it was.
 */
function foundAccount(id: string | undefined, identity: string): FoundAccount {
  const found = id && ['0', '2'].includes(identity) && !personOf(id)?.left && profileOf(`${id}_${identity}`)
  return found ? { id, identity: Number(identity), name: found.nick, image: found.avatar } : refuse('没有找到用户')
}
answer(phoneGetId, ({ fields: { phone, identity } }) => {
  // Members are searched first, then the other people of the world. Identity '2' ignores this
  // result and looks for a worker with that number, since one phone may belong to both.
  const owner = memberWith(phone) ?? everybody().find(person => person.phone === phone)
  return foundAccount(identity === '2' ? workerWith(phone)?.worId : owner?.id, identity)
})
answer(selectIds, ({ fields: { toUserId, toIdentity } }) => foundAccount(toUserId, toIdentity))

answer(friendRequestList, ({ user, fields: { pageSize } }) =>
  pageOf(
    friendRequests.filter(({ toAccount }) => toAccount === accountOf(user)),
    pageSize,
  ).map(({ id, fromAccount, addwording }) => {
    const { nick = '', avatar = '' } = profileOf(fromAccount) ?? {}
    return { id, fromAccount, toName: nick, toImage: avatar, addwording }
  }),
)
answer(answerFriendRequest, ({ user, fields: { type, typeId, remark } }) => {
  // Matches the receiver as well as the id, so a user can answer only requests addressed to them.
  const at = friendRequests.findIndex(({ id, toAccount }) => id === typeId && toAccount === accountOf(user))
  if (at < 0) refuse('该申请已处理')
  // The request is removed before looking at the answer, because declining uses it up too. type
  // arrives as text: only 'true' agrees, anything else declines.
  const [request] = friendRequests.splice(at, 1)
  if (type !== 'true') return null
  befriended(request!, remark)
  return null
})
/** Both lists have them now. Whoever agrees also tells the messaging service. */
export function befriended({ fromAccount, toAccount, remark }: FriendAddRequest, theirs = '') {
  // Two rows, one for each side. theirs is the remark given by whoever agreed, while the remark
  // within the request belongs to the one who asked.
  listFriend(toAccount, fromAccount, theirs)
  listFriend(fromAccount, toAccount, remark)
}

// A plain, case-sensitive search within the name; an empty text matches every group.
answer(searchGroups, ({ fields: { name, pageSize } }) =>
  pageOf(
    [...groups.values()].filter(group => group.name.includes(name)),
    pageSize,
  ).map(({ groupID, name, avatar }) => ({ groupid: groupID, name, faceurl: avatar })),
)

/**
 * Newest first. The desk for complaints about people and groups removes entries from this same
 * array once they are dealt with.
 */
export const complaints: (ImComplaint & { id: string; owner: Member })[] = []
answer(saveImComplaint, ({ user, fields }) => {
  if (!fields.content) refuse('请输入投诉内容')
  complaints.unshift({ ...fields, id: newId(), owner: user })
  return null
})

/** By the group's conversation id, the newest first. */
export const notices = new Map<string, GroupNotice[]>()
answer(groupNotices, ({ fields: { groupId, pageSize } }) => pageOf(notices.get(groupId) ?? [], pageSize))
// The id comes with the prefix GROUP, which is cut off to find the group but kept in the key of
// notices, as groupNotices looks them up by the id it is sent. An unknown group, a stranger and an
// ordinary member all get the same refusal.
answer(saveGroupNotice, ({ user, fields: { groupId, content, image } }) => {
  const member = groups.get(groupId.replace('GROUP', ''))?.members.get(accountOf(user))
  if (!member || member.role === 'Member') refuse('无发布权限')
  notices.set(groupId, [{ content, image, time: moment() }, ...(notices.get(groupId) ?? [])])
  return null
})
