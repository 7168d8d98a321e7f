import { sheet } from '@/phone/feedback'
import { push } from '@/phone/pages'
import { $viewImage } from '@/phone/viewer'

/** A picture in a post's text was tapped. Its class may name a product: "product_", the shop's id, "_", the product's. */
export async function openPicture(address: string, mark: string) {
  const [, shopid, id] = /product_([^_]+)_(\S+)/.exec(mark) ?? []
  const at = shopid && id ? await sheet({ items: ['查看图片', '跳转链接'] }) : 0
  if (at === 0) $viewImage([address])
  if (at === 1) await push('/pages/shop/product/productdetail', { id, shopid })
}
