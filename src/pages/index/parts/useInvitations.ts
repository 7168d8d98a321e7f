/** What the home offers after each start of the shop feed, by the number of shops in the city. */
import { ref, shallowRef, watch, type Ref } from 'vue'
import { alreadyExistingCity, selectRegion, type StoreCity } from '@/subjects/places/api'
import { isPromotionOpen } from '@/subjects/me/promotion'
import { reading } from '@/kit/busy'
import { push } from '@/phone/pages'
import { stored } from '@/phone/storage'
import { platform } from '@/phone/system'
import { ask } from '@/wire/ask'
import type { HomePlace } from './usePlace'
import type { HomePopups } from './usePopups'
import type { ShopFeed } from './useShopFeed'

/** "search_permanent_close" once the user has had enough of the search tips. */
export const searchTipState = stored('searchTipState', '')

export function useInvitations({ offer }: HomePopups, home: HomePlace, feed: ShopFeed, extendShow: Ref<boolean>) {
  const searchPageShow = ref(false)
  const noshoppop = ref(false)
  /** Places with shops; undefined while they are on their way. */
  const otherlist = shallowRef<StoreCity[]>()

  watch(
    feed.firstPage,
    async page => {
      if (page?.total === undefined) return
      const { total } = page
      /** Unless the feed has started anew meanwhile. */
      const open = (flag: Ref<boolean>) => () => (flag.value = page === feed.firstPage.value)
      if (total && searchTipState.get() !== 'search_permanent_close') offer('searchTip', open(searchPageShow))
      else if (total <= 100 && ((!total && platform() === 'android') || (await isPromotionOpen())))
        offer('extend', open(extendShow))
    },
    { immediate: true },
  )

  function extendClose() {
    extendShow.value = false
    if (feed.firstPage.value?.total === 0) offer('noshop', noshopopen)
  }
  function gotoExtend() {
    extendShow.value = false
    return push('/pages/webVue/allActivity', { type: 4 })
  }

  async function noshopopen() {
    noshoppop.value = true
    otherlist.value = undefined
    otherlist.value = (await ask(alreadyExistingCity)) ?? []
  }
  function goseeothercity() {
    noshoppop.value = false
    return push('/pages/function/othercity')
  }
  async function goothercity({ province, city, district }: StoreCity) {
    const region = await reading('请稍后', ask(selectRegion, { province, city, area: district }))
    if (!region || !noshoppop.value) return // closed meanwhile
    noshoppop.value = false
    home.choose(region)
  }

  return { searchPageShow, extendClose, gotoExtend, noshoppop, otherlist, goseeothercity, goothercity }
}
