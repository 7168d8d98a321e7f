/** Contacts: who can be written to, and requests to be friends. */
import { friendsAdd, quantityStatistics, saveFriendRequest, type FriendAddRequest } from '@/subjects/chat/api'
import { members } from '../members'
import { administer } from '../messaging'
import { answer, refuse } from '../wire'
import { shopOf, shops } from '../world/shops'
import { workerOf } from '../world/staff'

/** An account is an id, "_" and its kind: 0 car owner, 1 shop, 2 worker or customer service. */
export function accountExists(account: string) {
  const [id = '', kind] = account.split('_')
  if (kind === '0') return members.some(member => member.id === id)
  if (kind === '1') return !!shopOf(id)
  return !!workerOf(id) || shops.some(({ store }) => store.customerService === id)
}
administer('im_open_login_svc/account_check', ({ CheckItem }) => ({
  ResultItem: (CheckItem as { UserID: string }[]).map(({ UserID }) => ({
    UserID,
    AccountStatus: accountExists(UserID) ? 'Imported' : 'NotImported',
  })),
}))

/** Pairs of accounts that may write to each other. */
export const contacts = new Set<string>()
answer(friendsAdd, ({ user, fields: { toAccount } }) => {
  if (!accountExists(toAccount)) refuse('对方还没有开通消息')
  contacts.add(`${user.id}_0 ${toAccount}`)
  return null
})

export const friendRequests: FriendAddRequest[] = []
answer(saveFriendRequest, ({ user, fields: request }) => {
  if (request.fromAccount !== `${user.id}_0`) refuse('没有权限')
  if (request.toAccount === request.fromAccount) refuse('不能添加自己为好友')
  if (friendRequests.some(r => r.fromAccount === request.fromAccount && r.toAccount === request.toAccount))
    refuse('您已发送过申请，请等待对方通过')
  friendRequests.push(request)
  return null
})

/** Messages that an account has not read yet. */
export const unread = new Map<string, number>()
administer('openim/get_c2c_unread_msg_num', ({ To_Account }) => ({ AllC2CUnreadMsgNum: unread.get(To_Account) ?? 0 }))
answer(quantityStatistics, ({ user }) => ({
  applySize: friendRequests.filter(request => request.toAccount === `${user.id}_0`).length,
  praise: 0,
  beFollow: 0,
  noticeSize: 0,
}))
