/** Collecting a shop, which several pages offer and show. */
import { sendsOnce } from '@/kit/once'
import { findRows } from '@/kit/paged-list'
import { emit } from '@/phone/events'
import { browsingPlace } from '@/subjects/shops/lists'
import { call, seek } from '@/wire/ask'
import { listCollectedShops, switchCollection } from './api'

declare module '@/phone/events' {
  interface Events {
    /** How a shop stands now. */
    shopCollected: { id: string; collected: boolean }
  }
}

const once = sendsOnce()
/** Collects the shop, or no longer: the call turns round how it stood, which `collected` tells. */
export async function turnCollection(id: string, collected: boolean) {
  async function look() {
    const { lat1, lon1 } = browsingPlace()
    // Shops that have closed stand in the list, too
    const found = await findRows(
      pageSize => seek(listCollectedShops, { pageSize, lat1, lon1 }),
      ({ store }) => store?.id === id,
    )
    return found && (!!found.length === collected ? [] : [null])
  }
  const reply = await once(`${id} ${collected}`, () => call(switchCollection, id), look)
  if (reply.ok) emit('shopCollected', { id, collected: !collected })
  return reply
}
