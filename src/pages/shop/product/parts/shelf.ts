/** One shop's shelf: the shop, its categories with their sub-categories, and the products of the chosen one. */
import { ref, shallowRef } from 'vue'
import { onOtherUser } from '@/subjects/account/user'
import { claimCoupon, received } from '@/subjects/coupons/claim'
import { latitude, longitude } from '@/subjects/places/city'
import { listBelong, listBelongs, listProducts, type Product } from '@/subjects/products/api'
import { infoDistance } from '@/subjects/shop-page/api'
import { useLoaded } from '@/kit/loaded'
import { usePagedList } from '@/kit/paged-list'
import { on } from '@/phone/events'
import { sheet, toast } from '@/phone/feedback'
import { onReachBottom, push, usePage } from '@/phone/pages'
import { stored } from '@/phone/storage'
import { ask } from '@/wire/ask'

/** What the search page looks for first. */
export const searchpro = stored('searchpro', '')

export type Shelf = ReturnType<typeof useShelf>
/**
 * Doesn't call `getData` itself; that is left to the page using it.
 */
export function useShelf(shopId: string) {
  const page = usePage()
  /** Place of the category; the first one stands for all. */
  const lefttabchoose = ref(0)
  /** Sub-categories; undefined until they have come. */
  const toptablist = shallowRef<string[]>()
  const proboxtype = ref('')

  const { found: info, load: getshopinfo } = useLoaded(async () => {
    const found = await ask(infoDistance, { storeId: shopId, lat1: latitude.get(), lon1: longitude.get() })
    // An answer without a store counts as none.
    return found?.store && found
  })
  onOtherUser(getshopinfo) // it tells which coupons the user has
  on('shopCollected', ({ id, collected }) => {
    // Shops other than this one are ignored. The info is replaced by a copy with the new flag, not
    // changed in place.
    if (info.value && id === info.value.store.id) info.value = { ...info.value, collection: collected }
  })
  on('couponClaimed', coupon => {
    const now = info.value
    if (now?.couponsList) info.value = { ...now, couponsList: received(now.couponsList, coupon) }
  })
  // Place 0 lists all products of the shop. Any other place first makes sure of its
  // sub-categories, then lists the products of the chosen one.
  async function loadPage(pageSize: number, awaited: () => boolean): Promise<Product[] | undefined> {
    const place = lefttabchoose.value
    if (!place) {
      const found = await ask(listProducts, { shopId, pageSize })
      return found && (found.records ?? [])
    }
    const category = info.value?.productsTitle[place] ?? ''
    // Asked for once per category: a change of category sets the list back to undefined, while
    // further pages and a change of sub-category find it filled.
    if (!toptablist.value) {
      const found = await ask(listBelongs, { category, storeId: shopId })
      // Checked before anything is written, so that an answer no longer awaited can't put its
      // sub-categories under a category chosen since.
      if (!found || !awaited()) return undefined
      toptablist.value = found.map(({ belong }) => belong)
      proboxtype.value = toptablist.value[0] ?? ''
    }
    // An empty array means that the category has no sub-categories. That gives an empty page
    // without a request, unlike undefined, which stands for a failure.
    if (!toptablist.value.length) return []
    return ask(listBelong, { belong: proboxtype.value, category, pageSize, shopId })
  }
  const list = usePagedList<Product>(loadPage, { id: ({ id }) => id })

  function getData() {
    // These three are reset before `renew`, because `loadPage` reads them to decide what to ask
    // for.
    lefttabchoose.value = 0
    toptablist.value = undefined
    proboxtype.value = ''
    return Promise.all([getshopinfo(), list.renew()])
  }
  function changeleftchoose(place: number) {
    lefttabchoose.value = place
    toptablist.value = undefined
    proboxtype.value = ''
    page.scrollTo(0)
    void list.restart()
    // Going back to the first category also reads the shop anew.
    if (!place) void getshopinfo()
  }
  async function toptypechange() {
    const items = toptablist.value ?? []
    if (!items.length) return toast('暂无分类')
    // The present sub-category is handed over as chosen. An index outside the list gives undefined
    // and changes nothing.
    const chosen = items[await sheet({ items, chosen: items.indexOf(proboxtype.value) })]
    if (!chosen) return
    proboxtype.value = chosen
    page.scrollTo(0)
    void list.restart()
  }
  onReachBottom(async () => {
    const ended = () => list.footer.value === 'noMore'
    // Looked at before and after loading: a list that had already ended asks for nothing and stays
    // silent, so the message comes only when this very load reaches the end.
    if (ended()) return
    await list.more()
    if (ended()) page.say('没有更多了')
  })

  const getcoupon = async (couponsId: string) =>
    (await claimCoupon({ couponsId, businessId: shopId })) !== undefined && getshopinfo()
  async function goselect(text: string) {
    searchpro.set(text)
    await push('/pages/shop/product/searchprolist', { shopid: shopId })
  }
  return {
    info,
    list,
    lefttabchoose,
    toptablist,
    proboxtype,
    getData,
    changeleftchoose,
    toptypechange,
    getcoupon,
    goselect,
  }
}
