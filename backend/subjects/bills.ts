/** Bills: every payment that a member has made, with what was given back of it. */
import {
  equityInfo,
  marketExchangeInfo,
  productExchangeInfo,
  purchaseInfo,
  userDateList,
  vipCardInfo,
  type Bill,
  type BillOrderType,
  type PaidRecord,
} from '@/subjects/bills/api'
import { add } from '@/kit/amounts'
import { demo, newId, type Member } from '../members'
import { paidBefore, payments, refundsOf } from '../payments'
import { answer, pageOf, refuse, seed } from '../wire'
import { shops } from '../world/shops'
import { moment } from '../world/times'

const paidBy = (who: Member) => payments.filter(p => p.owner === who && p.state === 'confirmed' && p.amount > 0)

interface Row {
  bill: Bill
  /** What was spent in the end. */
  spent: number
}
/** The latest first. An order given back in full is one refunded bill; a part given back has a bill of its own. */
const billsOf = (who: Member): Row[] =>
  paidBy(who)
    .flatMap(payment =>
      payment.orders.flatMap(({ id: orderId, storeName, amount }) => {
        const time = payment.time!
        const bill: Bill = {
          orderId,
          orderType: payment.orderType as BillOrderType,
          paid: amount,
          payType: payment.payType === '微信' ? 2 : 1,
          state: 1,
          leaveTime: time,
          paymentTime: time,
          storeName,
        }
        const refunds = refundsOf(payment, orderId)
        const spent = refunds.reduce((left, { amount }) => add(left, -amount), amount)
        if (!spent) return { bill: { ...bill, state: -2 }, spent }
        const parts = refunds.map(({ amount, time }) => ({ ...bill, state: -2, paid: amount, leaveTime: time }))
        return [{ bill, spent }, ...parts.map(bill => ({ bill, spent: 0 }))]
      }),
    )
    .toSorted((a, b) => (a.bill.leaveTime < b.bill.leaveTime ? 1 : -1))

answer(userDateList, ({ user, fields: { year, month, pageSize } }) => {
  const name = `${year}-${month.padStart(2, '0')}`
  const rows = billsOf(user).filter(({ bill }) => bill.leaveTime.startsWith(name))
  return {
    list: pageOf(rows, pageSize).map(({ bill }) => bill),
    sum: rows.reduce((sum, { spent }) => add(sum, spent), 0),
  }
})

/** What a bill tells of its order, where no other page asks for that. */
function recordOf(who: Member, orderType: BillOrderType, id: string): PaidRecord {
  const payment = paidBy(who).find(p => p.orderType === orderType && p.orders.some(order => order.id === id))
  if (!payment) refuse('没有找到这笔账单')
  const { storeName } = payment.orders.find(order => order.id === id)!
  const { time } = payment
  const numbers = { billNo: payment.id, payId: payment.payType === '微信' ? 'W' : 'A', tradeNo: id }
  const storeId = shops.find(({ store }) => store.name === storeName)?.store.id
  return { storeName, storeId, buyId: id, time, buyTime: time, ...numbers }
}
const one = (who: Member, type: BillOrderType, id: string) => ({ list: [recordOf(who, type, id)] })
answer(purchaseInfo, ({ user, fields: { buyId } }) => recordOf(user, 3, buyId))
answer(vipCardInfo, ({ user, body }) => one(user, 4, body))
answer(marketExchangeInfo, ({ user, fields: { id } }) => one(user, 6, id))
answer(productExchangeInfo, ({ user, fields: id }) => one(user, 8, id))
answer(equityInfo, ({ user, fields: { id } }) => recordOf(user, 9, id))

/** Taken for points and a little money while the market for points was tried out. */
seed(() =>
  paidBefore(demo, moment(-75 * 1440), {
    orders: [{ id: newId(), storeName: shops[0]!.store.name, amount: 9.9 }],
    orderType: 6,
    subject: '积分换购 车载香薰',
    payType: '微信',
  }),
)
