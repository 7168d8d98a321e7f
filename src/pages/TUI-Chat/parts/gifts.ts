/** The life of a coupon given in a chat. */
import { giveCoupon, receiveCoupon, revokeCoupon, type ChatMessage, type MessageOf } from '@/subjects/chat/api'
import { create, modify, withdraw } from '@/subjects/chat/client'
import { unusedPlaList, type WalletCoupon } from '@/subjects/coupons/api'
import { isGone, sendsOnce } from '@/kit/once'
import { findRows } from '@/kit/paged-list'
import { during, pause } from '@/phone/feedback'
import { call, seek } from '@/wire/ask'
import { readTime } from '@/wire/times'
import { parseCustom } from './custom'

/** The coupon as it was held, and the gift's id. */
type CouponGift = Omit<WalletCoupon, 'money'> & { money: string; giveCouponId: string }
type GiftMessage = MessageOf<'TIMCustomElem'>

const giftIn = (message: GiftMessage) => ({ giveId: String(parseCustom(message).record.giveCouponId) })

/** Where a coupon is, only the unused ones tell. */
const unusedOn = (pageSize: number) => seek(unusedPlaList, { pageSize })
const isHeld = async (fits: (coupon: WalletCoupon) => boolean) => (await findRows(unusedOn, fits))?.map(() => null)
const once = sendsOnce()
type Tell = (text: string) => unknown

/** Puts the coupon aside for the other one; the card to send, or undefined after a refusal. */
export async function makeGift(coupon: WalletCoupon, tell: Tell) {
  const wanted = { couponsId: String(coupon.couponsId), receiveId: String(coupon.id) }
  const isPutAside = isGone(unusedOn, held => held.id === coupon.id, '')
  // Without an answer once more, which looks first whether the coupon is still there
  const give = () => once(`give ${coupon.id}`, () => call(giveCoupon, wanted), isPutAside)
  const sent = give().then(reply => (reply.ok || reply.code ? reply : give()))
  const { ok, data: giveCouponId, message } = await during('发送中', sent)
  if (!ok) return void tell(message)
  // The answer with the gift's id got lost: nobody can be sent the card
  if (!giveCouponId) return void tell('网络不给力，优惠券未能送出，24小时后退回')
  const gift: CouponGift = { ...coupon, money: String(coupon.money), giveCouponId }
  return { data: 'coupon', extension: JSON.stringify(gift) }
}

const claiming = new Set<string>()
/** The receiver takes the coupon; the giver gets the card back, marked as claimed. */
export async function claimGift(
  message: GiftMessage,
  alter: (message: ChatMessage) => void,
  answer: (message: ChatMessage) => unknown,
  tell: Tell,
) {
  const { ID, payload, from } = message
  if (payload.description === '1' || payload.description === '-1' || claiming.has(ID)) return
  claiming.add(ID)
  try {
    const { couponsId } = parseCustom(message).record
    const claim = once(
      `claim ${ID}`,
      () => call(receiveCoupon, giftIn(message)),
      since => isHeld(held => held.couponsId === couponsId && readTime(held.getTime ?? '') >= since),
    )
    const reply = await during('领取中', claim)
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

/** Cards whose coupon is back with the giver already: only the message is left to withdraw. */
const revoked = new Set<string>()
/** The giver takes an open gift back. */
export async function withdrawGift(message: GiftMessage, tell: Tell) {
  const { id } = parseCustom(message).record
  const revoke = () => call(revokeCoupon, giftIn(message))
  if (!revoked.has(message.ID)) {
    const reply = await during(
      '撤回中',
      once(`revoke ${message.ID}`, revoke, () => isHeld(held => held.id === id)),
    )
    if (!reply.ok) return tell(reply.message)
  }
  revoked.add(message.ID)
  try {
    await withdraw(message) // the change comes back as an event
  } catch {
    tell('消息撤回失败，请稍后再试')
  }
}
/** Its card didn't get through: the coupon goes back to the giver as soon as the back end can be reached. */
export async function dropGift(message: GiftMessage) {
  let reply = await call(revokeCoupon, giftIn(message))
  for (let patience = 1000; !reply.code; patience = Math.min(patience * 2, 60_000)) {
    await pause(patience)
    reply = await call(revokeCoupon, giftIn(message))
  }
  if (reply.ok) await withdraw(message).catch(() => {}) // it may be there, and only its answer got lost
}
