/** The user's cart: lines grouped by shop. */
import { accMul, add } from '@/kit/amounts'
import { stockLeft, type Product } from '@/subjects/products/api'
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

declare module '@/phone/events' {
  interface Events {
    /** Something came into the cart, or left it after its page was left: who shows the cart reads it anew. */
    cart: void
  }
}

type Shown =
  | 'title'
  | 'scope'
  | 'price'
  | 'oldPrice'
  | 'count'
  | 'saleCount'
  | 'img'
  | 'otherImg'
  | 'headTag'
  | 'hotTag'
  | 'serviceTag'
  | 'festivalTag'
  | 'includes'
  | 'remark'
export interface CartLine extends Pick<Product, Shown> {
  cartId: string
  productId: string
  shopId: string
  /** How many. */
  productSize: number
  /** Still to be had; false or missing once it is sold out. */
  overstep?: boolean
}
export interface CartStoreGroup {
  store: { id: string; name: string; city: string }
  /** Its first lines; the next ones come by `listStore`. */
  list: CartLine[]
}

interface Count {
  productId: string
  productSize: number
  storeId: string
}
export const saveToCart = post('/product/product-shopping-cart/save', rsa<Count>(), plain<null>())
export const updateCart = post(
  '/product/product-shopping-cart/update',
  rsa<Count & { cartId: string }>(),
  plain<null>(),
)
/** Answers a text for the user. */
export const deleteFromCart = post('/product/product-shopping-cart/delete', rsa<{ ids: string[] }>(), plain<string>())

/** Page by page of shops. */
export const listCart = get(
  '/product/product-shopping-cart/list',
  query<{ pageSize: number }>(),
  listOf(aes<CartStoreGroup>(), 'storeList'),
)
/** Page by page of one shop's lines, which stand in the first entry. */
export const listCartOf = post(
  '/product/product-shopping-cart/listStore',
  rsa<{ storeId: string; pageSize: number }>(),
  listOf(aes<CartStoreGroup>()),
)
/** These lines by shop. */
export const cartIdList = post(
  '/product/product-shopping-cart/cartIdList',
  rsa<{ cartId: string[] }>(),
  listOf(aes<CartStoreGroup>(), 'storeList'),
)

/** Why a line can't be bought as it stands; empty when it can. */
export function hitchOf(line: Pick<CartLine, 'count' | 'saleCount' | 'productSize' | 'overstep'>) {
  const left = line.overstep === false ? 0 : stockLeft(line)
  return left < line.productSize ? (left > 0 ? '超出库存数量！' : '商品已售完') : ''
}
/** What these lines cost together. */
export const sumOf = (lines: Pick<CartLine, 'productSize' | 'price'>[]) =>
  lines.reduce((sum, { productSize, price }) => add(sum, accMul(productSize, price)), 0)
