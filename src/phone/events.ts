/** Messages between live pages. They reach who listens at that moment, also covered pages; nothing is replayed. */
import { getCurrentScope, onScopeDispose } from 'vue'

/**
 * Each event with what it carries. A subject declares its own beside its records:
 *
 *   declare module '@/phone/events' {
 *     interface Events {
 *       orderPaid: { id: string }
 *     }
 *   }
 */
export interface Events {
  /** "查看订单详情" after a payment: the pay page opens its list of purchases. */
  viewpay: { state: number }
  /** A place was chosen for the square. */
  choosecityEmit: { msg: string; type: number }
  /** A brand and model was chosen for a circle. */
  cartype: { type: string }
}

type Listener<K extends keyof Events> = (message: Events[K]) => unknown
const listeners = new Map<string, Set<Listener<any>>>()

/** Listens until the returned function is called; in a page's set-up until the page ends. */
export function on<K extends keyof Events>(name: K, listener: Listener<K>) {
  const all = listeners.get(name) ?? new Set()
  listeners.set(name, all.add(listener))
  const off = () => void all.delete(listener)
  if (getCurrentScope()) onScopeDispose(off)
  return off
}
export function once<K extends keyof Events>(name: K, listener: Listener<K>) {
  const off = on(name, message => {
    off()
    return listener(message)
  })
  return off
}
export const emit = <K extends keyof Events>(name: K, message: Events[K]) =>
  [...(listeners.get(name) ?? [])].forEach(listener => listener(message))
