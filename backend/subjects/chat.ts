/** Who the accounts of the messaging service are, who is friends with whom, and the archive of what was sent. */
import {
  deleteFriend,
  friendsAdd,
  messageForShow,
  provingInfo,
  quantityStatistics,
  saveFriendRequest,
  saveMessage,
  storeUserOrderPreList,
  type FriendAddRequest,
  type ImAccountId,
  type MessageCounters,
} from '@/subjects/chat/api'
import { members, newId, type Member } from '../members'
import { befriend, knowAccounts, onArrival, profileOf, remarkFor, setRemark, unreadIn } from '../messaging'
import { drawn } from '../pictures'
import { push } from '../push'
import { works } from './workorders'
import { answer, pageOf, refuse } from '../wire'
import { personOf } from '../world/people'
import { shopOf, shops } from '../world/shops'
import { staffOf, workerOf } from '../world/staff'

/**
 * An account is an id and a kind: 0 is a member or another person, 1 a shop, 2 a worker or a
 * shop's customer service, 3 the adviser. `partsOf` splits at "_", so ids must not contain one.
 */
export const accountOf = ({ id }: Pick<Member, 'id'>): ImAccountId => `${id}_0`
const partsOf = (account: ImAccountId) => account.split('_') as [id: string, kind: string]
export const memberBehind = (account: ImAccountId) => members.find(member => accountOf(member) === account)

// The one place that decides which accounts exist. Undefined means there is none, and handlers
// such as `friendsAdd` refuse accounts without a profile.
knowAccounts(account => {
  const [id, kind] = partsOf(account)
  switch (kind) {
    case '0': {
      const member = memberBehind(account)
      const person = personOf(id)
      return member
        ? { nick: member.nickname, avatar: member.avatar }
        : person && { nick: person.name, avatar: person.avatar }
    }
    case '1': {
      const store = shopOf(id)?.store
      // A shop that has just opened has nobody to answer.
      return store && staffOf(id).length ? { nick: store.name, avatar: store.plaque.split(',')[0]! } : undefined
    }
    case '2': {
      // Workers come first; an id that is no worker's may still be the customer service of a shop.
      const worker = workerOf(id)
      if (worker) return { nick: worker.name, avatar: drawn('person', worker.name) }
      const shop = shops.find(({ store }) => store.customerService === id)
      return shop && { nick: `${shop.store.name}客服`, avatar: drawn('person', `客服${id}`) }
    }
    case '3':
      return id === '3001' ? { nick: '养车顾问小林', avatar: drawn('person', '小林') } : undefined
  }
})

// ---- Friends. The back end keeps a list for each account, the messaging service who may write to whom.

interface Friend {
  id: string
  toAccount: ImAccountId
}
/**
 * Lists run one way: that A has B doesn't put A on B's list.
 */
const friends = new Map<ImAccountId, Friend[]>()
/** The latest first. */
export const friendsOf = (account: ImAccountId) => friends.get(account) ?? []
const hasFriend = (account: ImAccountId, other: ImAccountId) => friendsOf(account).some(f => f.toAccount === other)
export function listFriend(account: ImAccountId, toAccount: ImAccountId, remark = '') {
  // A friend already listed isn't added again, but a new remark is still set. An empty remark
  // leaves the old one alone.
  if (!hasFriend(account, toAccount)) friends.set(account, [{ id: newId(), toAccount }, ...friendsOf(account)])
  if (remark) setRemark(account, toAccount, remark)
}
/** In the list, and with the right to write. */
export function addFriend(account: ImAccountId, toAccount: ImAccountId, remark = '') {
  listFriend(account, toAccount, remark)
  befriend(account, toAccount)
}
function dropFriend(account: ImAccountId, other: ImAccountId) {
  friends.set(
    account,
    friendsOf(account).filter(({ toAccount }) => toAccount !== other),
  )
  // Clears the remark too, so that it doesn't come back if the two become friends again.
  setRemark(account, other, '')
}

answer(friendsAdd, ({ user, fields: { toAccount } }) => {
  if (!profileOf(toAccount)) refuse('对方还没有开通消息')
  addFriend(accountOf(user), toAccount)
  return null
})
answer(deleteFriend, ({ user, fields: { toAccount } }) => {
  const account = accountOf(user)
  // Checks the user's own list only, then drops the friendship on both sides.
  if (!hasFriend(account, toAccount)) refuse('对方不是您的好友')
  dropFriend(account, toAccount)
  dropFriend(toAccount, account)
  return null
})

export const friendRequests: (FriendAddRequest & { id: string })[] = []
export function askFriend(request: FriendAddRequest) {
  friendRequests.push({ id: newId(), ...request })
  const asked = memberBehind(request.toAccount)
  // Just members get a push; a request to someone else waits in the list.
  if (asked) push(asked, 109, '好友申请', `${profileOf(request.fromAccount)?.nick}：${request.addwording}`)
}
answer(saveFriendRequest, ({ user, fields: request }) => {
  const { fromAccount, toAccount } = request
  // The sender's account comes with the request, so it has to match the user; otherwise one could
  // ask in another's name.
  if (fromAccount !== accountOf(user)) refuse('没有权限')
  if (toAccount === fromAccount) refuse('不能添加自己为好友')
  if (hasFriend(fromAccount, toAccount)) refuse('你们已经是好友了')
  // One open request for each pair and direction; the same request the other way round still
  // passes.
  if (friendRequests.some(r => r.fromAccount === fromAccount && r.toAccount === toAccount))
    refuse('您已发送过申请，请等待对方通过')
  askFriend(request)
  return null
})

answer(provingInfo, ({ user, fields: { mianId, toUserId } }) => {
  if (mianId !== accountOf(user)) refuse('没有权限')
  const [id, kind] = partsOf(toUserId)
  const found = profileOf(toUserId)
  // Someone who left may still have a profile, so that is checked separately. Both cases get the
  // same text and the code 10000.
  if (!found || personOf(id)?.left) refuse('用户已注销', null, '10000')
  // Each kind keeps its introduction elsewhere. A member's own record comes before the person of
  // the same id, and a missing text becomes an empty string below.
  const introduction =
    kind === '0'
      ? (memberBehind(toUserId) ?? personOf(id))?.introduction
      : kind === '1'
        ? shopOf(id)?.store.introduction
        : workerOf(id)?.introduction
  return {
    relation: hasFriend(mianId, toUserId) ? 1 : 0,
    name: found.nick,
    image: found.avatar,
    introduction: introduction ?? '',
  }
})

// ---- What waits in the messages tab

const counters: ((who: Member) => Partial<MessageCounters>)[] = []
/** Each subject adds what it counts there. */
export const countMessages = (count: (typeof counters)[number]) => void counters.push(count)
countMessages(who => ({ applySize: friendRequests.filter(request => request.toAccount === accountOf(who)).length }))
// The zeros come first so that a number nobody counts is still sent. Counters replace values and
// don't add them up: if two return the same key, the one registered later wins.
answer(quantityStatistics, ({ user }) =>
  Object.assign(
    { applySize: 0, praise: 0, beFollow: 0, noticeSize: 0, discussPraise: 0, publishPraise: 0 },
    ...counters.map(count => count(user)),
  ),
)

/** A member who doesn't read a message at once gets a push. */
onArrival(({ from, to, conversationType, type, payload }) => {
  const member = conversationType === 'C2C' && memberBehind(to)
  if (!member || !member.device) return
  // The reader's own remark for the sender comes first, as they know the sender by it; then the
  // nickname, then a general title.
  const title = remarkFor(to, from) || profileOf(from)?.nick || '新消息'
  const text = messageForShow({ type, payload, isRevoked: false, flow: 'in' } as Parameters<typeof messageForShow>[0])
  // Whether the message is unread is checked after 1.2 seconds, not on arrival, so someone who has
  // the chat open gets no push.
  setTimeout(() => unreadIn(to, `C2C${from}`) && push(member, 109, title, text), 1200).unref()
})

// ---- The archive

export const archive: { fromAccount: string; toAccount: string; msgType: string; msgContent: string }[] = []
answer(saveMessage, ({ user, fields: record }) => {
  // Members can file messages only under their own account.
  if (record.fromAccount !== accountOf(user)) refuse('没有权限')
  archive.push(record)
  return null
})

// The app asks by the shop's account, such as "12_1", so the order's shop id gets the same ending
// before they are compared. Deleted orders are left out before paging, which keeps the pages full.
answer(storeUserOrderPreList, ({ user, fields: { storeId, pageSize } }) =>
  pageOf(
    works.filter(({ owner, order, deleted }) => owner === user && !deleted && `${order.storeId}_1` === storeId),
    pageSize,
  ).map(({ order }) => order),
)
