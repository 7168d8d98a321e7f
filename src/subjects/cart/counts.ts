/**
 * Saves the changed counts of cart lines: some time after the last change, one request a line at a time, the newest
 * count last.
 */
import { onScopeDispose } from 'vue'
import { deleteFromCart, updateCart, type CartLine } from './api'
import { during } from '@/phone/feedback'
import { ask, call, type Reply } from '@/wire/ask'

export function useCounts(delay: number, answered: (reply: Reply<null>) => unknown) {
  interface Change {
    line: CartLine
    timer?: ReturnType<typeof setTimeout>
    /** To be sent now, or as soon as the last count was answered. */
    due?: boolean
    /** Ends with whether the newest count was taken. */
    sending?: Promise<boolean>
    /** There was no answer: it goes out again with the next purchase or reading. */
    lost?: boolean
  }
  const changes = new Map<string, Change>()
  /** Lines that are being taken out: their counts matter no more, unless that fails. */
  const leaving = new Set<string>()
  /** How many changes there have been. */
  let made = 0

  async function send(change: Change) {
    let reply: Reply<null>
    do {
      change.due = false
      const { cartId, productId, productSize, shopId } = change.line
      reply = await call(updateCart, { cartId, productId, productSize, storeId: shopId })
    } while (change.due)
    change.sending = undefined
    change.lost = !reply.ok && !reply.code
    if (changes.get(change.line.cartId) === change && !leaving.has(change.line.cartId)) answered(reply)
    return reply.ok
  }
  function sendNow(change: Change) {
    clearTimeout(change.timer)
    change.timer = undefined
    change.due = true
    return (change.sending ??= send(change))
  }
  function save(line: CartLine) {
    made++
    const change = changes.get(line.cartId) ?? { line }
    changes.set(line.cartId, change)
    change.line = line
    clearTimeout(change.timer)
    change.timer = setTimeout(() => void sendNow(change), delay)
  }
  /** Takes lines out of the cart; undefined when that fails. */
  async function deleteLines(ids: string[]) {
    for (const id of ids) leaving.add(id)
    const said = await during('', ask(deleteFromCart, { ids }))
    for (const id of ids) {
      leaving.delete(id)
      if (said === undefined) continue
      clearTimeout(changes.get(id)?.timer)
      changes.delete(id)
    }
    return said
  }
  /** Sends what still waits; false when a count was refused. */
  async function settle() {
    const open = [...changes.values()].filter(
      ({ line, timer, sending, lost }) => !leaving.has(line.cartId) && (timer || sending || lost),
    )
    const taken = await Promise.all(
      open.map(change => (change.timer || change.lost ? sendNow(change) : change.sending)),
    )
    return !taken.includes(false)
  }
  /** Reads the cart, once more where a count was changed meanwhile: the answer still has the old one. */
  async function read<T>(load: () => Promise<T>): Promise<T> {
    await settle()
    const before = made
    const found = await load()
    return made === before ? found : read(load)
  }
  onScopeDispose(() => void settle())
  return { save, deleteLines, settle, read }
}
