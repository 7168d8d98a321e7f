/** The life of a coupon given in a chat, and the messages that the list sends itself. */
import {
  giveCoupon,
  receiveCoupon,
  revokeCoupon,
  type ChatMessage,
  type ConversationId,
  type MessageOf,
} from '@/subjects/chat/api'
import { create, modify, send, withdraw } from '@/subjects/chat/client'
import type { WalletCoupon } from '@/subjects/coupons/api'
import { during, toast } from '@/phone/feedback'
import { report } from '@/phone/monitor'
import { ask, call } from '@/wire/ask'
import { parseCustom } from './custom'

/** The coupon as it was held, and the gift's id. */
export type CouponGift = Omit<WalletCoupon, 'money'> & { money: string; giveCouponId: string }
type GiftMessage = MessageOf<'TIMCustomElem'>

let succeeded = false
/** Conversations to which something is on its way. */
export const written = new Set<ConversationId>()
/** Answers the error of a message that didn't get through. */
export async function deliver(message: ChatMessage) {
  written.add(message.conversationID)
  try {
    await send(message)
    if (!succeeded) report('sendMessage', 'sendMessage-success')
    succeeded = true
  } catch (error) {
    report('sendMessage', `sendMessage-failed#error: ${error}`)
    return error
  } finally {
    written.delete(message.conversationID)
  }
}

/** Puts the coupon aside for the other one; the card to send, or undefined after a refusal. */
export async function makeGift(coupon: WalletCoupon) {
  const wanted = { couponsId: String(coupon.couponsId), receiveId: String(coupon.id) }
  const giveCouponId = await during('发送中', ask(giveCoupon, wanted))
  if (giveCouponId === undefined) return undefined
  const gift: CouponGift = { ...coupon, money: String(coupon.money), giveCouponId }
  return { data: 'coupon', extension: JSON.stringify(gift) }
}
const giftIn = (message: GiftMessage) => ({ giveId: String(parseCustom(message).record.giveCouponId) })

const claiming = new Set<string>()
/** The receiver takes the coupon; the giver gets the card back, marked as claimed. */
export async function claimGift(
  message: GiftMessage,
  alter: (message: ChatMessage) => void,
  answer: (message: ChatMessage) => unknown,
  tell: (text: string) => unknown,
) {
  const { ID, payload, from } = message
  if (payload.description === '1' || payload.description === '-1' || claiming.has(ID)) return
  claiming.add(ID)
  try {
    const reply = await during('领取中', call(receiveCoupon, giftIn(message)))
    tell(reply.ok ? '领取成功！' : reply.message)
    if (!reply.ok && !reply.message.includes('已过期')) return
    const settled: GiftMessage = { ...message, payload: { ...payload, description: reply.ok ? '1' : '-1' } }
    alter(settled)
    await modify(settled)
    if (reply.ok) {
      const place = { conversationID: message.conversationID, type: message.conversationType }
      await answer(create(place, from, 'TIMCustomElem', settled.payload))
    }
  } catch {
    // The coupon is claimed all the same; only the other side's card doesn't know yet.
  } finally {
    claiming.delete(ID)
  }
}

/** The giver takes an open gift back. */
export async function withdrawGift(message: GiftMessage) {
  const done = await during('撤回中', ask(revokeCoupon, giftIn(message)))
  if (done === undefined) return
  try {
    await withdraw(message) // the change comes back as an event
  } catch {
    toast('消息撤回失败，请稍后再试')
  }
}
/** Its card was refused: the coupon goes back to the giver. */
export const dropGift = (message: GiftMessage) => call(revokeCoupon, giftIn(message))
