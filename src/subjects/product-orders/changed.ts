import { onScopeDispose } from 'vue'
import { codeIn } from '@/subjects/pushes/api'
import { emit, on } from '@/phone/events'
import { onPush } from '@/phone/push'

declare module '@/phone/events' {
  interface Events {
    /** The answer to a change came after its page was left: who shows orders of products has read them too early. */
    productOrders: void
  }
}

export const ordersChanged = (page: { isOnTop: () => boolean }) => page.isOnTop() || emit('productOrders', undefined)
/** Also runs when the shop has handed something over, or has answered a return or an exchange. */
export function onOrdersChanged(read: () => unknown) {
  on('productOrders', read)
  onScopeDispose(onPush(({ payload }) => codeIn(payload) === '121' && void read()))
}
