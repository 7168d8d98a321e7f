/** What shops sell as work: single services and packages. */

export interface ServiceItem {
  id: string
  storeId: string
  projectName: string
  /** Name of its service type. */
  type: string
  price: number
  /** What is paid. */
  discountPrice: number
  /** Comma-joined pictures; either may be empty. */
  topImage: string
  detailsImage: string
  /** Comma-joined short texts. */
  discountDescribe: string
  serviceLabel: string
  /** A small sign before the name; empty for none. */
  signDescribe: string
  /** Car types, "&", brands; both comma-joined. */
  label: string
  sold: number
  score: number
  publishTime: string
  validTime: string
  details: string
  instructions: string
  /** Only in the detail reply. */
  productItem?: IncludedProduct
}
export interface IncludedProduct {
  image?: string
  /** 1: a gift. */
  give: number
  productName: string
  size: number
  unit: string
  price: number
  discountPrice: number
  /** Days that a package's gift stays valid. */
  giveDay?: number
}
export interface ServicePackage extends Omit<ServiceItem, 'type' | 'topImage' | 'detailsImage' | 'productItem'> {
  /** Comma-joined: all its pictures. */
  image: string
  give: number
  list: IncludedProduct[]
}
