/** What members have put into their carts. */
import {
  cartIdList,
  deleteFromCart,
  listCart,
  listCartOf,
  saveToCart,
  updateCart,
  type CartLine,
  type CartStoreGroup,
} from '@/subjects/cart/api'
import { stockLeft, type Product } from '@/subjects/products/api'
import { demo, describeUser, newId, onLogin, type Member } from '../members'
import { answer, pageOf, refuse, seed } from '../wire'
import { onShelf } from '../world/products'
import { shops, type Shop } from '../world/shops'
import { forSale, productOf } from './products'

interface InCart {
  owner: Member
  cartId: string
  /**
   * A reference, not a copy, so price and stock in the cart are those of the moment it is listed.
   */
  product: Product
  shop: Shop
  size: number
}
/** The latest first. */
const lines: InCart[] = []
/**
 * Comparing the owner means that ids of another member's lines find nothing. The result is a new
 * array in the order of `lines`, whatever the order of `ids`.
 */
export const linesOf = (who: Member, ids?: string[]) =>
  lines.filter(({ owner, cartId }) => owner === who && (!ids || ids.includes(cartId)))
export function takeOut(taken: InCart[]) {
  // Each line must still be in `lines`: for one that isn't, `indexOf` gives -1 and `splice` would
  // remove the last line instead.
  for (const line of taken) lines.splice(lines.indexOf(line), 1)
}

const asLine = ({ cartId, product, size }: InCart): CartLine => {
  // The fields are picked by name, so a new product field reaches the app only when it is added
  // here. `overstep` is true while the product can be bought at all, whatever size the line has.
  const { id: productId, title, scope, price, oldPrice, count, saleCount, img, otherImg, headTag, hotTag } = product
  const { shopId, serviceTag, festivalTag, includes, remark } = product
  const shown = { title, scope, price, oldPrice, count, saleCount, img, otherImg, headTag, hotTag }
  return {
    ...shown,
    ...{ serviceTag, festivalTag, includes, remark },
    ...{ cartId, productId, shopId, productSize: size },
    overstep: onShelf(product) && stockLeft(product) > 0,
  }
}
/** By shop, the shop on top that got a line last. */
function groups(held: InCart[], most = Infinity): CartStoreGroup[] {
  // A set keeps the order in which shops first appear, and `held` runs from the latest line, which
  // puts the shops in the promised order.
  return [...new Set(held.map(({ shop }) => shop))].map(shop => {
    const { id, name, city } = shop.store
    const here = held.filter(line => line.shop === shop)
    return { store: { id, name, city }, list: here.slice(0, most).map(asLine) }
  })
}

const linesPerPage = 5
// Four shops a page with up to five lines each. `listCartOf` uses the same five, so its second
// page goes on where the shop's group ends here.
answer(listCart, ({ user, fields: { pageSize } }) => pageOf(groups(linesOf(user), linesPerPage), pageSize, 4))
answer(listCartOf, ({ user, fields: { storeId, pageSize } }) => {
  const here = linesOf(user).filter(({ shop }) => shop.store.id === storeId)
  // The lines are cut into pages before grouping, so the answer is one group, or none past the
  // last page.
  return groups(pageOf(here, pageSize, linesPerPage))
})
answer(cartIdList, ({ user, fields: { cartId } }) =>
  groups(linesOf(user, cartId)).map(group => ({ ...group, total: 0 })),
)

answer(saveToCart, ({ user, fields: { productId, productSize } }) => {
  const { product, shop } = productOf(productId)
  // A product has one line per member; adding it again raises that line's size, so 2 in the cart
  // and 3 more make 5.
  const same = linesOf(user).find(line => line.product === product)
  const size = Number(productSize) + (same?.size ?? 0)
  if (same && size > stockLeft(product)) refuse(`购物车中已有${same.size}件，超出库存数量`)
  // The total is checked before the old line is taken out, so a refusal leaves the cart as it was.
  forSale(productId, size)
  if (same) takeOut([same])
  // The line moves to the front but keeps its `cartId`, so ids that the app already holds still
  // work.
  lines.unshift({ owner: user, cartId: same?.cartId ?? newId(), product, shop, size })
  return null
})
answer(updateCart, ({ user, fields: { cartId, productSize } }) => {
  const [line] = linesOf(user, [cartId])
  if (!line) return refuse('该商品已不在购物车中')
  const size = Number(productSize)
  // Only a larger size is checked. A line that has come to exceed the stock can thus still be made
  // smaller.
  if (size > line.size) forSale(line.product.id, size)
  line.size = Math.max(size, 1)
  return null
})
answer(deleteFromCart, ({ user, fields: { ids } }) => {
  const found = linesOf(user, ids)
  // Ids that find nothing are skipped; the request is refused just when none is left.
  if (!found.length) refuse('请选择需要删除的商品')
  takeOut(found)
  return '删除成功'
})
// What a visitor collected before logging in passes to the member with ids unchanged.
onLogin((visitor, who) => {
  for (const line of linesOf(visitor)) line.owner = who
})
describeUser(who => ({ cartSize: linesOf(who).length }))

// Six shops; of the first more than a page, with a line that is sold out and one above the stock
seed(() => {
  // Appends, so the shop put in first stays on top. Sizes run 1, 2, 3 and again, apart from place
  // 12, which gets 6.
  const put = (shop: Shop, places: number[]) =>
    places.forEach((place, k) => {
      const product = shop.products[place]!
      lines.push({ owner: demo, cartId: newId(), product, shop, size: place === 12 ? 6 : (k % 3) + 1 })
    })
  // Seven lines are two more than a page of five, and the six shops in all are more than the four
  // of a cart page, so both lists have something to load.
  put(shops[0]!, [2, 8, 12, 6, 13, 4, 21])
  put(shops[6]!, [0])
  for (const n of [8, 5, 1, 3]) put(shops[n]!, [n % 4, 4])
})
