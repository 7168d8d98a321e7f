import { ask } from '@/wire/ask'
import type { Product } from '@/subjects/products/api'
import { allProducts, productsOfCategory } from './api'

/** A page of goods of a category, or of all with an empty one; undefined after a failure. */
export async function askGoods(category: string, city: string, pageSize: number) {
  if (category) {
    const found = await ask(productsOfCategory, { category, pageSize })
    return found && (found[0]?.products ?? [])
  }
  return ask(allProducts, { category: '', belong: '', country: true, city, pageSize })
}

/** The square's lists say 1 where the labour is in the price; everywhere else 0 means that none is charged. */
export const asElsewhere = (product: Product): Product => ({ ...product, includes: product.includes === 1 ? 0 : 1 })
