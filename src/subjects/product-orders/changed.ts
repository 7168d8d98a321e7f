import { emit } from '@/phone/events'

declare module '@/phone/events' {
  interface Events {
    /** The answer to a change came after its page was left: who shows orders of products has read them too early. */
    productOrders: void
  }
}

export const ordersChanged = (page: { isOnTop: () => boolean }) => page.isOnTop() || emit('productOrders', undefined)
