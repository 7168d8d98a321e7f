/**
 * Calls of the messaging service's administration API. They go out under the administrator's signature, which lives in
 * memory; their address carries it and is never logged. Each answers undefined when the service fails or refuses.
 */
import { settings } from '@/settings'
import { pause } from '@/phone/feedback'
import { loginid } from '@/wire/session'
import type { ImAccountId, JoinOption } from './api'
import type { GroupRole } from './client'
import { allUserSig } from './signatures'

type Answer<T> = T & { ActionStatus?: string }
/** Whatever the service answers, also a refusal. */
async function send<T extends object = object>(path: string, body: object, more = {}): Promise<Answer<T> | undefined> {
  const usersig = await allUserSig()
  if (!usersig) return undefined
  const query = new URLSearchParams({
    sdkappid: String(settings.SDKAppID),
    identifier: 'administrator',
    usersig,
    contenttype: 'json',
    ...more,
  })
  try {
    const response = await fetch(`${settings.imAdminHost}/v4/${path}?${query}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
      signal: AbortSignal.timeout(60_000),
    })
    return (await response.json()) as Answer<T>
  } catch {
    return undefined
  }
}
async function administer<T extends object = object>(...request: Parameters<typeof send>): Promise<T | undefined> {
  const answer = await send<T>(...request)
  return answer?.ActionStatus === 'FAIL' ? undefined : answer
}

/** "NotImported": the messaging service doesn't know the account. */
export const accountStatus = async (account: ImAccountId) =>
  (
    await administer<{ ResultItem?: { AccountStatus: string }[] }>('im_open_login_svc/account_check', {
      CheckItem: [{ UserID: account }],
    })
  )?.ResultItem?.[0]?.AccountStatus
/** The user's unread one-to-one messages. */
export const unreadMessages = async () =>
  (await administer<{ AllC2CUnreadMsgNum: number }>('openim/get_c2c_unread_msg_num', { To_Account: loginid.get() }))
    ?.AllC2CUnreadMsgNum

/** What nobody else would make up for goes out again until it has succeeded, for a minute. */
async function insist(...request: Parameters<typeof send>) {
  for (let patience = 1000; patience < 60_000 && !(await administer(...request)); patience *= 2) await pause(patience)
}
/** Ends a friendship at the messaging service, in both directions. */
export const friendDelete = (account: ImAccountId) =>
  insist('sns/friend_delete', {
    From_Account: loginid.get(),
    To_Account: [account],
    DeleteType: 'Delete_Type_Both',
  })
/** Makes the user and the account friends there. */
export const friendAdd = (account: ImAccountId) =>
  insist(
    'sns/friend_add',
    { From_Account: loginid.get(), AddFriendItem: [{ To_Account: account, AddSource: 'AddSource_Type_Search' }] },
    { random: '99999999' },
  )
/** The same for someone the user wants to write to. A refusal doesn't matter: they may be friends already. */
export const friendAddConsult = (account: ImAccountId) =>
  send('sns/friend_add', {
    From_Account: loginid.get(),
    AddFriendItem: [{ To_Account: account, AddSource: 'AddSource_Type_Consult' }],
  })

/** Writes to each of these accounts in the user's name. */
export function sendText(accounts: ImAccountId[], text: string) {
  const MsgRandom = Math.floor(Math.random() * 1_000_000)
  return Promise.all(
    accounts.map(To_Account =>
      administer('openim/sendmsg', {
        From_Account: loginid.get(),
        To_Account,
        MsgRandom,
        MsgBody: [{ MsgType: 'TIMTextElem', MsgContent: { Text: text } }],
      }),
    ),
  )
}

// ---- Groups, by their bare id

const group = <T extends object = object>(command: string, GroupId: string, more: object = {}) =>
  administer<T>(`group_open_http_svc/${command}`, { GroupId, ...more })
/** The user's role in a group; undefined for who isn't in it. */
export const getRoleInGroup = async (groupID: string) =>
  (
    await group<{ UserIdList?: { Role: GroupRole }[] }>('get_role_in_group', groupID, {
      User_Account: [loginid.get()],
    })
  )?.UserIdList?.[0]?.Role
export const modifyGroup = (groupID: string, change: { Name?: string; ApplyJoinOption?: JoinOption }) =>
  group('modify_group_base_info', groupID, change)
/** What stands on the group's board, once the back end has it among its notices. */
export const setNotification = (GroupId: string, Notification: string) =>
  insist('group_open_http_svc/modify_group_base_info', { GroupId, Notification })
export const modifyMember = (groupID: string, account: ImAccountId, Role: 'Admin' | 'Member') =>
  group('modify_group_member_info', groupID, { Member_Account: account, Role })
export const deleteMember = (groupID: string, account: ImAccountId) =>
  group('delete_group_member', groupID, { MemberToDel_Account: [account] })
export const destroyGroup = (groupID: string) => group('destroy_group', groupID)
