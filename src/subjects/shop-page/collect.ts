/** Collecting a shop, which several pages offer and show. */
import { emit } from '@/phone/events'
import { call } from '@/wire/ask'
import { switchCollection } from './api'

declare module '@/phone/events' {
  interface Events {
    /** How a shop stands now. */
    shopCollected: { id: string; collected: boolean }
  }
}

/** Collects the shop, or no longer: the call turns round how it stood, which `collected` tells. */
export async function turnCollection(id: string, collected: boolean) {
  const reply = await call(switchCollection, id)
  if (reply.ok) emit('shopCollected', { id, collected: !collected })
  return reply
}
