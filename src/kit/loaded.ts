import { ref, shallowRef } from 'vue'
import { within } from './busy'

/** What the work gives; undefined when it throws, as it does on an answer that lacks something. */
export async function attempt<T>(work: () => Promise<T>) {
  try {
    return await work()
  } catch (error) {
    console.error(error)
    return undefined
  }
}

/** Settles once the changes on their way have been answered, or have taken too long. */
let changes: Promise<unknown> = Promise.resolve()
/** For a like, a follow, a shop collected: what was read before it doesn't turn it back on the pages that show it. */
export function changing<T>(sent: Promise<T>) {
  const answered = within(3000, sent).catch(() => {})
  changes = changes.then(() => answered)
  return sent
}
/**
 * Reads after the changes on their way; while nothing `shows` it doesn't wait long for them. What shows is read once more
 * when others have come meanwhile. Undefined when the user goes on changing things, or nobody waits any more: it stays then.
 */
export async function readSettled<T>(read: () => Promise<T | undefined>, awaited: () => boolean, shows: boolean) {
  if (!shows) return within(1000, changes).then(read)
  for (let tries = 0; tries < 2; tries++) {
    const before = changes
    await before
    if (!awaited()) break
    const found = await read()
    if (found === undefined || before === changes) return found
  }
  return undefined
}

/**
 * What a page shows once it has arrived. An answer without anything is a failure, and so is an error in `fetch`; what
 * came before stays then, so only a first try can fail.
 */
export function useLoaded<T>(fetch: () => Promise<T | null | undefined>) {
  const found = shallowRef<T>()
  const failed = ref(false)
  let latest = 0
  async function load() {
    const mine = ++latest
    const awaited = () => mine === latest // else a later try has the say
    failed.value = false
    const arrived = await readSettled(() => attempt(fetch), awaited, found.value !== undefined)
    if (!awaited()) return
    found.value = arrived ?? found.value
    failed.value = found.value === undefined
  }
  return { found, failed, load }
}
export type Loaded<T> = ReturnType<typeof useLoaded<T>>
