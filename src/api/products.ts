/** What shops sell as goods. */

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
