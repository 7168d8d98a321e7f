/** What car owners share, and the web pages that show it. */
import { saveUser, shareTypes, type SharedKind } from '../src/api/shares'
import { split } from '../src/api/shops'
import { file, webPage } from './hosts'
import { newId } from './members'
import { picture } from './picture'
import { answer, refuse } from './wire'
import { shopOf, type Shop } from './world/shops'

/**
 * Only ids are kept, so a shared page shows the shop's data as it is when the page is opened, not
 * as it was when shared.
 */
interface Shared {
  kind: SharedKind
  id: string
  storeId: string
}
/**
 * Filled by saveUser and read by the sharing pages. It lives in memory, so links stop working
 * after a restart.
 */
export const shares = new Map<string, Shared>()

interface Card {
  name: string
  /** Comma-joined. */
  picture?: string
  /**
   * Finished text, not a number: a coupon puts its spending condition here.
   */
  price: string
  /** The app's own page of it. */
  page: string
}
const prices = ({ discountPrice, price }: { discountPrice: number; price: number }) =>
  `现价 ￥${discountPrice}，原价 ￥${price}`
/** Where each kind of thing stands in its shop, and what its web page says of it. */
const cards: Record<SharedKind, (shop: Shop, id: string) => Card | undefined> = {
  // The query names differ from page to page: shopid here, shopId for a card, shop_id for services
  // and packages. Each must stay as its page expects it.
  product: ({ products, store }, id) =>
    found(products, 'id', id, ({ title, img, price }) => ({
      name: title,
      picture: img,
      price: `￥${price}`,
      page: `/pages/shop/product/productdetail?shopid=${store.id}&id=${id}`,
    })),
  vipCard: ({ vipCards, store }, id) =>
    found(vipCards, 'vipId', id, card => ({
      name: card.vipName,
      picture: card.backImage,
      price: prices(card),
      page: `/pages/active/activedetail?id=${id}&shopId=${store.id}`,
    })),
  service: ({ services, store }, id) =>
    found(services, 'id', id, service => ({
      name: service.projectName,
      picture: service.detailsImage,
      price: prices(service),
      page: `/pages/shop/shopservice/singlemealdetail?id=${id}&shop_id=${store.id}`,
    })),
  servicePackage: ({ packages, store }, id) =>
    found(packages, 'id', id, offer => ({
      name: offer.projectName,
      picture: offer.image,
      price: prices(offer),
      page: `/pages/shop/shopservice/setmealdetail?id=${id}&shop_id=${store.id}`,
    })),
  // A coupon has no picture and links to its shop's page. With a limitMoney of 100 its price line
  // reads 满 100 元可用.
  coupon: ({ coupons, store }, id) =>
    found(coupons, 'couponsId', id, ({ couponsName, limitMoney }) => ({
      name: couponsName,
      price: `满 ${limitMoney} 元可用`,
      page: `/pages/shop/shopdetail?id=${store.id}`,
    })),
}
/**
 * Gives undefined when nothing matches, which callers take as withdrawn. The comparison is strict,
 * so the stored key must be a string like the id.
 */
function found<T>(things: T[], key: keyof T, id: string, card: (thing: T) => Card) {
  const thing = things.find(one => one[key] === id)
  return thing && card(thing)
}
/**
 * Undefined either when the shop is gone or when the shop no longer has the thing. It runs both
 * when a share is made and each time its page is opened.
 */
const cardOf = ({ kind, id, storeId }: Shared) => {
  const shop = shopOf(storeId)
  return shop && cards[kind](shop, id)
}

// The request carries a value of shareTypes, so the kind is found by searching backwards for its
// key. An unknown type and a thing that cannot be found get the same refusal, and a record is
// stored only once its card could be built.
answer(saveUser, ({ fields: { type, id, storeId } }) => {
  const kind = (Object.keys(shareTypes) as SharedKind[]).find(name => shareTypes[name] === type)
  const shared = kind && { kind, id, storeId }
  if (!shared || !cardOf(shared)) return refuse('分享的内容已下架')
  const shareId = newId()
  shares.set(shareId, shared)
  return shareId
})

// The four pages share one handler: the stored record decides what is shown, not the page name in
// the address.
for (const page of ['productSharing', 'vipSharing', 'serveSharing', 'ticketSharing'])
  file('web', `/shares/${page}.html`, query => {
    const shared = shares.get(query.get('id') ?? '')
    const card = shared && cardOf(shared)
    // Covers an unknown id as well as a thing withdrawn after it was shared.
    if (!card) return webPage('分享已失效', '<p>请让好友重新分享一次。</p>')
    // Only the first of the comma-joined pictures becomes the cover; without one the image tag is
    // left out.
    const [cover] = split(card.picture)
    const picture = cover ? `<img src="${cover}" alt="">` : ''
    return webPage(card.name, `${picture}<p>${card.price}</p><a href="${card.page}"><button>在App中打开</button></a>`)
  })

/** A shop is shared without a record. What its page copies leads back into the app. */
for (const page of ['/download_new/store/store.html', '/download_new/'])
  file(
    'web',
    page,
    query => {
      const shop = shopOf(query.get('storeId') ?? '')
      if (!shop) return webPage('分享已失效', '<p>这家门店已经不在平台上了。</p>')
      const { id, name, plaque, address } = shop.store
      return webPage(
        name,
        `<img src="${split(plaque)[0] ?? ''}" alt=""><p>${address}</p><a href="/pages/shop/shopdetail?id=${id}"><button>在App中打开</button></a>
<button class="plain" onclick="navigator.clipboard.writeText(location.origin + '/web/download_new/?storeId=${id}').then(() => (this.textContent = '已复制，打开App查看'))">复制链接</button>`,
      )
    },
    'text/html; charset=utf-8',
  )
// Drawn once when the module loads, then served as fixed content.
file('pictures', '/appimg/20220414/1.png', picture('icon', '洗车'), 'image/svg+xml')
