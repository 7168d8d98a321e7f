/** Goods that shops sell. */
import { listProducts, listProductsOf } from '@/subjects/products/api'
import { answer, pageOf } from '../wire'
import { shopOf } from '../world/shops'

const productsOf = (shopId: string) => shopOf(shopId)?.products ?? []

answer(listProducts, ({ fields: { shopId, pageSize } }) => {
  const products = productsOf(shopId)
  return { records: pageOf(products, pageSize), total: products.length }
})
answer(listProductsOf, ({ fields: { shopId, category } }) =>
  productsOf(shopId).filter(product => product.category === category),
)
