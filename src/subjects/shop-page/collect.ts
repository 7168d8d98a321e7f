/** Collecting a shop, which several pages offer and show. */
import { changing } from '@/kit/loaded'
import { sendsOnce } from '@/kit/once'
import { findRows } from '@/kit/paged-list'
import { emit } from '@/phone/events'
import { browsingPlace } from '@/subjects/shops/lists'
import { call, noted, seek } from '@/wire/ask'
import { infoDistance, listCollectedShops, switchCollection } from './api'

declare module '@/phone/events' {
  interface Events {
    /** How a shop stands now. */
    shopCollected: { id: string; collected: boolean }
  }
}

const once = sendsOnce()
/** Collects the shop, or no longer: the call turns round how it stood, which `collected` tells. */
export async function turnCollection(id: string, collected: boolean) {
  const { lat1, lon1 } = browsingPlace()
  async function look() {
    // Shops that have closed stand in the list, too
    const found = await findRows(
      pageSize => seek(listCollectedShops, { pageSize, lat1, lon1 }),
      ({ store }) => store?.id === id,
    )
    return found && (!!found.length === collected ? [] : [null])
  }
  async function turn() {
    const reply = await call(infoDistance, { storeId: id, lat1, lon1 })
    // Another phone has been first: the call would turn it back
    return reply.ok && reply.data?.collection === !collected ? { ...reply, data: null } : call(switchCollection, id)
  }
  const reply = await changing(noted(once(`${id} ${collected}`, turn, look)))
  if (reply.ok) emit('shopCollected', { id, collected: !collected })
  return reply
}
