import { ref, shallowRef } from 'vue'

/**
 * What a page shows once it has arrived. `fetch` answers undefined after a failure; what came before stays then, so
 * only a first try can fail.
 */
export function useLoaded<T>(fetch: () => Promise<T | undefined>) {
  const found = shallowRef<T>()
  const failed = ref(false)
  let latest = 0
  async function load() {
    const mine = ++latest
    failed.value = false
    const arrived = await fetch()
    if (mine !== latest) return // a later try has the say
    found.value = arrived ?? found.value
    failed.value = found.value === undefined
  }
  return { found, failed, load }
}
export type Loaded<T> = ReturnType<typeof useLoaded<T>>
