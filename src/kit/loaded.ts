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
let underWay = 0
/** What is asked for now may show how things stood before a change. */
export const mayBeOld = () => underWay > 0
/** For a like, a follow, a shop collected: what was read before it doesn't turn it back on the pages that show it. */
export function changing<T>(sent: Promise<T>) {
  underWay++
  const answered = within(3000, sent)
    .catch(() => {})
    .then(() => underWay--)
  changes = changes.then(() => answered)
  return sent
}
/**
 * Reads anew what shows: after the changes on their way, and once more when others have come meanwhile. Undefined when the
 * user goes on changing things, or nobody waits any more: what shows stays.
 */
export async function reread<T>(read: () => Promise<T | undefined>, awaited: () => boolean) {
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
  async function load(): Promise<void> {
    const mine = ++latest
    const awaited = () => mine === latest // else a later try has the say
    const read = () => attempt(fetch)
    failed.value = false
    const first = found.value === undefined
    const old = first && mayBeOld()
    const arrived = await (first ? read() : reread(read, awaited))
    if (!awaited()) return
    found.value = arrived ?? found.value
    failed.value = found.value === undefined
    if (old && !failed.value) void load()
  }
  return { found, failed, load }
}
export type Loaded<T> = ReturnType<typeof useLoaded<T>>
