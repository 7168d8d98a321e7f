import { ref, shallowRef } from 'vue'

/** What the work gives; undefined when it throws, as it does on an answer that lacks something. */
export async function attempt<T>(work: () => Promise<T>) {
  try {
    return await work()
  } catch (error) {
    console.error(error)
    return undefined
  }
}

/** Goes up when the user begins to change what pages show, and when that has been answered. */
export let changes = 0
/** For a like, a follow, a shop collected: answers on their way may show how it was before, and are asked for again. */
export async function changing<T>(sent: Promise<T>) {
  changes++
  try {
    return await sent
  } finally {
    changes++
  }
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
    const before = changes
    failed.value = false
    const arrived = await attempt(fetch)
    if (mine !== latest) return // a later try has the say
    if (found.value !== undefined && before !== changes) return load() // it may be older than what shows
    found.value = arrived ?? found.value
    failed.value = found.value === undefined
  }
  return { found, failed, load }
}
export type Loaded<T> = ReturnType<typeof useLoaded<T>>
