/** Quick washes: ordered and paid at once, done by the shop while the owner waits. */
import {
  deleteOrder,
  divideQuickWash,
  insertQuickWash,
  userSelectQuickWash,
  type QuickWashOrder,
} from '@/subjects/quick-wash/api'
import { split } from '@/wire/split'
import { desk } from '../desk'
import { demo, describeUser, newId, type Member } from '../members'
import { closePayments, paidBefore, sell } from '../payments'
import { push } from '../push'
import { shopOf, shops, type Shop } from '../world/shops'
import { moment } from '../world/times'
import { answer, pageOf, refuse } from '../wire'

/** The newest first. */
const washes: { owner: Member; wash: QuickWashOrder }[] = []
/**
 * Hands out the stored objects themselves, so a change made to one shows in every list.
 */
const washesOf = (who: Member) => washes.filter(({ owner }) => owner === who).map(({ wash }) => wash)

/** How many a shop has done, as far as they were ordered here. */
export const washedAt = (id: string) => washes.filter(({ wash }) => wash.storeId === id && wash.leaveTime).length

/**
 * A new wash starts unpaid, with `payType` 0 and no `leaveTime`. `more` is spread last so that the
 * demo orders below can replace these values.
 */
function order(owner: Member, { store }: Shop, more: Partial<QuickWashOrder> = {}) {
  const wash: QuickWashOrder = {
    orderWashId: newId(),
    storeId: store.id,
    storeName: store.name,
    storeImg: split(store.plaque)[0] ?? '',
    payable: store.quickWashCost,
    paid: 0,
    payType: 0,
    enterTime: moment(),
    leaveTime: null,
    ...more,
  }
  washes.unshift({ owner, wash })
  return wash
}

// Only places the order; the money is asked for in a second request, `divideQuickWash`, with the
// id returned here. A shop has to offer quick washes and also be open at the moment.
answer(insertQuickWash, ({ user, fields: { storeId } }) => {
  if (!user.phone) refuse('请先登录')
  const shop = shopOf(storeId) ?? refuse('没有找到这家门店')
  if (!shop.store.openQuickWash) refuse('该门店未开通快洗服务')
  if (shop.store.openShop !== 1) refuse('门店休息中~')
  return order(user, shop)
})
answer(divideQuickWash, ({ user, fields: { orderId, type } }) => {
  // Searching only the member's own washes keeps one member from paying for the order of another.
  const wash = washesOf(user).find(w => w.orderWashId === orderId) ?? refuse('没有找到这个订单')
  return sell(user, {
    orders: [{ id: orderId, storeName: wash.storeName, amount: wash.payable }],
    orderType: 2,
    subject: `${wash.storeName} 快洗`,
    payType: type,
    // Changes the stored wash once the payment is through. `payType` becomes 2 for 微信 and 1 for
    // anything else, and no longer being 0 is what brings the wash to the desk.
    paid: () => Object.assign(wash, { paid: wash.payable, payType: type === '微信' ? 2 : 1 }),
  })
})
answer(userSelectQuickWash, ({ user, fields: { pageSize, orderId } }) => {
  const mine = washesOf(user)
  // With an orderId the reply is still a list, of one wash or none, and no page is cut.
  return orderId ? mine.filter(wash => wash.orderWashId === orderId) : pageOf(mine, pageSize)
})
// The request is the order's id itself. Payments are closed only after the order proved to be the
// member's own.
answer(deleteOrder, ({ user, fields: id }) => {
  const at = washes.findIndex(({ owner, wash }) => owner === user && wash.orderWashId === id)
  if (at < 0) refuse('没有找到这个订单')
  closePayments(id)
  washes.splice(at, 1)
  return null
})
describeUser(who => ({ quickWashSize: washesOf(who).length }))

// Lists washes that are paid and not finished. The step sets `leaveTime`, which takes the wash off
// this list and adds it to `washedAt`.
desk('快洗', () =>
  washes
    .filter(({ wash }) => wash.payType && !wash.leaveTime)
    .map(({ owner, wash }) => ({
      id: wash.orderWashId,
      text: `${owner.nickname}，${wash.storeName}`,
      steps: {
        洗车完成: () => {
          wash.leaveTime = moment()
          push(owner, 123, wash.storeName, '您的爱车已洗好')
        },
      },
    })),
)

/**
 * The first shop with quick washes is set aside and put last in the loop, so it gets the newest
 * order. At least one such shop has to exist.
 */
const [blue, ...others] = shops.filter(({ store }) => store.openQuickWash)
const day = 24 * 60
for (const [k, shop] of [...others.slice(0, 11), blue!].entries()) {
  // With eleven others, the ages fall in steps of five days, from 60 at k = 0 to 5 at k = 11.
  const age = (12 - k) * 5 * day
  // The fifth wash is left unpaid. The cost of 0 then also leaves its `payType` at 0 and skips the
  // payment record.
  const paid = k === 4 ? 0 : shop.store.quickWashCost
  // Done 15 minutes after arrival, except the unpaid wash and the one at k = 11, which is paid and
  // so waits on the desk.
  const leaveTime = paid && k < 11 ? moment(-age + 15) : null
  const wash = order(demo, shop, { enterTime: moment(-age), paid, payType: paid && 1, leaveTime })
  if (paid)
    paidBefore(demo, wash.enterTime, {
      orders: [{ id: wash.orderWashId, storeName: wash.storeName, amount: paid }],
      orderType: 2,
      subject: '快洗',
      payType: '支付宝',
    })
}
