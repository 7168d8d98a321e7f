import { ref } from 'vue'
import { during, frontPage, pause, sayHere } from '@/phone/feedback'

/** Wraps what sends: a second tap while the first is under way does nothing. */
export function useBusy<A extends unknown[]>(send: (...args: A) => Promise<unknown>) {
  const busy = ref(false)
  async function run(...args: A) {
    if (busy.value) return
    busy.value = true
    try {
      await send(...args)
    } finally {
      busy.value = false
    }
  }
  return { busy, run }
}

/** As `useBusy` for the rows of a list: a second tap on the same row does nothing, one on another row sends that, too. */
export function busyRows<T, A extends unknown[], R>(
  idOf: (row: T) => unknown,
  send: (row: T, ...others: A) => Promise<R>,
) {
  const sending = new Set<unknown>()
  return async (row: T, ...others: A) => {
    const id = idOf(row)
    if (sending.has(id)) return undefined
    sending.add(id)
    try {
      return await send(row, ...others)
    } finally {
      sending.delete(id)
    }
  }
}

/** What the work gives, or undefined when it takes longer than that. */
export const within = <T>(ms: number, work: Promise<T>): Promise<T | undefined> =>
  Promise.race([work, pause(ms).then(() => undefined)])

/**
 * For a tap that comes before what it needs: waits for that a moment, behind a mask. False when it takes longer, which it
 * says, and when the user has left: what was tapped isn't done later, unasked.
 */
export async function comesSoon(work: Promise<unknown>) {
  const page = frontPage.value
  const say = sayHere()
  const done = work.then(() => true)
  const came = await during('', within(3000, done), true)
  if (!came) say('网络不给力，请稍后再试')
  return !!came && page === frontPage.value
}

/** Masks the page while something is read, but not for long: whoever no longer wants to wait can go on elsewhere. */
export function reading<T>(text: string, work: Promise<T>) {
  during(text, within(3000, work), true).catch(() => {}) // the caller hears of it
  return work
}
