import { ref } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { Refused } from './client'

/** `useLoaded` for what the messaging service gives. When it refuses, `refusal` has its words: the group is gone, say. */
export function useFromService<T>(fetch: () => Promise<T>) {
  const refusal = ref<string>()
  const loaded = useLoaded(() =>
    fetch().catch(error => {
      refusal.value = error instanceof Refused ? error.message : undefined
      return undefined
    }),
  )
  return { ...loaded, refusal }
}
