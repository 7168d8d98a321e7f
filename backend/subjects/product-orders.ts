/** Orders of goods: from the checkout over the payment to the collection at the shop, with returns and exchanges. */
import { accMul, add } from '@/kit/amounts'
import { priceAfter, type CouponRef } from '@/subjects/coupons/api'
import type { PayType } from '@/subjects/payment/api'
import {
  amountDue,
  buyProduct,
  cancelPicking,
  deleteUnpaid,
  generateCode,
  orderInfo,
  orderInfos,
  payDifference,
  payOrder,
  payOrders,
  productCancel,
  returnGoodsSave,
  returnInfo,
  saveExchange,
  selectComplete,
  selectNoComments,
  selectUserState,
  selectUserToBePaid,
  shoppingCartProduct,
  sizesOf,
  userInfoPro,
  type ProductExchange,
  type ProductOrder,
  type ProductOrderLine,
  type ProductOrderQuery,
  type ProductOrderRow,
  type ProductReturnRecord,
} from '@/subjects/product-orders/api'
import {
  allReviews,
  badReviews,
  goodReviews,
  insertReview,
  reviewCensus,
  stockLeft,
  type Product,
  type ProductReview,
} from '@/subjects/products/api'
import { desk, type DeskRow } from '../desk'
import { demo, describeUser, newId, other, type Member } from '../members'
import { closePayments, paidBefore, refund, sell, sellNatively } from '../payments'
import { push } from '../push'
import { answer, pageOf, refuse, seed } from '../wire'
import { reviewsOf } from '../world/reviews'
import { shops, type Shop } from '../world/shops'
import { moment } from '../world/times'
import { linesOf, takeOut } from './cart'
import { checkoutCoupon, claims, redPackets, unused, withCoupons, type Claim } from './coupons'
import { forSale, productOf } from './products'
import { distanceTo } from './shops'

/**
 * The order as the server keeps it in memory. Only the ProductOrder part goes to the client,
 * through record(); owner, shop and coupons are live objects, and owner is compared by identity.
 */
export interface Bought extends ProductOrder {
  owner: Member
  shop: Shop
  coupons: Claim[]
  reviewed?: boolean
  /** What the coupons left of the goods' price, as a part of it. */
  rate: number
  /** The latest first. */
  returns: ProductReturnRecord[]
  /** The latest: the next line can be exchanged once it is settled. */
  exchange?: ProductExchange & { state: number; difference: number }
}
/** The newest first. */
const orders: Bought[] = []
/**
 * Keeps the sequence of orders, so the lists come out newest first without sorting.
 */
const ofUser = (who: Member) => orders.filter(({ owner }) => owner === who)
/**
 * An order of somebody else is refused with the same words as one that doesn't exist.
 */
const orderOf = (who: Member, id: string) => ofUser(who).find(({ buy }) => buy.id === id) ?? refuse('没有找到这个订单')

// ---- Buying

function asLine(product: Product, productSize: number): ProductOrderLine {
  // Title, price and the other fields are taken over when the order is made, so a later price
  // change in the shop leaves the line as it was sold.
  const { id, title, price, img, otherImg, headTag, hotTag, includes, festivalTag, scope, returnTag } = product
  const shown = { title, price, img, otherImg, headTag, hotTag, includes, festivalTag, scope, returnTag }
  // surplusSize is what is still to be collected. It starts at the full size, handOver counts it
  // down, and a line below its productSize can be neither returned nor exchanged.
  const counts = { productSize, surplusSize: productSize }
  return { productId: id, ...shown, ...counts, buyReturn: -1, state: 0, exchange: 0, exchangeId: '' }
}
/**
 * Makes an unpaid order and puts it first in orders. No pieces leave the shelf here: that happens
 * on payment, which is why pay() checks the stock again.
 */
function create(owner: Member, shop: Shop, wanted: [Product, number][], refs: CouponRef[] = [], time = moment()) {
  const price = wanted.reduce((sum, [product, size]) => add(sum, accMul(size, product.price)), 0)
  const { claims: coupons } = withCoupons(owner, shop, price, refs)
  /** What the platform's coupon leaves of the price, then the shop's. */
  const [ofPlatform, ofShop] = [coupons.filter(c => !c.shop), coupons.filter(c => c.shop)].map(c =>
    c.map(checkoutCoupon),
  )
  // The shop's coupons work on what the platform's have left. If a price of 100 becomes 90 and
  // then 80, plaDiscount is 10 and storeDiscount is 10.
  const first = priceAfter(price, ...ofPlatform!)
  const order: Bought = {
    owner,
    shop,
    coupons,
    rate: 1,
    returns: [],
    storeName: shop.store.name,
    location: shop.store.location,
    products: wanted.map(([product, size]) => asLine(product, size)),
    buy: {
      id: newId(),
      storeId: shop.store.id,
      state: 0,
      price,
      plaDiscount: add(price, -first),
      storeDiscount: add(first, -priceAfter(first, ...ofShop!)),
      paid: 0,
      type: null,
      time,
      buyTime: '',
      billNo: '',
      pickUpCode: '0',
      returnGoods: 0,
    },
  }
  // Fixed once, before an exchange can change buy.price. With 80 due of 100 it is 0.8, and
  // answerReturn uses it to work out what a returned line really cost.
  order.rate = amountDue(order.buy) / price
  orders.unshift(order)
  return order
}
answer(buyProduct, ({ user, fields: { productId, productSize, plaCouponId, storeCoupon } }) => {
  if (!user.phone) refuse('请先登录')
  // The size may arrive as text. What isn't a number becomes NaN, which forSale refuses.
  const size = Number(productSize)
  const { product, shop } = forSale(productId, size)
  return create(user, shop, [[product, size]], [...plaCouponId, ...storeCoupon]).buy.id
})
// Makes one order for each shop in the chosen cart lines and answers with their ids joined by
// commas, which can then be paid together through payOrders.
answer(shoppingCartProduct, ({ user, fields: { list, storeCoupon } }) => {
  if (!user.phone) refuse('请先登录')
  const lines = linesOf(
    user,
    list.map(({ cartId }) => cartId),
  )
  // Fewer lines than asked for means that an entry has left the cart. The buyer has to choose
  // again instead of getting part of the goods.
  if (!lines.length || lines.length < list.length) refuse('购物车中的商品已变化，请重新选择')
  // Checked for the whole selection before the first order is made, so a refusal here leaves no
  // order for just some of the shops.
  for (const { product, size } of lines) forSale(product.id, size)
  // A coupon belongs to the order of the shop that issued it
  const ids = [...new Set(lines.map(({ shop }) => shop))].map(shop => {
    const here = lines.filter(line => line.shop === shop)
    // References that match no claim of this shop are dropped without a refusal. A coupon sent for
    // two shops' goods thus ends up with its own shop's order.
    const refs = storeCoupon.filter(({ id }) => claims.some(claim => claim.id === id && claim.shop === shop))
    const wanted = here.map(({ product, size }): [Product, number] => [product, size])
    return create(user, shop, wanted, refs).buy.id
  })
  // Comes last: a refusal further up leaves the cart as it was.
  takeOut(lines)
  return ids.join(',')
})

/**
 * Leaves out the server's own fields. buy and products are the live objects, not copies, so
 * whoever changes a field for display has to copy first, as selectUserState does.
 */
const record = ({ buy, products, storeName, location }: Bought): ProductOrder => ({
  buy,
  products,
  storeName,
  location,
})
answer(orderInfo, ({ user, fields: id }) => record(orderOf(user, id)))
// One unknown id refuses the whole request.
answer(orderInfos, ({ user, fields: { ids } }) => ids.map(id => record(orderOf(user, id))))

/** Pieces leave the shelf, or come back to it. */
const take = ({ productId }: ProductOrderLine, size: number) => (productOf(productId).product.saleCount += size)
/**
 * A filled buyTime is what makes an order count as paid. The stock isn't touched here, so callers
 * also have to take() the lines.
 */
function settle({ buy }: Bought, payType: PayType, time = moment()) {
  Object.assign(buy, { buyTime: time, paid: amountDue(buy), type: payType === '微信' ? 2 : 1, billNo: newId() })
}
const asPaid = ({ buy, storeName }: Bought) => ({ id: buy.id, storeName, amount: amountDue(buy) })
/**
 * Pays several orders in one go. The loop checks them all before sell() is called, so one order
 * that can't be paid stops the payment for the others too.
 */
function pay(user: Member, ids: string[], payType: PayType) {
  const bought = ids.map(id => orderOf(user, id))
  if (!bought.length) refuse('没有找到这个订单')
  for (const { buy, products, coupons } of bought) {
    if (buy.buyTime) refuse('订单已支付，请勿重复付款')
    // Time may have passed since the order was made, and the coupon may have been used elsewhere.
    // The amount due counts on it, so the order has to be made anew.
    if (coupons.some(({ used }) => used)) refuse('订单中的优惠券已使用，请重新下单')
    for (const { productId, productSize } of products) forSale(productId, productSize)
  }
  return sell(user, {
    orders: bought.map(asPaid),
    orderType: 5,
    subject: bought.map(({ storeName }) => storeName).join('、'),
    payType,
    coupons: bought.flatMap(({ coupons }) => coupons),
    // Settling and taking the pieces off the shelf wait for this callback. Until it runs, the
    // orders stay unpaid and can still be deleted.
    paid: () => {
      for (const order of bought) {
        settle(order, payType)
        for (const line of order.products) take(line, line.productSize)
      }
    },
  })
}
answer(payOrder, ({ user, fields: { buyId, payType } }) => pay(user, [String(buyId)], payType))
answer(payOrders, ({ user, fields: { buyId, payType } }) => pay(user, buyId, payType))

// ---- Lists

const leftOf = ({ products }: Bought) => sizesOf(products).allSurplusSize
/**
 * A difference of 0 becomes null as well, so a settled exchange looks like none at all.
 * payDifference relies on this, because its ?? refuses null but would let 0 through.
 */
const difference = ({ exchange }: Bought) => exchange?.difference || null

const isUnpaid = ({ buy }: Bought) => !buy.buyTime
const isBought = (order: Bought) => !isUnpaid(order)
/**
 * Paid, not completed and with pieces left. An order in state 1 has been collected and waits for
 * fitting, so it drops out through leftOf.
 */
const isToTake = (order: Bought) => isBought(order) && order.buy.state < 2 && leftOf(order) > 0
const isDone = ({ buy }: Bought) => buy.state === 2
const isToReview = ({ buy, reviewed }: Bought) => buy.state > 0 && !reviewed

type Asked = Partial<Omit<ProductOrderQuery, 'pageSize'>> & { pageSize: number | string }
/**
 * Shared by the order lists. total counts the matches before paging, while sizes and distance are
 * worked out just for the orders on the page.
 */
function rows(user: Member, holds: (order: Bought) => boolean, { pageSize, lat1 = '', lon1 = '' }: Asked) {
  const found = ofUser(user).filter(holds)
  const near = { lat1: String(lat1), lon1: String(lon1) }
  const list = pageOf(found, pageSize).map((order): ProductOrderRow => ({
    ...record(order),
    ...sizesOf(order.products),
    priceDifferenceAll: difference(order),
    distance: distanceTo(order.shop, near),
  }))
  return { total: found.length, list }
}
// State 3 lists orders with an exchange, whatever came of it, 10 those that are paid, and other
// values those with goods to collect.
answer(selectUserState, ({ user, fields }) => {
  if (Number(fields.state) !== 3) return rows(user, Number(fields.state) === 10 ? isBought : isToTake, fields)
  const { total, list } = rows(user, ({ exchange }) => !!exchange, fields)
  // Shows the state of the exchange in place of the order's own. The row and its buy are copied
  // first, otherwise listing exchanges would overwrite the state of the stored order.
  const asExchange = (row: ProductOrderRow): ProductOrderRow => {
    const { oldProduct, product, state } = orderOf(user, row.buy.id).exchange!
    return { ...row, buy: { ...row.buy, state }, changes: [{ oldProduct, product }] }
  }
  return { total, list: list.map(asExchange) }
})
answer(selectComplete, ({ user, fields }) => rows(user, isDone, fields))
answer(selectNoComments, ({ user, fields }) => rows(user, isToReview, fields))
answer(selectUserToBePaid, ({ user, fields }) => rows(user, isUnpaid, fields))

const count = (who: Member, holds: (order: Bought) => boolean) => ofUser(who).filter(holds).length
// Counts with the same conditions as the lists, so a number here agrees with the total of its
// list.
answer(userInfoPro, ({ user }) => ({
  avatar: user.avatar,
  nickname: user.nickname,
  couponSize: unused(user).length,
  redEnvelopes: redPackets(user),
  toBePaidSize: count(user, isUnpaid),
  takeSize: count(user, isToTake),
  evaluateSize: count(user, isToReview),
  completeSize: count(user, isDone),
}))
// The two counts can't overlap, since isToTake asks for a paid order.
describeUser(who => ({ productSize: count(who, isUnpaid) + count(who, isToTake) }))

// ---- What the buyer does

answer(generateCode, ({ user, fields: id }) => {
  const order = orderOf(user, String(id))
  // Unpaid orders fail here too, as isToTake includes the payment. The refusals below hold back
  // the code while a return, an exchange or a difference is open.
  if (!isToTake(order)) refuse('这个订单没有可取的商品')
  if (difference(order)) refuse('请先支付换货差价')
  if (order.buy.returnGoods) refuse('退货处理中，暂时不能取货')
  if (order.exchange?.state === 0) refuse('换货处理中，暂时不能取货')
  // The remainder lies below 900000, so the code has six digits and can't be the '0' that stands
  // for no code. An id ending in 000123 at a clock value of 1000000 gives 974037 + 1000000 =
  // 1974037, remainder 174037, code 274037. Asking again replaces the former code.
  order.buy.pickUpCode = String(100000 + ((Number(order.buy.id.slice(-6)) * 7919 + Date.now()) % 900000))
  return order.buy.pickUpCode
})
// Without a code the desk no longer offers to hand goods over. Pieces already collected stay
// collected.
answer(cancelPicking, ({ user, fields: id }) => {
  orderOf(user, String(id)).buy.pickUpCode = '0'
  return null
})
/**
 * Looks up and checks all the orders before it changes one, so a paid order among them leaves the
 * whole selection in place.
 */
function drop(user: Member, ids: string[]) {
  const dropped = ids.map(id => orderOf(user, id))
  if (!dropped.every(isUnpaid)) refuse('已付款的订单不能删除')
  // Payments go first: the callback in pay() holds the order objects themselves and would settle
  // them even after they had left the list.
  for (const { buy } of dropped) closePayments(buy.id)
  for (const order of dropped) orders.splice(orders.indexOf(order), 1)
}
// The productId of an entry carries the id of an order here, not of a product.
answer(deleteUnpaid, ({ user, fields }) => {
  drop(
    user,
    fields.map(({ productId }) => productId),
  )
  return null
})
answer(productCancel, ({ user, fields: { buyId } }) => {
  drop(user, [buyId])
  return null
})

/** An exchange may have brought a second line of the same product. */
const lineOf = ({ products }: Bought, productId: string | undefined, exchange: unknown = 0) => {
  // The line with the wanted exchange mark wins. If there is none, the first line of the product
  // is taken, and a missing productId ends in the refusal.
  const found = products.filter(line => line.productId === productId)
  return found.find(line => line.exchange === exchange) ?? found[0] ?? refuse('订单中没有这个产品')
}
/** Why lines are to be given back. */
const reasons = new WeakMap<ProductOrderLine, string>()
// Puts one line up for return: buyReturn goes from -1 to 0, and answerReturn later makes it 1 or,
// when refused, -1 again.
answer(returnGoodsSave, ({ user, fields: { buyId, productId, exchange, describes } }) => {
  const order = orderOf(user, buyId)
  const line = lineOf(order, productId, exchange)
  if (isUnpaid(order)) refuse('订单还没有付款')
  // Has to come before the returnTag check: saveExchange sets that tag to 0, and the buyer would
  // be told that the product can't be returned at all.
  if (order.exchange?.state === 0 && order.exchange.oldProduct === line) refuse('该商品已申请换货')
  if (Number(line.returnTag) === 0) refuse('该商品不支持退换')
  // A refused return stands at -1 and passes, so it can be asked for again.
  if (line.buyReturn === 0 || line.buyReturn === 1) refuse('该商品已申请退货')
  // Lines go back whole or not at all: with one of four pieces collected, the other three can't be
  // returned.
  if (line.surplusSize < line.productSize) refuse('商品已使用，不能退货')
  line.buyReturn = 0
  order.returns.unshift({ state: 0, describes: '' })
  reasons.set(line, describes)
  // Withdraws the pickup code as well, or the goods could be collected while the shop still
  // decides about them.
  Object.assign(order.buy, { returnGoods: 1, pickUpCode: '0' })
  return '退货申请已提交，请等待商家确认'
})
// An empty list if no return was ever asked for.
answer(returnInfo, ({ user, fields: { buyId } }) => orderOf(user, buyId).returns.slice(0, 1))

answer(saveExchange, ({ user, fields: { buyId, productId, oldProductId, productSize } }) => {
  const order = orderOf(user, buyId)
  const oldProduct = lineOf(order, oldProductId)
  const size = Number(productSize)
  // Makes sure the new product can be had now, but reserves nothing. The pieces move in
  // answerExchange, once the shop agrees.
  const { product, shop } = forSale(productId, size)
  if (shop !== order.shop) refuse('只能换购同一家门店的产品')
  if (!isToTake(order) || oldProduct.surplusSize < oldProduct.productSize) refuse('商品已使用，不能换货')
  // The order has room for one exchange. A new one replaces the last, so that has to be answered,
  // and its difference paid, before another can start.
  if (order.exchange?.state === 0) refuse('换货处理中，商家确认后可再次申请')
  if (difference(order)) refuse('请先支付换货差价')
  if (oldProduct.buyReturn === 0 || oldProduct.buyReturn === 1) refuse('该商品已申请退货')
  if (Number(oldProduct.returnTag) === 0) refuse('该商品不支持退换')
  order.exchange = { oldProduct, product: asLine(product, size), state: 0, difference: 0 }
  // Blocks a return and a second exchange of this line; answerExchange puts the product's own tag
  // back.
  oldProduct.returnTag = 0 // until the shop has answered
  order.buy.pickUpCode = '0'
  return '换货申请已提交，请等待商家确认'
})
/** One for each line exchanged so far: the difference of the second isn't paid with that of the first. */
const exchangeIdOf = ({ buy, products }: Bought) => `${buy.id}-${products.filter(({ exchange }) => exchange).length}`
// Collects what the new goods cost more than the old ones. Until then generateCode gives no pickup
// code.
answer(payDifference, ({ user, fields: { buyId, payType } }) => {
  const order = orderOf(user, String(buyId))
  const amount = difference(order) ?? refuse('没有需要支付的差价')
  return sellNatively(user, {
    orders: [{ id: exchangeIdOf(order), storeName: order.storeName, amount }],
    orderType: 8,
    subject: `${order.storeName} 换货差价`,
    payType,
    // Clearing the difference keeps it from being paid twice and lets the goods be collected.
    // buy.price was already raised in answerExchange, so paid alone follows here.
    paid: () => {
      order.exchange!.difference = 0
      order.buy.paid = add(order.buy.paid, amount)
    },
  })
})

// ---- Reviews

const isGood = ({ serviceStar }: ProductReview) => serviceStar === 5
/**
 * Three and four stars are neither good nor bad, so the two numbers of the census needn't add up
 * to the number of reviews.
 */
const isBad = ({ serviceStar }: ProductReview) => serviceStar <= 2
const reviewed = (productId: string, page: number, holds: (review: ProductReview) => boolean = () => true) =>
  pageOf(reviewsOf(productOf(productId).product).filter(holds), page)
answer(allReviews, ({ fields: { productId, pageSize } }) => reviewed(productId, pageSize))
answer(goodReviews, ({ fields: { productId, pageSize } }) => reviewed(productId, pageSize, isGood))
answer(badReviews, ({ fields: { productId, pageSize } }) => reviewed(productId, pageSize, isBad))
answer(reviewCensus, ({ fields: { productId } }) => {
  const all = reviewsOf(productOf(productId).product)
  return { wellSize: all.filter(isGood).length, notWellSize: all.filter(isBad).length }
})
/** By the order that they are of. */
const written = new Map<string, ProductReview>()
answer(insertReview, ({ user, fields: { orderId, productId, comments, serviceStar, picture } }) => {
  const order = orderOf(user, orderId)
  // Called for its refusal alone: the product must be part of the order.
  lineOf(order, productId)
  if (!isDone(order)) refuse('订单完成后才能评价')
  if (order.reviewed) refuse('该订单已评价')
  // Written as a negated range so that a missing or non-numeric value is refused too, as
  // comparisons with it are false.
  if (!(serviceStar >= 1 && serviceStar <= 5)) refuse('请选择商品满意度')
  // Marks the order, not the line: an order with three products gets one review.
  order.reviewed = true
  const { avatar: userImage, nickname: userName } = user
  const time = moment(0, 'T')
  const review = { userImage, userName, serviceStar, time, picture, comments, busComment: comments }
  // The same object goes to the product's list and to written, so the reply given at the desk
  // shows up with the product.
  reviewsOf(productOf(productId).product).unshift(review)
  written.set(orderId, review)
  return null
})
/**
 * Changes the review in place. Once storeReply is set, the desk keeps the row but no longer offers
 * the step.
 */
const reply = (review: ProductReview) =>
  Object.assign(review, { storeReply: '感谢您的评价，期待下次光临！', replyTime: moment(0, 'T') })
desk('产品评价', () =>
  [...written].map(([id, review]) => ({
    id,
    text: `${review.userName}，${review.serviceStar}星：${review.comments}`,
    steps: { 回复: review.storeReply ? undefined : () => reply(review) },
  })),
)

// ---- What the shop does

const tell = ({ owner, storeName }: Bought, text: string) => push(owner, 121, storeName, text)
/** Hands goods over against the pickup code. */
function handOver(order: Bought, most = Infinity) {
  // most is used up across the lines. With 2 and 3 pieces left and most = 1, the first line gives
  // one and the second none. Infinity stays Infinity after each subtraction, which empties every
  // line.
  for (const line of order.products) {
    const given = Math.min(line.surplusSize, most)
    line.surplusSize -= given
    most -= given
  }
  fit(order)
}
/** Once all has been collected: what is fitted free of charge is fitted at once. */
function fit(order: Bought) {
  // Lines given back don't count for the fitting. With none kept, the order ends at -1.
  const kept = order.products.filter(({ buyReturn }) => buyReturn !== 1)
  // As long as a piece is left, the state and the pickup code stay, so a code serves for several
  // partial collections.
  if (leftOf(order)) return
  // A single kept line with includes 0 holds the whole order at 1 until finish; otherwise it is
  // complete at 2.
  const state = !kept.length ? -1 : kept.some(({ includes }) => includes === 0) ? 1 : 2
  Object.assign(order.buy, { pickUpCode: '0', state })
  for (const line of kept) line.state = state
}
function finish(order: Bought) {
  order.buy.state = 2
  for (const line of order.products) line.state = 2
}
const isReturning = ({ buyReturn }: ProductOrderLine) => buyReturn === 0
/**
 * Answers for the first line that waits, and needs one with buyReturn 0. If several wait, the shop
 * answers them one after the other.
 */
function answerReturn(order: Bought, accepted: boolean, time = moment()) {
  const line = order.products.find(isReturning)!
  line.buyReturn = accepted ? 1 : -1
  // Stays 1 while another line waits, which keeps generateCode closed.
  order.buy.returnGoods = order.products.some(isReturning) ? 1 : 0
  order.returns.unshift({ state: accepted ? 1 : -1, describes: accepted ? '' : '商品包装已拆封，不符合退货条件' })
  if (!accepted) return
  // The line no longer counts as goods to collect. Otherwise fit() would never see the order
  // emptied.
  line.surplusSize = 0
  take(line, -line.productSize)
  // Its share of what was paid; the last one gets the rest
  const last = order.products.every(({ buyReturn }) => buyReturn === 1)
  // Rounded to hundredths: 3 pieces at 9.99 with a rate of 0.9 come to 26.973, so 26.97. Rounded
  // shares needn't add up to the sum paid, hence no fixed amount for the last line.
  const share = last ? Infinity : Math.round(100 * order.rate * line.productSize * line.price) / 100
  refund(order.owner, order.buy.id, share, { returned: true, time })
  // If the other lines were collected earlier, this return was the last thing open and completes
  // the order.
  fit(order)
}
/**
 * The shop's answer to saveExchange. Accepting swaps the line, moves both stocks and settles the
 * money: dearer goods leave a difference to pay, cheaper ones bring a refund.
 */
function answerExchange(order: Bought, accepted: boolean) {
  const exchange = order.exchange!
  const { oldProduct, product } = exchange
  exchange.state = accepted ? 1 : -1
  oldProduct.returnTag = productOf(oldProduct.productId).product.returnTag
  if (!accepted) return
  take(oldProduct, -oldProduct.productSize)
  take(product, product.productSize)
  // New goods for 120 against old ones for 100 give 20, which becomes the difference. New ones for
  // 70 give -30: the difference is 0 and the next line refunds 30.
  const more = add(accMul(product.productSize, product.price), -(accMul(oldProduct.productSize, oldProduct.price) ?? 0))
  exchange.difference = Math.max(more, 0)
  // Takes off what refund() reports, not the amount asked for.
  if (more < 0) order.buy.paid = add(order.buy.paid, -refund(order.owner, order.buy.id, -more))
  // What was exchanged once can't be given back again
  order.products = order.products.map(line => (line === oldProduct ? { ...product, exchange: 1, returnTag: 0 } : line))
  order.buy.price = add(order.buy.price, more)
}

/**
 * Decides from the order's present state what the desk can do. An undefined step isn't on offer,
 * and a row with none is left out of the list below.
 */
function steps(order: Bought): DeskRow['steps'] {
  // The buyer is told after the change, so a step that fails sends no message.
  const step = (does: (order: Bought) => unknown, text: string) => () => {
    does(order)
    tell(order, text)
  }
  const { buy, products, exchange } = order
  const returning = products.some(isReturning)
  const given = buy.pickUpCode !== '0'
  return {
    核销一件: given ? step(o => handOver(o, 1), '您的商品已取走一件') : undefined,
    核销全部: given ? step(o => handOver(o), '您的商品已全部取走') : undefined,
    完成施工: buy.state === 1 ? step(finish, '您的商品已安装完成') : undefined,
    同意退货: returning ? step(o => answerReturn(o, true), '商家已同意退货') : undefined,
    拒绝退货: returning ? step(o => answerReturn(o, false), '商家拒绝了退货申请') : undefined,
    同意换货: exchange?.state === 0 ? step(o => answerExchange(o, true), '商家已同意换货') : undefined,
    拒绝换货: exchange?.state === 0 ? step(o => answerExchange(o, false), '商家拒绝了换货申请') : undefined,
  }
}
/** What the buyer asks for. */
function wishes({ buy, products, exchange }: Bought) {
  // The same first waiting line that answerReturn will settle, so the text names the goods the
  // answer is for.
  const returned = products.find(isReturning)
  return [
    buy.pickUpCode !== '0' && `取货码 ${buy.pickUpCode}`,
    returned && ['退货 ' + returned.title, reasons.get(returned)].filter(text => !!text).join('：'),
    exchange?.state === 0 &&
      `换货 ${exchange.oldProduct.title} 换 ${exchange.product.title} x${exchange.product.productSize}`,
  ].filter(wish => !!wish)
}
desk('产品订单', () =>
  orders
    .map(order => ({
      id: order.buy.id,
      text: [
        order.owner.nickname,
        order.storeName,
        order.products.map(({ title }) => title).join('、'),
        ...wishes(order),
      ].join('，'),
      steps: steps(order),
    }))
    .filter(row => Object.values(row.steps ?? {}).some(Boolean)),
)

// More than a page of them, in every state
seed(() => {
  const day = 24 * 60
  // Builds a past order without sell(): settle, take and paidBefore do by hand what a real payment
  // brings about. Odd days are paid with 微信, even ones with 支付宝.
  const buy = (days: number, shop: Shop, wanted: [place: number, size: number][], paid = true, owner = demo) => {
    const bought = wanted.map(([place, size]): [Product, number] => [shop.products[place]!, size])
    const order = create(owner, shop, bought, [], moment(-days * day, '+'))
    const [payType, time] = [days % 2 ? '微信' : '支付宝', moment(-days * day + 1, '+')] as const
    if (!paid) return order
    settle(order, payType, time)
    for (const line of order.products) take(line, line.productSize)
    paidBefore(owner, time, { orders: [asPaid(order)], orderType: 5, subject: order.storeName, payType })
    return order
  }
  const [first, second, third] = [shops[0]!, shops[5]!, shops[8]!]
  // Noted before the orders below take pieces away, so the last loop can give each product the
  // same stock again.
  const left = [first, second, third].flatMap(({ products }) => products).map(of => [of, stockLeft(of)] as const)
  // Eight completed orders, 108 to 45 days old. For k = 12 that is the first shop, place 4, one
  // piece. The two with k = 6 and 5 stay unreviewed.
  for (let k = 12; k > 4; k--) {
    const order = buy(k * 9, [first, second, third][k % 3]!, [[k % 8, (k % 2) + 1]])
    handOver(order)
    // Needed even after a full handover, as fit() may have left the order at 1.
    finish(order)
    order.reviewed = k > 6
  }
  handOver(buy(30, second, [[4, 1]]))
  const refused = buy(21, first, [[5, 1]])
  refused.exchange = {
    oldProduct: refused.products[0]!,
    product: asLine(first.products[13]!, 1),
    state: -1,
    difference: 0,
  }
  const dearer = buy(14, first, [[3, 1]])
  dearer.exchange = { oldProduct: dearer.products[0]!, product: asLine(first.products[4]!, 1), state: 0, difference: 0 }
  // Goes through the real answer, so stock, price and difference match what the desk would
  // produce.
  answerExchange(dearer, true)
  // Given back: the money is in the wallet
  const giveBack = (owner: Member, days: number, place: number) => {
    const returned = buy(days, days % 2 ? third : first, [[place, 1]], true, owner)
    // answerReturn looks for a waiting line and would find none without this.
    returned.products[0]!.buyReturn = 0
    answerReturn(returned, true, moment((2 - days) * day))
  }
  for (const [days, place] of [
    [97, 5],
    [64, 6],
    [41, 2],
    [16, 9],
    [13, 0],
  ] as const)
    giveBack(demo, days, place)
  // For the other member, 52 to 13 days back in steps of three.
  for (let k = 14; k > 0; k--) giveBack(other, 10 + k * 3, k % 7)
  const returning = buy(9, third, [[0, 2]])
  returning.products[0]!.buyReturn = 0
  returning.buy.returnGoods = 1
  // One of four pieces is collected. Three are left, so the order keeps its code and stays among
  // those to collect.
  const partly = buy(6, first, [[8, 4]])
  partly.buy.pickUpCode = '306184'
  handOver(partly, 1)
  // prettier-ignore
  buy(2, first, [[2, 1], [17, 2]])
  buy(1, second, [[1, 1]], false)
  // prettier-ignore
  buy(0, first, [[8, 2], [4, 1]], false)
  // The orders above weren't made by date. Sorting them restores the newest-first rule, which
  // create() then keeps by adding at the front.
  orders.sort((one, another) => another.buy.time.localeCompare(one.buy.time))
  // The shelves have been filled up since
  for (const [product, pieces] of left) product.count = product.saleCount + pieces
})
