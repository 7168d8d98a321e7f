/** The card that a list opens, for the pages that show one. */
import type { VipCard, VipCardPurchase } from './api'
import { stored } from '@/phone/storage'
import { split } from '@/wire/split'
import { dayOf } from '@/wire/times'

type Pictures = string | string[] | null
/** As lists keep a card: dates without their times, pictures as lists. */
type Listed<T> = Omit<T, 'backImage' | 'detailsImage'> & { backImage: string[]; detailsImage: string[] }
export type ListedCard = Listed<VipCard>
export type ListedPurchase = Listed<VipCardPurchase>

const pictures = (joined: Pictures) => (Array.isArray(joined) ? joined : split(joined))
export const listed = <
  T extends { publishTime: string; validTime: string; backImage: Pictures; detailsImage: Pictures },
>(
  card: T,
): Listed<T> => ({
  ...card,
  publishTime: dayOf(card.publishTime),
  validTime: dayOf(card.validTime),
  backImage: pictures(card.backImage),
  detailsImage: pictures(card.detailsImage),
})

/** A card on sale; a bought one as its list has it; or one whose own page leads on to what is on sale. */
export const vipcardinfo = stored<ListedCard | { cardUser: ListedPurchase } | ListedPurchase | null>(
  'vipcardinfo',
  null,
)
const handed = () => {
  const card = vipcardinfo.get()
  return card && 'cardUser' in card ? card.cardUser : card
}
/** What was handed over, if it is this card: another may have been opened since. */
export function handedCard(vipId: string) {
  const card = handed()
  return card?.vipId === vipId ? card : undefined
}
export function handedPurchase(buyId: string) {
  const card = handed()
  return card && 'buyId' in card && card.buyId === buyId ? card : undefined
}
