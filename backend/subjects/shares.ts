/** What car owners share, and the web pages that show it. */
import {
  saveUser,
  shareInfo,
  shareText,
  shareTypes,
  storeInfo,
  type SharedKind,
  type ShareRecord,
} from '@/subjects/shares/api'
import { couponOffer, couponScopes } from '@/subjects/coupons/api'
import { split } from '@/wire/split'
import { downloadPage } from './editions'
import { copyButton, file, webPage } from '../hosts'
import { newId } from '../members'
import { picture } from '../picture'
import { answer, refuse } from '../wire'
import { shopOf, type Shop } from '../world/shops'

/**
 * Records what a user shares and turns the record back into app data or a web page when somebody
 * opens it. A record holds just the kind, the id and the shop; cardOf looks the thing up afresh
 * each time, so a changed price shows and a thing gone from its shop ends as an expired share.
 * saveUser must come first, since both shareInfo and the pages find the record by the id that it
 * returns. The records live in memory and are lost on a restart.
 */
interface Shared {
  kind: SharedKind
  id: string
  storeId: string
}
export const shares = new Map<string, Shared>()

/**
 * One lookup serves two readers: shareInfo sends data alone, while the web pages use the other
 * fields.
 */
interface Card {
  name: string
  /** Comma-joined. */
  picture?: string
  price: string
  /** The app's own page of it. */
  page: string
  /** As the app's own card takes it. */
  data: ShareRecord['data']
}
const prices = ({ discountPrice, price }: { discountPrice: number; price: number }) =>
  `现价 ￥${discountPrice}，原价 ￥${price}`
/** Where each kind of thing stands in its shop, and what its web page says of it. */
const cards: Record<SharedKind, (shop: Shop, id: string) => Card | undefined> = {
  product: ({ products, store }, id) =>
    found(products, 'id', id, product => ({
      data: product,
      name: product.title,
      picture: product.img,
      price: `￥${product.price}`,
      page: `/pages/shop/product/productdetail?shopid=${store.id}&id=${id}`,
    })),
  // The app's card takes a membership card as a list of one, hence the brackets around it in data.
  vipCard: ({ vipCards, store }, id) =>
    found(vipCards, 'vipId', id, card => ({
      data: [card],
      name: card.vipName,
      picture: card.backImage,
      price: prices(card),
      page: `/pages/active/activedetail?id=${id}&shopId=${store.id}`,
    })),
  service: ({ services, store }, id) =>
    found(services, 'id', id, service => ({
      data: service,
      name: service.projectName,
      picture: service.detailsImage,
      price: prices(service),
      page: `/pages/shop/shopservice/singlemealdetail?id=${id}&shop_id=${store.id}`,
    })),
  // The package goes inside a list, with its image repeated as topImage, because data must have
  // the shape that the app's card reads.
  servicePackage: ({ packages, store }, id) =>
    found(packages, 'id', id, offer => ({
      data: { list: [{ ...offer, topImage: offer.image }] },
      name: offer.projectName,
      picture: offer.image,
      price: prices(offer),
      page: `/pages/shop/shopservice/setmealdetail?id=${id}&shop_id=${store.id}`,
    })),
  // For a landscape style the scope goes out as its position in couponScopes, otherwise as its
  // text. There is no picture, so the web page shows none.
  coupon: ({ coupons, store }, id) =>
    found(coupons, 'couponsId', id, coupon => ({
      data: {
        ...coupon,
        conponsScope: coupon.style.includes('landscape')
          ? couponScopes.indexOf(coupon.conponsScope)
          : coupon.conponsScope,
      },
      name: coupon.couponsName,
      price: `${store.name}，${couponOffer(coupon)}`,
      page: `/pages/shop/shopdetail?id=${store.id}`,
    })),
}
/**
 * The key differs by kind (id, vipId, couponsId), so the caller names it. Without a match the
 * result is undefined and the card function is not called.
 */
function found<T>(things: T[], key: keyof T, id: string, card: (thing: T) => Card) {
  const thing = things.find(one => one[key] === id)
  return thing && card(thing)
}
/**
 * Undefined means that either the shop or the thing in it was not found; callers treat both alike.
 */
const cardOf = ({ kind, id, storeId }: Shared) => {
  const shop = shopOf(storeId)
  return shop && cards[kind](shop, id)
}

answer(saveUser, ({ fields: { type, id, storeId } }) => {
  // Looks shareTypes up backwards, from the type sent to the kind. An unknown type leaves kind
  // undefined and is refused below.
  const kind = (Object.keys(shareTypes) as SharedKind[]).find(name => shareTypes[name] === type)
  const shared = kind && { kind, id, storeId }
  // The card is built here just to prove that the thing exists, before an id is spent on it.
  if (!shared || !cardOf(shared)) return refuse('分享的内容已下架')
  const shareId = newId()
  shares.set(shareId, shared)
  return shareId
})
answer(shareInfo, ({ fields: { shareId } }) => {
  const shared = shares.get(shareId)
  // An unknown id and a vanished thing end in the same refusal. Past this line shared is set,
  // which the assertion below relies on.
  const { data } = (shared && cardOf(shared)) ?? refuse('分享已失效')
  return { storeShare: { type: shareTypes[shared!.kind] }, data }
})
answer(storeInfo, ({ fields: id }) => {
  const { store, visitorSize, appointmentSize } = shopOf(String(id)) ?? refuse('没有找到这家门店')
  return { store, visitorSize, appointmentAllSize: appointmentSize }
})

/** What it copies brings the thing up in the app. */
const copyForApp = (name: string, text: string) => copyButton(name, text, '已复制，打开App查看', 'plain')

// All four addresses share one handler. The kind comes from the record, not from the page's name.
for (const page of ['productSharing', 'vipSharing', 'serveSharing', 'ticketSharing'])
  file('web', `/shares/${page}.html`, query => {
    const shared = shares.get(query.get('id') ?? '')
    const card = shared && cardOf(shared)
    if (!card) return webPage('分享已失效', '<p>请让好友重新分享一次。</p>')
    // Of several comma-joined pictures just the first becomes the cover.
    const [cover] = split(card.picture)
    const picture = cover ? `<img src="${cover}" alt="">` : ''
    return webPage(
      card.name,
      `${picture}<p>${card.price}</p><a href="${card.page}"><button>在App中打开</button></a>${copyForApp('复制口令', `'${shareText(query.get('id')!)}'`)}`,
    )
  })

/** A shop is shared without a record. */
for (const page of ['/download_new/store/store.html', '/download_new/'])
  file(
    'web',
    page,
    query => {
      // The same address without a shop id is the plain download page; an id that finds no shop
      // gets the expired page instead.
      if (!query.has('storeId')) return downloadPage
      const shop = shopOf(query.get('storeId') ?? '')
      if (!shop) return webPage('分享已失效', '<p>这家门店已经不在平台上了。</p>')
      const { id, name, plaque, address } = shop.store
      // The text to copy is a script expression, so the link takes its origin from the browser
      // that shows the page. The share pages above pass a quoted string for the same reason.
      return webPage(
        name,
        `<img src="${split(plaque)[0] ?? ''}" alt=""><p>${address}</p><a href="/pages/shop/shopdetail?id=${id}"><button>在App中打开</button></a>${copyForApp('复制链接', `location.origin + '/web/download_new/?storeId=${id}'`)}`,
      )
    },
    'text/html; charset=utf-8',
  )
file('pictures', '/appimg/20220414/1.png', picture('icon', '洗车'), 'image/svg+xml')
