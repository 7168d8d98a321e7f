/** The way into a chat, and the mark on the messages tab. */
import { friendsAdd, quantityStatistics, type ImAccountId } from './api'
import { during, frontPage, sheet, toast } from '@/phone/feedback'
import { push } from '@/phone/pages'
import { stored } from '@/phone/storage'
import { tabBadge } from '@/phone/tabbar'
import { call } from '@/wire/ask'
import { accountStatus, friendAddConsult, unreadMessages } from './admin'

/** Makes the account a contact, and asks whether the messaging service knows it. */
async function meet(account: string) {
  await call(friendsAdd, { identity: 0, toAccount: account })
  return accountStatus(account)
}
/** Opens the chat with an account: a shop's id and "_1", a worker's and "_2". Who has left the page meanwhile stays there. */
export async function $gotoIM(account: string, unknown = '本店暂未设置客服,请联系商户') {
  const page = frontPage.value
  const status = await during('', meet(account))
  if (page !== frontPage.value) return
  if (status === 'NotImported') toast(unknown)
  else if (status) await push('/pages/TUI-Chat/chat', { conversationID: 'C2C' + account })
}
/** The same for a shop, as a friend. */
export async function consultShop(storeId: string) {
  const account: ImAccountId = `${storeId}_1`
  const page = frontPage.value
  const answered = await during('', friendAddConsult(account))
  if (page !== frontPage.value) return
  if (answered) await push('/pages/TUI-Chat/chat', { conversationID: 'C2C' + account })
  else toast('暂时无法联系门店，请稍后再试')
}
/** Lets the user choose whom of a shop to ask: its customer-service worker, where it has one, or the shop itself. */
export async function chooseChat(storeId: string, worker: string | null | undefined, unknown?: string) {
  const accounts = { 咨询客服: worker && `${worker}_2`, 咨询商家: `${storeId}_1` }
  const open = Object.entries(accounts).filter(([, account]) => account)
  const chosen = open[await sheet({ items: open.map(([name]) => name) })]
  if (chosen?.[1]) await $gotoIM(chosen[1], unknown)
}

/** Unread one-to-one messages, as last counted. */
export const AllC2CUnreadMsgNum = stored('AllC2CUnreadMsgNum', 0)

let latest = 0
/** Marks the messages tab: the unread messages, or "new" for requests, likes, followers and notices. */
export async function getIMnum() {
  const mine = ++latest
  const unread = await unreadMessages()
  if (unread === undefined || mine !== latest) return
  AllC2CUnreadMsgNum.set(unread)
  if (unread > 0) return void (tabBadge.value = String(unread))
  const reply = await call(quantityStatistics, { identity: 0 })
  if (!reply.ok || !reply.data || mine !== latest) return
  const { applySize, praise, beFollow, noticeSize } = reply.data
  tabBadge.value = [applySize, praise, beFollow, noticeSize].some(count => count > 0) ? 'new' : ''
}
