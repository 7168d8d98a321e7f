/** What the pages of a single service and of a package have in common. */
import { ref, shallowRef } from 'vue'
import { detailPictures, isPackage, type ServiceItem, type ServicePackage } from '@/subjects/services/api'
import { useBusy } from '@/kit/busy'
import { chooseChat } from '@/subjects/chat/open'
import { $openBind } from '@/subjects/account/gate'
import { getShopInfo } from '@/subjects/shop-page/offers'
import { shareLink } from '@/subjects/shares/link'
import { share } from '@/phone/device'
import { during } from '@/phone/feedback'
import { push, usePage } from '@/phone/pages'
import { settings } from '@/settings'
import type { Reply } from '@/wire/ask'

type Offer = ServiceItem | ServicePackage
interface Found {
  /** The offer alone; some packages come as `listItem`. */
  list?: Offer[]
  listItem?: Offer[]
  /** Id of the shop's customer-service worker; empty without one. */
  customerService: string
}

/**
 * Each page brings its own `load`, which is called at once with the ids from the query. What the
 * buttons need is read when they are tapped, so they do nothing until an offer is there.
 */
export function useOffer(load: (id: string, storeId: string) => Promise<Reply<Found>>) {
  const { query, say } = usePage()
  const { id = '', shop_id = '', type } = query
  const proinfo = shallowRef<Offer>()
  /** Why there is nothing to show. */
  const failure = ref('')
  /** It isn't sold any more: a second try is of no use. */
  const gone = ref(false)
  // Not a ref, since it isn't handed out; only `IMagree` reads it, at the moment of the tap.
  let customerService = ''

  const storeState = ref<number>()
  async function getData() {
    failure.value = ''
    // Runs beside the offer and isn't awaited. The state stays undefined until it comes, or when
    // no shop is found.
    void getShopInfo(shop_id).then(shop => (storeState.value = shop?.status))
    const reply = await during('请稍后', load(id, shop_id))
    // Without data the empty object leaves no offer and an empty worker, which leads to the
    // failure below.
    const { list, listItem, customerService: worker = '' }: Partial<Found> = reply.data ?? {}
    proinfo.value = (list ?? listItem)?.[0]
    customerService = worker
    if (proinfo.value) return
    say('加载失败')
    // A failed reply shows its own message if it has one. A good reply without an offer reads as
    // '该服务已下架'.
    failure.value = (!reply.ok && reply.message) || '该服务已下架'
    // Only a reply that carries a code other than 0 marks the offer as gone; without one a second
    // try still makes sense.
    gone.value = !!reply.code
  }
  void getData()

  async function shareTo(to: 'chat' | 'moments') {
    // Held from here on, so that link, picture and prices belong to the same offer even if
    // `getData` replaces it meanwhile.
    const offer = proinfo.value
    if (!offer) return
    const asPackage = isPackage(offer)
    const link = await shareLink(asPackage ? 'servicePackage' : 'service', offer.id, shop_id)
    if (!link) return
    const [thumbnail] = detailPictures(offer)
    const { appName } = settings
    if (to === 'moments') {
      const summary = `我正在使用${appName}分享优质服务，赶紧跟我一起来体验！`
      return share({ title: `${appName} 服务分享`, summary, link, thumbnail })
    }
    const kind = asPackage ? '推荐套餐服务' : '推荐单项服务'
    const summary = `${kind}${offer.projectName}\n原价：${offer.price}  现价：${offer.discountPrice}`
    return share({ title: appName, summary, link, thumbnail })
  }

  async function IMagree() {
    // The offer is checked first, so `$openBind` isn't called before there is one. When it answers
    // with something truthy, the chat doesn't open.
    if (!proinfo.value || (await $openBind())) return
    await chooseChat(shop_id, customerService)
  }
  async function buyserpack() {
    const offer = proinfo.value
    if (!offer || (await $openBind())) return
    // The type is 1 for a package and 0 for a single service. The shop's id comes from the offer,
    // not from the query.
    await push('/pages/shop/payservice', { id: offer.id, type: isPackage(offer) ? 1 : 0, storeid: offer.storeId })
  }
  return {
    proinfo,
    failure,
    gone,
    storeState,
    /** Opened from the shop itself, which is then below. */
    inShop: type === 'shop',
    getData,
    goShop: () => push('/pages/shop/shopdetail', { id: shop_id }),
    share: useBusy(shareTo).run,
    IMagree: useBusy(IMagree).run,
    buyserpack: useBusy(buyserpack).run,
  }
}
