import { ref } from 'vue'
import { useLoaded } from '@/kit/loaded'
import type { ConversationId } from './api'
import { onMessages, Refused } from './client'

/**
 * `useLoaded` for what the messaging service gives. When it refuses, `refusal` has its words: the group is gone, say.
 * What belongs to a group is read again whenever somebody comes or leaves there, or changes something.
 */
export function useFromService<T>(fetch: () => Promise<T>, group?: ConversationId) {
  const refusal = ref<string>()
  const loaded = useLoaded(() =>
    fetch().catch(error => {
      refusal.value = error instanceof Refused ? error.message : undefined
      return undefined
    }),
  )
  onMessages(arrived => {
    if (arrived.some(({ type, conversationID }) => type === 'TIMGroupTipElem' && conversationID === group))
      void loaded.load()
  })
  return { ...loaded, refusal }
}
