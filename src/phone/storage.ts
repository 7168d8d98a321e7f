/**
 * Values that outlive the app, and hand-overs between pages. They keep their type: true is not "true".
 * Each key is declared once, beside what it belongs to.
 */
import { onScopeDispose } from 'vue'

export interface Stored<T> {
  get(): T
  set(value: T): void
  remove(): void
}

const prefix = 'app.'
/** Serves when the browser refuses its storage, as some do in private windows. */
const memory = new Map<string, string>()

export function stored<T>(key: string, absent: T): Stored<T> {
  const name = prefix + key
  return {
    get() {
      try {
        const text = memory.get(name) ?? localStorage.getItem(name)
        return text === null ? absent : (JSON.parse(text) as T)
      } catch {
        return absent
      }
    },
    set(value) {
      const text = JSON.stringify(value)
      try {
        localStorage.setItem(name, text)
        memory.delete(name)
      } catch {
        memory.set(name, text)
      }
    },
    remove() {
      memory.delete(name)
      try {
        localStorage.removeItem(name)
      } catch {
        // nothing was stored then
      }
    },
  }
}

/** Hears when another tab of the app gives a value that stood another one. */
export const onChangedElsewhere = (key: string, heard: () => unknown) =>
  addEventListener('storage', event => void (event.key === prefix + key && event.oldValue && heard()))

/** What the page below has handed over. It is forgotten when the page closes; until then a reload finds it again. */
export function handedOver<T>(key: Stored<T>) {
  onScopeDispose(key.remove)
  return key.get()
}
