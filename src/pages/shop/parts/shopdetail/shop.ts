/** The shop of this page: who it is, whether it is open, and the footprint that a long look leaves. */
import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { hoursOf, infoDistance, isOpenAt, saveVisit, type StoreInfo } from '@/subjects/shop-page/api'
import { latitude, longitude } from '@/subjects/places/city'
import { codeIn } from '@/subjects/pushes/api'
import { setTheme, skinOf } from '@/subjects/shops/skins'
import { on } from '@/phone/events'
import { onShow, usePage } from '@/phone/pages'
import { onPush } from '@/phone/push'
import { call } from '@/wire/ask'
import { chinaTime } from '@/wire/times'

export type ShopPage = ReturnType<typeof useShop>

export function useShop(id: string, { themed = true } = {}) {
  const { say, isOnTop } = usePage()
  /** Its hours read "08:30". */
  const shopinfo = shallowRef<StoreInfo>()
  /** Why there is nothing to show. */
  const failure = ref('')
  /** Why the shop can't be opened any more. */
  const shop_OutText = ref('')
  const istimeopen = ref(true)
  /** Collected. It changes without the offers being asked for again. */
  const userisshoucang = ref(false)
  on('shopCollected', shop => shop.id === id && (userisshoucang.value = shop.collected))

  /** Another shop's page may have been open above this one. */
  const dress = () => shopinfo.value && setTheme((themed && skinOf(shopinfo.value)) || 'routine')
  onShow(dress)

  async function getData() {
    failure.value = ''
    const reply = await call(infoDistance, { storeId: id, lat1: latitude.get(), lon1: longitude.get() })
    if (left) return
    if (!reply.ok) {
      if (/注销|下线/.test(reply.message)) return void (shop_OutText.value = reply.message)
      if (!shopinfo.value) failure.value = reply.message || '加载失败'
      return say(reply.message)
    }
    const store = reply.data?.store
    if (!store) return void (failure.value = shopinfo.value ? '' : '加载失败')
    const [startTime, endTime] = hoursOf(store) as [string, string]
    userisshoucang.value = reply.data.collection
    shopinfo.value = { ...reply.data, store: { ...store, startTime, endTime } }
    istimeopen.value = isOpenAt(chinaTime(new Date()).slice(11, 16), startTime, endTime)
    if (isOnTop()) dress()
    if (!istimeopen.value) say('店铺不在营业时间中~')
  }

  const footprints: ReturnType<typeof setTimeout>[] = []
  const infoot = () => footprints.push(setTimeout(() => void call(saveVisit, id), 60_000))
  infoot()
  let left = false
  onScopeDispose(() => {
    left = true
    footprints.forEach(clearTimeout)
  })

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
