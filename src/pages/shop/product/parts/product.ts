/** One product's page: what it shows, and what its buttons do. */
import { computed, reactive, shallowRef } from 'vue'
import { forMembers } from '@/subjects/account/gate'
import { onOtherUser } from '@/subjects/account/user'
import { $gotoIM } from '@/subjects/chat/open'
import {
  dropProduct,
  keepProduct,
  selectCommodity,
  storeSearch,
  type Product,
  type ProductDetail,
} from '@/subjects/products/api'
import { shareLink } from '@/subjects/shares/link'
import { reading, useBusy } from '@/kit/busy'
import { useLoaded } from '@/kit/loaded'
import { toggle } from '@/kit/toggle'
import { share } from '@/phone/device'
import { sheet } from '@/phone/feedback'
import { push, usePage } from '@/phone/pages'
import { settings } from '@/settings'
import { ask, call, seek } from '@/wire/ask'
import { split } from '@/wire/split'

export type ProductPage = ReturnType<typeof useProduct>
export function useProduct() {
  const page = usePage()
  const { id = '', shopid = '', type = '' } = page.query

  const detail = useLoaded(async () => {
    const reply = await call(selectCommodity, id)
    // A reply without `dto` counts as a failure. The data is made reactive because `keep` flips
    // `collection` on this very object.
    if (reply.ok && reply.data?.dto) return reactive(reply.data)
    page.say('加载失败')
    return undefined
  })
  const productdetail = computed(() => detail.found.value?.dto)
  const otherprolist = shallowRef<Product[]>([])
  async function getData() {
    // The search below needs the product's category, so the detail has to come first. Without a
    // category the neighbouring products stay as they are.
    await reading('请稍后', detail.load())
    const where = productdetail.value?.category
    if (!where) return
    const found = await seek(storeSearch, { shopId: shopid, where, pageSize: 1 })
    // Two at most; a search without an answer empties the list.
    otherprolist.value = found?.slice(0, 2) ?? []
  }
  void getData()
  // Only the detail is loaded again for another user; the neighbouring products stay.
  onOtherUser(detail.load)

  // The first function picks its request by the state before the change: a collected product is
  // dropped, any other is kept. The second one flips the flag.
  const keep = toggle(
    ({ collection }: ProductDetail) => ask(collection ? dropProduct : keepProduct, id),
    product => (product.collection = !product.collection),
  )
  const collectpro = forMembers(async () => {
    const product = detail.found.value!
    // Here the flag is read after the change, so true means that the product has just been
    // collected.
    if (await keep(product)) page.say(product.collection ? '收藏成功' : '取消收藏')
  })

  const { run: shareTo } = useBusy(async (to: 'chat' | 'moments') => {
    const { title, oldPrice, price, otherImg, img } = productdetail.value!
    const link = await shareLink('product', id, shopid)
    // The link takes a while. If none came, or another page lies on top by now, nothing is shared.
    if (!link || !page.isOnTop()) return
    // The first picture of `otherImg` goes along; `img` serves only when that gives none.
    const thumbnail = split(otherImg)[0] ?? split(img)[0]
    const { appName } = settings
    if (to === 'moments') {
      const summary = `我正在使用${appName}分享优质服务，赶紧跟我一起来体验！`
      return share({ title: `${appName} 服务分享`, summary, link, thumbnail })
    }
    return share({ title: appName, summary: `推荐产品${title}\n原价：${oldPrice}  现价：${price}`, link, thumbnail })
  })

  const IMagree = forMembers(async () => {
    const worker = detail.found.value?.customerService
    const shop = `${shopid}_1`
    // Without a worker there is nothing to choose, so the shop's chat opens at once. Otherwise the
    // accounts stand in the order of the sheet's labels, the worker first, and an index outside
    // them opens nothing.
    if (!worker) return $gotoIM(shop)
    const account = [`${worker}_2`, shop][await sheet({ items: ['咨询客服', '咨询商家'] })]
    if (account) await $gotoIM(account)
  })
  // Takes the shop from the loaded product and not from the query, where `shopid` may be empty.
  // The product must have arrived before this runs.
  const createorder = forMembers(() =>
    push('/pages/shop/product/createproorder', { id, shopid: productdetail.value!.shopId }),
  )
  const proevaluate = () =>
    push('/pages/shop/product/productevaluate', { id, shopid, allNum: detail.found.value!.count?.comSize ?? 0 })

  return {
    detail,
    productdetail,
    otherprolist,
    getData,
    /** Opened from the shop itself. */
    inShop: type === 'shop',
    goshop: () => push('/pages/shop/shopdetail', { id: shopid }),
    // Takes the place of this page, so that going from product to product doesn't pile up pages.
    goproduct: (other: Product) => page.replace('/pages/shop/product/productdetail', { id: other.id, shopid }),
    gotocar: () => push('/pages/user/shoppingcar/shoppingcar'),
    proevaluate,
    collectpro,
    shareTo,
    IMagree,
    createorder,
  }
}
