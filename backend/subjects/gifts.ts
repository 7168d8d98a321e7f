/** Platform coupons as gifts: put aside for who gets the card, claimed, lapsed or taken back. */
import { giveCoupon, receiveCoupon, revokeCoupon } from '@/subjects/chat/api'
import { claims, unused, type Claim } from './coupons'
import { desk } from '../desk'
import { newId, type Member } from '../members'
import { answer, refuse } from '../wire'
import { moment } from '../world/times'

interface Gift {
  id: string
  giver: Member
  claim: Claim
  /**
   * Only an open gift can change. The other three are final.
   */
  state: 'open' | 'claimed' | 'revoked' | 'lapsed'
}
const gifts = new Map<string, Gift>()
const giftOf = (id: string) => gifts.get(id) ?? refuse('没有找到这张优惠券')
/**
 * The first ending wins. The timer still fires after a claim or a recall, but finds the gift no
 * longer open and does nothing. Revoked and lapsed gifts put the coupon back among the claims as
 * unused.
 */
function end(gift: Gift, state: Gift['state']) {
  if (gift.state !== 'open') return
  gift.state = state
  if (state === 'claimed') return
  gift.claim.used = undefined
  claims.push(gift.claim)
}

answer(giveCoupon, ({ user, fields: { receiveId } }) => {
  const claim = unused(user).find(({ id }) => id === receiveId) ?? refuse('这张优惠券已不能赠送')
  // Taken out of the list while the gift is open, so the giver can't give it a second time.
  claims.splice(claims.indexOf(claim), 1)
  claim.used = moment() // an unpaid order that names it can't count on it any more
  const gift: Gift = { id: newId(), giver: user, claim, state: 'open' }
  gifts.set(gift.id, gift)
  // After a day the coupon is the giver's again.
  setTimeout(end, 86_400_000, gift, 'lapsed').unref()
  return gift.id
})
answer(receiveCoupon, ({ user, fields: { giveId } }) => {
  const gift = giftOf(giveId)
  if (gift.giver === user) refuse('不能领取自己赠送的优惠券')
  if (gift.state === 'lapsed') refuse('该优惠券已过期')
  if (gift.state !== 'open') refuse(gift.state === 'claimed' ? '该优惠券已被领取' : '该优惠券已被撤回')
  end(gift, 'claimed')
  // The receiver gets a copy with its own id and time. used has to be cleared, since giving the
  // coupon had set it, and the giver's original stays marked as used.
  claims.push({ ...gift.claim, id: newId(), owner: user, getTime: moment(), used: undefined })
  return null
})
answer(revokeCoupon, ({ user, fields: { giveId } }) => {
  const gift = giftOf(giveId)
  // Only the giver can take a gift back, just as only others can claim it.
  if (gift.giver !== user) refuse('没有权限')
  if (gift.state !== 'open') refuse(gift.state === 'claimed' ? '对方已领取，不能撤回' : '该优惠券已过期')
  end(gift, 'revoked')
  return null
})

desk('赠送的优惠券', () =>
  [...gifts.values()]
    .filter(({ state }) => state === 'open')
    .map(gift => ({
      id: gift.id,
      text: `${gift.giver.nickname}赠送的${gift.claim.coupon.couponsName}，等待领取`,
      steps: { 过了24小时: () => end(gift, 'lapsed') },
    })),
)
