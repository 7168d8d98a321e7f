import { ref } from 'vue'
import { usePage } from '@/phone/pages'
import { call, type ask } from '@/wire/ask'
import { useLoaded } from './loaded'

/**
 * `useLoaded` for a record that the back end may refuse, since it is gone, say. `fetch` asks by the function given. An
 * empty page then says why; what is refused later, when something shows already, is told unless the page is `quiet`.
 */
export function useAsked<T>(fetch: (get: typeof ask) => Promise<T | null | undefined>, quiet = false) {
  const page = usePage()
  const refusal = ref<string>()
  const get: typeof ask = async (endpoint, ...value) => {
    const reply = await call(endpoint, ...value)
    if (reply.ok) return reply.data
    refusal.value = reply.code ? reply.message : undefined
    if (loaded.found.value !== undefined && !quiet) page.say(reply.message)
    return undefined
  }
  const loaded = useLoaded(() => fetch(get))
  return { ...loaded, refusal }
}
