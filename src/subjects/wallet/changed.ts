/** Money, points or payout accounts have changed, maybe by a page that was left meanwhile. Whoever shows them reads anew. */
import { emit } from '@/phone/events'

declare module '@/phone/events' {
  interface Events {
    walletChanged: void
  }
}

export const walletChanged = () => emit('walletChanged', undefined)
