/** The shop of this page: who it is, whether it is open, and the footprint that a long look leaves. */
import { computed, onScopeDispose, ref, watch } from 'vue'
import { hoursOf, infoDistance, isOpenAt, saveVisit, type StoreInfo } from '@/subjects/shop-page/api'
import { latitude, longitude } from '@/subjects/places/city'
import { codeIn } from '@/subjects/pushes/api'
import { setTheme, skinOf } from '@/subjects/shops/skins'
import { useLoaded } from '@/kit/loaded'
import { on } from '@/phone/events'
import { onShow, usePage } from '@/phone/pages'
import { onPush } from '@/phone/push'
import { call } from '@/wire/ask'
import { chinaTime } from '@/wire/times'

export type ShopPage = ReturnType<typeof useShop>

export function useShop(id: string, { themed = true } = {}) {
  const { say, isOnTop } = usePage()
  /** Why there is nothing to show. */
  const failure = ref('')
  /** Why the shop can't be opened any more. */
  const shop_OutText = ref('')
  /** Its hours read "08:30". */
  const { found: shopinfo, load: getData } = useLoaded<StoreInfo>(async () => {
    failure.value = ''
    const reply = await call(infoDistance, { storeId: id, lat1: latitude.get(), lon1: longitude.get() })
    const store = reply.ok && reply.data?.store
    if (store) {
      const [startTime, endTime] = hoursOf(store) as [string, string]
      return { ...reply.data, store: { ...store, startTime, endTime } }
    }
    if (/注销|下线/.test(reply.message)) return void (shop_OutText.value = reply.message)
    failure.value = (!reply.ok && reply.message) || '加载失败'
    if (!reply.ok) say(reply.message)
  })
  const istimeopen = ref(true)
  /** Collected. It changes without the offers being asked for again. */
  const userisshoucang = ref(false)
  on('shopCollected', shop => shop.id === id && (userisshoucang.value = shop.collected))

  /** Another shop's page may have been open above this one. */
  const dress = () => shopinfo.value && setTheme((themed && skinOf(shopinfo.value)) || 'routine')
  onShow(dress)
  watch(
    shopinfo,
    now => {
      const { startTime, endTime } = now!.store
      userisshoucang.value = now!.collection
      istimeopen.value = isOpenAt(chinaTime(new Date()).slice(11, 16), startTime, endTime)
      if (isOnTop()) dress()
      if (!istimeopen.value) say('店铺不在营业时间中~')
    },
    { flush: 'sync' },
  )

  const footprints: ReturnType<typeof setTimeout>[] = []
  const infoot = () => footprints.push(setTimeout(() => void call(saveVisit, id), 60_000))
  infoot()
  onScopeDispose(() => footprints.forEach(clearTimeout))

  void getData()
  on('booked', getData) // its appointments have grown by one
  onScopeDispose(onPush(({ payload }) => codeIn(payload) === '101' && getData())) // or the shop has cancelled one
  return {
    id,
    shopinfo,
    /** Only read once the shop has arrived. */
    store: computed(() => shopinfo.value!.store),
    failure,
    shop_OutText,
    istimeopen,
    userisshoucang,
    getData,
    infoot,
  }
}
