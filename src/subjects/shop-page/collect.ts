/** Collecting a shop, which several pages offer and show. */
import { sendsOnce } from '@/kit/once'
import { findRow } from '@/kit/paged-list'
import { emit } from '@/phone/events'
import { browsingPlace } from '@/subjects/shops/lists'
import { call } from '@/wire/ask'
import { listCollectedShops, switchCollection } from './api'

declare module '@/phone/events' {
  interface Events {
    /** How a shop stands now. */
    shopCollected: { id: string; collected: boolean }
  }
}

/** Undefined when nobody can tell. Shops that have closed stand in the list, too. */
async function isCollected(id: string) {
  const { lat1, lon1 } = browsingPlace()
  let told = true
  const found = await findRow(
    async pageSize => {
      const reply = await call(listCollectedShops, { pageSize, lat1, lon1 })
      told = reply.ok
      return reply.ok ? reply.data : undefined
    },
    ({ store }) => store?.id === id,
  )
  return told ? !!found : undefined
}

const once = sendsOnce()
/** Collects the shop, or no longer: the call turns round how it stood, which `collected` tells. */
export async function turnCollection(id: string, collected: boolean) {
  const turn = () => call(switchCollection, id)
  const reply = await once(`${id} ${collected}`, turn, async () => {
    const now = await isCollected(id)
    return now === undefined ? undefined : now === collected ? [] : [null]
  })
  if (reply.ok) emit('shopCollected', { id, collected: !collected })
  return reply
}
