/** The way into a chat, and the mark on the messages tab. */
import { friendsAdd, quantityStatistics } from './api'
import { during, toast } from '@/phone/feedback'
import { push } from '@/phone/pages'
import { stored } from '@/phone/storage'
import { tabBadge } from '@/phone/tabbar'
import { call } from '@/wire/ask'
import { administer } from './admin'
import { loginid } from '@/wire/session'

/** Makes the account a contact, and asks whether the messaging service knows it. */
async function meet(account: string) {
  await call(friendsAdd, { identity: 0, toAccount: account })
  const answer = await administer<{ ResultItem?: { AccountStatus: string }[] }>('/v4/im_open_login_svc/account_check', {
    CheckItem: [{ UserID: account }],
  })
  return answer?.ResultItem?.[0]?.AccountStatus
}
/** Opens the chat with an account: a shop's id and "_1", a worker's and "_2". */
export async function $gotoIM(account: string) {
  const status = await during('', meet(account))
  if (status === 'NotImported') toast('本店暂未设置客服,请联系商户')
  else if (status) await push('/pages/TUI-Chat/chat', { conversationID: 'C2C' + account })
}

/** Unread one-to-one messages, as last counted. */
export const AllC2CUnreadMsgNum = stored('AllC2CUnreadMsgNum', 0)

/** Marks the messages tab: the unread messages, or "new" for requests, likes, followers and notices. */
export async function getIMnum() {
  const answer = await administer<{ AllC2CUnreadMsgNum: number }>('/v4/openim/get_c2c_unread_msg_num', {
    To_Account: loginid.get(),
  })
  if (!answer) return
  const unread = Number(answer.AllC2CUnreadMsgNum)
  AllC2CUnreadMsgNum.set(unread)
  if (unread > 0) return void (tabBadge.value = String(unread))
  const reply = await call(quantityStatistics, { identity: 0 })
  if (!reply.ok || !reply.data) return
  const { applySize, praise, beFollow, noticeSize } = reply.data
  tabBadge.value = [applySize, praise, beFollow, noticeSize].some(count => count > 0) ? 'new' : ''
}
