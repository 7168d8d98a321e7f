import { ref } from 'vue'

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
