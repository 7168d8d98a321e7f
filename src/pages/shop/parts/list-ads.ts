import { reactive, ref, shallowRef } from 'vue'
import { listAd, type ListAd } from '@/subjects/ads/api'

/** Advertisements between the shops of a list. One that the user has put away leaves its place empty. */
export function useListAds(ask: () => Promise<ListAd[] | undefined>) {
  const adlist = shallowRef<ListAd[]>([])
  const away = reactive(new Set<string>())
  const after = (at: number) => {
    const ad = listAd(adlist.value, at)
    return ad && !away.has(ad.id) ? ad : undefined
  }
  return {
    after,
    load: async () => void (adlist.value = (await ask()) ?? []),
    dismiss: (ad: ListAd) => away.add(ad.id),
    /** Asked about in the feedback pop-up. */
    choosead: ref<ListAd>(),
    /** One sound button serves all videos. */
    isvoice: ref(true),
  }
}
