/** What shops sell as goods. */
import { aes, post, rsa } from '@/wire/endpoint'

export interface Product {
  id: string
  shopId: string
  title: string
  remark: string
  /** The cars that it fits. */
  scope: string
  category: string
  belong: string
  /** Comma-joined pictures; either may be empty. */
  img: string
  otherImg: string
  headTag: string
  hotTag: string
  serviceTag: string
  activityTag: string
  festivalTag: string
  discountTag: string
  /** 0: no labour fee is charged. */
  includes: number
  oldPrice: number
  price: number
  /** Stock put on sale; what is left is `count` less `saleCount`. */
  count: number
  saleCount: number
  /** Buyers who came back. */
  comeBackSize: number
}

/** All products of a shop, page by page. */
export const listProducts = post(
  '/product/listAll',
  rsa<{ shopId: string; pageSize: number }>(),
  aes<{ records: Product[]; total: number }>(),
)
/** All of one category. */
export const listProductsOf = post('/product/list', rsa<{ shopId: string; category: string }>(), aes<Product[]>())
