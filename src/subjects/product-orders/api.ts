/** What members have bought of shops' goods: an order, from its payment to its collection at the shop and its review. */
import type { CouponRef } from '@/subjects/coupons/api'
import type { PayType } from '@/subjects/payment/api'
import type { Product } from '@/subjects/products/api'
import { add } from '@/kit/amounts'
import { aes, get, listOf, plain, post, query, rsa, tail } from '@/wire/endpoint'

type Shown =
  'title' | 'price' | 'img' | 'otherImg' | 'headTag' | 'hotTag' | 'includes' | 'festivalTag' | 'scope' | 'returnTag'
export interface ProductOrderLine extends Pick<Product, Shown> {
  productId: string
  /** Bought, and of those not yet used. */
  productSize: number
  surplusSize: number
  /** -1 or null: no return; 0 under way, 1 returned. */
  buyReturn: number | null
  /** From 1 on the line is being fitted or done. */
  state: number
  /** A return sends both back as they came. */
  exchange: unknown
  exchangeId: unknown
}
export interface ProductBuy {
  /** The order number. */
  id: string
  storeId: string
  /** 1 being fitted, 2 completed. */
  state: number
  /** The goods' total, before the coupons. */
  price: number
  storeDiscount: number
  plaDiscount: number
  paid: number
  /** 1 Alipay, 2 WeChat. */
  type: number | null
  time: string
  /** Empty until it is paid. */
  buyTime: string
  billNo: string
  /** "0": none. */
  pickUpCode: string
  /** Anything but 0: a return is under way. */
  returnGoods: number
}
export interface ProductOrder {
  buy: ProductBuy
  products: ProductOrderLine[]
  storeName: string
  location: string
}
/** What is left to pay once the coupons are taken off. */
export const amountDue = ({ price, storeDiscount, plaDiscount }: ProductBuy) =>
  Math.max(add(add(price, -(storeDiscount || 0)), -(plaDiscount || 0)), 0)

/** Pieces bought and not yet used. What was given back is neither, unless nothing else was bought. */
export function sizesOf(products: Pick<ProductOrderLine, 'productSize' | 'surplusSize' | 'buyReturn'>[]) {
  const kept = products.filter(({ buyReturn }) => buyReturn !== 1)
  const sum = (of: 'productSize' | 'surplusSize') =>
    (kept.length ? kept : products).reduce((all, line) => all + line[of], 0)
  return { allSize: sum('productSize'), allSurplusSize: sum('surplusSize') }
}

// ---- From the shelf or the cart to a paid order

export interface ProductPurchase {
  productId: string
  storeId: string
  productSize: number
  plaCouponId: [CouponRef]
  storeCoupon: [CouponRef]
}
/** Answers the order's id. */
export const buyProduct = post('/product/product-buy/buyProduct', rsa<ProductPurchase>(), plain<string>())
/** Makes an order of each shop. Their ids come as a list or as one text, joined by commas. */
export const shoppingCartProduct = post(
  '/product/product-buy/shoppingCartProduct',
  rsa<{ list: { cartId: string }[]; storeCoupon: CouponRef[] }>(),
  plain<string | string[]>(),
)
export const orderInfo = get('/product/product-buy/info/', tail(), aes<ProductOrder>())
export const orderInfos = post('/product/product-buy/infos', rsa<{ ids: string[] }>(), listOf(aes<ProductOrder>()))

interface Payment<Ids> {
  appName: string
  buyId: Ids
  payType: PayType
}
/** Both answer a pay ticket. */
export const payOrder = post('/buy/buyProduct', rsa<Payment<string>>(), plain<string>())
export const payOrders = post('/buy/buyProductStores', rsa<Payment<string[]>>(), plain<string>())

// ---- Lists

/** One product given back for another. */
export interface ProductExchange {
  oldProduct: ProductOrderLine
  product: ProductOrderLine
}
export interface ProductOrderRow extends ProductOrder {
  allSize: number
  allSurplusSize: number
  /** Still to be paid for an exchange; nothing is handed over before. */
  priceDifferenceAll?: number | null
  /** Metres from the position sent along. */
  distance?: number | null
  /** Only of exchanges. `state` of `buy` then tells how the exchange stands: 0 asked for, 1 agreed, -1 refused. */
  changes?: ProductExchange[]
}
export interface ProductOrderQuery {
  pageSize: number
  state: number
  lat1: number | string
  lon1: number | string
}
interface Rows {
  total: number
  list: ProductOrderRow[] | null
}
/** State 0: to be used or collected; 3: exchanges; 10: all that were paid. */
export const selectUserState = post('/product/product-buy/selectUserState', rsa<ProductOrderQuery>(), aes<Rows>())
/** Both with state 1. */
export const selectComplete = post('/product/product-buy/selectComplete', rsa<ProductOrderQuery>(), aes<Rows>())
export const selectNoComments = post('/product/product-buy/selectNoComments', rsa<ProductOrderQuery>(), aes<Rows>())
export const selectUserToBePaid = get(
  '/product/product-buy/selectUserToBePaid',
  query<{ pageSize: number }>(),
  aes<Rows>(),
)

interface ProductHubInfo {
  avatar: string
  nickname: string
  couponSize: number
  redEnvelopes: number | null
  toBePaidSize: number
  takeSize: number
  evaluateSize: number
  completeSize: number
}
export const userInfoPro = get('/user/userInfoPro', plain<ProductHubInfo>())

// ---- What can be done with an order

/** Takes the order's id and answers the pickup code. */
export const generateCode = post('/product/product-buy/generate', rsa<string>(), plain<string>())
export const cancelPicking = post('/product/product-buy/cancelPicking', rsa<string>(), plain<null>())

/** An unpaid order; `productId` is the order's id. */
export interface UnpaidSelection {
  productId: string
  title: string
}
export const deleteUnpaid = post('/product/product-buy/delete', rsa<UnpaidSelection[]>(), plain<null>())
export const productCancel = post(
  '/product/product-buy/productCancel',
  plain<{ storeId: string; buyId: string; reason: string }>(),
  plain<null>(),
)

/** Asks to give a line back; answers a text for the user. */
export const returnGoodsSave = post(
  '/product/product-buy-return/returnGoodsSave',
  rsa<{ buyId: string; productId: string; exchange: unknown; exchangeId: unknown; describes: string }>(),
  plain<string>(),
)
export interface ProductReturnRecord {
  /** -1: refused, for the reason in `describes`. */
  state: number
  describes: string
}
export const returnInfo = post(
  '/product/product-buy-return/info',
  plain<{ buyId: string; storeId: string }>(),
  listOf(plain<ProductReturnRecord>(), 'records'),
)
/** Asks for another product in place of a line; answers a text for the user. */
export const saveExchange = post(
  '/product/product-buy-exchange/save',
  rsa<{ buyId: string; productId: string; oldProductId?: string; productSize: number | string }>(),
  plain<string>(),
)
/** An order for the phone's own payment call. */
export const payDifference = post('/buy/buyProductDifferencePrice', rsa<Payment<string>>(), plain<string>())
