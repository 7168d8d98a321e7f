/** The lists of friends, requests and groups. */
import {
  answerFriendRequest,
  friendList,
  friendRequestList,
  groupNotices,
  modifyRemarks,
  phoneGetId,
  saveGroupNotice,
  searchGroups,
  type GroupNotice,
} from '@/subjects/contacts/api'
import { accountOf, addFriend, friendRequests, friendsOf } from './chat'
import { memberWith } from '../members'
import { groups, profileOf, remarkFor, setRemark } from '../messaging'
import { answer, pageOf, refuse } from '../wire'
import { everybody } from '../world/people'
import { moment } from '../world/times'

answer(friendList, ({ user, fields: { pageSize } }) => ({
  records: pageOf(friendsOf(accountOf(user)), pageSize, 15).map(({ id, toAccount }) => {
    const { nick = '', avatar = '' } = profileOf(toAccount) ?? {}
    return { id, toAccount, name: nick, image: avatar, remark: remarkFor(accountOf(user), toAccount) || null }
  }),
}))
answer(modifyRemarks, ({ user, fields: { remarks, toUserId } }) => {
  if (!friendsOf(accountOf(user)).some(({ toAccount }) => toAccount === toUserId)) refuse('对方不是您的好友')
  setRemark(accountOf(user), toUserId, remarks)
  return null
})
answer(phoneGetId, ({ fields: { phone, identity = '0' } }) => {
  const member = identity === '0' ? memberWith(phone) : undefined
  const person = identity === '0' ? everybody().find(p => p.phone === phone && !p.left) : undefined
  if (member) return { id: member.id, identity: 0, name: member.nickname, image: member.avatar }
  if (person) return { id: person.id, identity: 0, name: person.name, image: person.avatar }
  refuse('没有找到用户')
})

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
  const at = friendRequests.findIndex(({ id, toAccount }) => id === typeId && toAccount === accountOf(user))
  if (at < 0) refuse('该申请已处理')
  const [request] = friendRequests.splice(at, 1)
  if (type !== 'true') return null
  const { fromAccount, toAccount, remark: theirs } = request!
  addFriend(toAccount, fromAccount, remark)
  addFriend(fromAccount, toAccount, theirs)
  return null
})

answer(searchGroups, ({ fields: { name, pageSize } }) => ({
  records: pageOf(
    [...groups.values()].filter(group => group.name.includes(name)),
    pageSize,
  ).map(({ groupID, name, avatar }) => ({ groupid: groupID, name, faceurl: avatar })),
}))

/** By the group's conversation id, the newest first. */
export const notices = new Map<string, GroupNotice[]>()
answer(groupNotices, ({ fields: { groupId, pageSize } }) => ({ records: pageOf(notices.get(groupId) ?? [], pageSize) }))
answer(saveGroupNotice, ({ user, fields: { groupId, content, image } }) => {
  const member = groups.get(groupId.replace('GROUP', ''))?.members.get(accountOf(user))
  if (!member || member.role === 'Member') refuse('无发布权限')
  notices.set(groupId, [{ content, image, time: moment() }, ...(notices.get(groupId) ?? [])])
  return null
})
