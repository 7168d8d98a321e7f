/** One card with its services, for the pages that tell all of it. */
import { ref } from 'vue'
import { selectShopVip, vipCardInfo } from './api'
import { handedCard, listed, type ListedCard } from './handover'
import { useLoaded } from '@/kit/loaded'
import { call, seek } from '@/wire/ask'

export function useVipCard(vipId: string, storeId: string) {
  /** Why there is nothing to show. */
  const failure = ref('')
  const card = useLoaded(async () => {
    const handed = handedCard(vipId) as ListedCard | undefined
    if (handed && !('buyId' in handed)) return handed
    const reply = await call(vipCardInfo, vipId)
    const found = reply.ok ? reply.data?.list?.[0] : undefined
    failure.value = reply.ok ? '没有找到这张VIP卡' : reply.message
    // A bought card tells less than one on sale, but it also outlives it.
    return found ? listed(found) : handed
  })
  const services = useLoaded(() => seek(selectShopVip, { storeId, vipId }))
  const load = () => Promise.all([card.load(), services.load()])
  void load()
  return { card, services, failure, load }
}
