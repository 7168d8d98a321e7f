/** What the user does to the shop, or about it. */
import { insertComplaint } from '@/subjects/complaints/api'
import { saveNavigation } from '@/subjects/shop-page/api'
import { turnCollection } from '@/subjects/shop-page/collect'
import { split } from '@/wire/split'
import { useBusy } from '@/kit/busy'
import { $gotoIM } from '@/subjects/chat/open'
import { latitude, longitude } from '@/subjects/places/city'
import { forMembers } from '@/subjects/account/gate'
import { $openMap } from '@/subjects/places/map-apps'
import { shopetime, shopstime, shopsubscribe } from '@/subjects/shop-page/handover'
import { user } from '@/subjects/account/user'
import { dial, share } from '@/phone/device'
import { sheet, toast } from '@/phone/feedback'
import { push, usePage } from '@/phone/pages'
import { settings } from '@/settings'
import { ask, call } from '@/wire/ask'
import { login_id } from '@/wire/session'
import type { ShopPage } from './shop'

/**
 * Each handler reads `store.value` when it runs, not during setup, so this may be called before
 * the shop has arrived. The handlers that read `store` need it loaded by then.
 */
export type ShopActions = ReturnType<typeof useActions>
export function useActions({ id, store, userisshoucang }: ShopPage) {
  const { say } = usePage()
  const changeshoucang = forMembers(async () => {
    // Kept from before the request, because a `shopCollected` event can change the ref while the
    // answer is awaited. The message goes by the old state: true leads to '取消收藏'.
    const collected = userisshoucang.value
    if ((await turnCollection(id, collected)).ok) say(collected ? '取消收藏' : '收藏成功')
  })

  function sharetry() {
    const { name, plaque } = store.value
    const fields = new URLSearchParams({
      storeId: id,
      from: '1',
      referrer: user.value?.id ?? login_id.get(),
      store_img: split(plaque)[0] ?? '',
      store_name: name,
    })
    // URLSearchParams writes a space as "+" and a real plus as "%2B", so the replacement touches
    // spaces only: "A B" becomes "A+B", then "A%20B".
    void share({
      title: settings.appName,
      summary: `推荐店铺 ${name} 透明养车 放心到店`,
      link: `${settings.webHost}/download_new/store/store.html?${fields.toString().replaceAll('+', '%20')}`,
      thumbnail: `${settings.imageHost}/appimg/20220414/1.png`,
    })
  }
  const gocomplain = () => push('/pages/plus/complaintshop', { shop_id: id })

  const declarepos = forMembers(async () => {
    const items = ['店铺不存在', '店铺地址不对']
    // An index outside the list picks undefined, and nothing is sent.
    const comment = items[await sheet({ items })]
    if (!comment) return
    const done = await ask(insertComplaint, { comment, picture: '', placeOrder: false, storeId: id })
    if (done !== undefined) say('申报成功')
  })

  const { run: openMap } = useBusy(async () => {
    // `name` is taken out alone and the rest stays in `place`, so that the shop's coordinates
    // don't shadow the imported `latitude` and `longitude`, which are the starting point.
    const { name, ...place } = store.value
    // Not awaited: the map opens without waiting for this to be saved.
    void call(saveNavigation, { storeId: id, userId: login_id.get() })
    await $openMap(latitude.get(), longitude.get(), name, place.latitude, place.longitude)
  })

  const gotobeginorder = forMembers(() => {
    const { name, startTime, endTime, makeTitle } = store.value
    // The hours and the split titles travel in these stores and not in the query, so they must be
    // set before the push.
    shopstime.set(startTime)
    shopetime.set(endTime)
    shopsubscribe.set(split(makeTitle))
    return push('/pages/shop/beginorder', { store_id: id, name })
  })

  async function contact() {
    const { contactMobile } = store.value
    if ((await sheet({ items: ['拨打' + contactMobile] })) === 0) dial(contactMobile)
  }
  const IMagree = forMembers(async () => {
    const { customerService } = store.value
    // The labels below are cut to the length of this list, so that an index means the same in
    // both. With id "7" and no worker there is only "7_1", under '咨询商家'.
    const accounts = [`${id}_1`, ...(customerService ? [`${customerService}_2`] : [])]
    const account = accounts[await sheet({ items: ['咨询商家', '咨询客服'].slice(0, accounts.length) })]
    if (account) await $gotoIM(account)
  })

  const payquick = forMembers(() => {
    const { name, openShop, quickWashCost } = store.value
    // Any value but 1 ends here with a toast, and the pay page isn't opened.
    if (openShop !== 1) return toast('门店休息中~')
    return push('/pages/shop/payquick', { storeid: id, Payment: quickWashCost, name })
  })
  const goaccess = forMembers(() => push('/pages/Access/accessdetail', { shopid: id }))

  return {
    changeshoucang,
    sharetry,
    gocomplain,
    declarepos,
    openMap,
    gotobeginorder,
    contact,
    IMagree,
    payquick,
    goaccess,
  }
}
