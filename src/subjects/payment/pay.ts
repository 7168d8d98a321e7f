/**
 * The one way in which everything is paid: create, hand over, look on return, reward. Pages take a view that is built
 * on it: CheckOut.vue is a pay page, PayPopUp.vue asks for the payment app over a page of another kind.
 */
import { onScopeDispose, ref, watch } from 'vue'
import { freePayment, pointsFor, readTicket, userPayState, type PayTicket, type PayType } from './api'
import {
  covers,
  dropTicket,
  dropTickets,
  isOf,
  isSame,
  keepTicket,
  openTickets,
  type Bought,
  type OpenTicket,
} from './tickets'
import { on } from '@/phone/events'
import { confirm, during, loading, pause, toast } from '@/phone/feedback'
import { addressOf, onBackPress, onHide, onShow, push, usePage, type Query } from '@/phone/pages'
import { isInstalled, leavePayApp, payVisit, requestPayment, visitPayApp } from '@/phone/payapps'
import { stored } from '@/phone/storage'
import { shieldPage } from '@/phone/veil'
import type { Route } from '@/routes'
import { call, type Reply } from '@/wire/ask'

/** What a page says of its sale. */
export interface Sale {
  /**
   * Names what is bought, by its ids ("service 0 1880…"). While a payment for it is open, on whatever page it was begun,
   * no other order is made.
   */
  purchase: string
  /**
   * Where the same can be bought again: the order that the page pays for, '' before there is one. Money for another one
   * belongs to an earlier purchase.
   */
  order?: string
  /** What was chosen for it: its coupons, or its term. */
  terms?: string
  /** To be paid. Nothing can be paid for before it is there. */
  amount: number | undefined
  /**
   * Creates the order or its payment; the data is the pay ticket, or "0元支付". The page may show another choice by then:
   * what is bought is what stood there at the tap.
   */
  create: (payType: PayType, bought: Bought) => Promise<Reply<string>>
  /** The list where the purchase then stands; it takes this page's place. */
  purchases?: Route
  purchasesQuery?: Query
  /** Pages to go back when the reward is closed: 2 with the reward itself. */
  delta?: number
  /** The create call answers an order for the phone's own payment call, whose result decides. */
  native?: boolean
}

/** The reward that the app itself has opened, and the list where the purchase then stands. */
export const reward = stored('reward', { address: '', purchases: '' })
/** Opens the points reward over the page: a kind, its points, and how many pages a close goes back. */
export function $getIntegralPop(state: number, num: number | '', delta = 1, price = 0, purchases = '') {
  const query = { state, data: JSON.stringify({ delta, num, price }) }
  reward.set({ address: addressOf('/pages/invite/invite', query), purchases })
  return push('/pages/invite/invite', query)
}

/** Whether an order is paid; undefined when nobody can tell in time. */
export async function $getOrderBuyState(orderId: string, orderType: number | string) {
  let late: ReturnType<typeof setTimeout> | undefined
  const silence = new Promise<undefined>(done => (late = setTimeout(() => done(undefined), 7500)))
  const reply = await Promise.race([call(userPayState, { orderId, orderType }), silence])
  clearTimeout(late)
  return reply?.ok ? reply.data > 0 : undefined
}

/** Opens WeChat's payment mini-program. */
export function $goAlipay({ path = '', pre_order_id = '' }: PayTicket['payment']) {
  if (isInstalled('微信'))
    return visitPayApp({ app: '微信', address: `${path}?p=${encodeURIComponent(pre_order_id)}&s=app` })
  toast('未安装微信逻辑')
  return undefined
}

/** Who buys the same again hears that the money for the earlier purchase has come; true: that one is to be seen. */
export const seesEarlier = (price: number) =>
  confirm({
    text: `您之前的一笔付款￥${price}已到账，购买成功。如需再次购买，请重新支付。`,
    yes: '查看购买',
    no: '继续购买',
  })

const unknownState = '暂时查不到付款结果，请稍后再试'

interface Steps {
  /** The payment is known: the page reads its order anew. */
  known?: () => unknown
  /** The page's own success notice: a payment below ten yuan earns no points. */
  notice: () => unknown
  /**
   * Tells one wish to pay from the next; none when the user has turned away. Who has another one by the time the order
   * is made isn't sent to the payment app.
   */
  wants?: () => unknown
  /** False: the user isn't told how a payment went that was begun here. */
  watches?: () => boolean
}

/** To be called in the set-up of a page. The sale may change until it is paid for. */
export function usePayment(sale: Readonly<Sale>, { known, notice, wants = () => true, watches = () => true }: Steps) {
  const page = usePage()
  /** "跳转支付宝中...": the hand-over is under way. */
  const payView = ref(false)
  /** Going back is refused meanwhile. */
  const payLoading = ref(false)
  const creating = ref(false)
  /** Paid: no further order until the page has read its own anew. */
  const done = ref(false)
  let shown = false
  /** The user has been sent to a payment app, and wants to hear what came of it. */
  let sent = false
  let rewarded = false
  let payTimer: ReturnType<typeof setTimeout> | undefined
  let waiting = () => {}

  /** The ticket that was paid, the latest of an order that had several; false when none was, undefined when nobody can tell. */
  async function findPaid() {
    const tickets = openTickets(sale.purchase)
    const states = await Promise.all(tickets.map(t => $getOrderBuyState(t.sequence, t.orderType)))
    return tickets[states.lastIndexOf(true)] ?? (states.includes(undefined) ? undefined : false)
  }
  const seePurchases = () => sale.purchases && page.replace(sale.purchases, sale.purchasesQuery)
  async function succeed(price: number) {
    if (done.value || !shown) return // on the page's return its ticket is looked up again
    const { purchase, purchases, purchasesQuery, delta = 2 } = sale
    done.value = true
    known?.()
    if (price < 10) {
      await notice()
      await pause(1000)
    } else {
      rewarded = true
      await $getIntegralPop(1, pointsFor(price), delta, price, purchases && addressOf(purchases, purchasesQuery))
    }
    dropTickets(isOf(purchase)) // who reloads before one could read of it is told again
  }
  /** Whether the money was for what the page sells now, also after a reload. */
  function isForThis(ticket: OpenTicket) {
    const { order, terms, given } = ticket
    if (sale.order === undefined) return covers(ticket, sale.purchase)
    return (sale.order && order === sale.order) || (given === page.key && (!sale.terms || terms === sale.terms))
  }
  async function tell(paid: OpenTicket) {
    if (isForThis(paid)) return succeed(paid.price)
    if (!shown) return
    known?.()
    const sees = await seesEarlier(paid.price)
    dropTickets(({ sequence }) => sequence === paid.sequence)
    if (sees) await seePurchases()
  }

  async function handOver(ticket: OpenTicket) {
    let visit
    if (ticket.app === '微信') visit = $goAlipay(ticket.payment)
    else if (isInstalled('支付宝')) {
      payView.value = true
      payLoading.value = true
      visit = visitPayApp({ app: '支付宝', address: ticket.payment.payurl ?? '' })
    } else toast('您还未安装支付宝！')
    if (!visit) return
    sent = true
    keepTicket({ ...ticket, given: page.key }, ticket.time)
    if ((await visit) === 'unknown') dropTicket(ticket)
  }

  /** The wish that is being seen to; the next one waits for its turn. */
  let wish: unknown
  let turn: Promise<unknown> = Promise.resolve()
  async function pay(app: PayType) {
    const { purchase, order, terms, amount: price } = sale
    const mine = wants()
    if (price === undefined || !mine || mine === wish || payLoading.value || done.value) return
    wish = mine
    creating.value = true
    const isWanted = () => shown && wants() === mine
    const run = () => isWanted() && begin({ purchase, order, terms, app, price }, isWanted)
    const end = (turn = turn.then(run, run))
    try {
      await end
    } finally {
      if (end === turn) {
        wish = undefined
        creating.value = false
      }
    }
  }
  async function begin(bought: Bought, isWanted: () => boolean) {
    const { purchase, app, price } = bought
    /** Who has gone on meanwhile isn't disturbed. */
    const say = (text: string) => void (isWanted() && toast(text))
    const open = openTickets(purchase)
    if (open.length) {
      // The payment may have arrived after the last look, or still be on its way.
      const paid = await during('获取购买信息中', findPaid())
      if (!isWanted() || done.value) return
      if (paid) return tell(paid)
      if (paid === undefined) return toast(unknownState)
    }
    // The same ticket can't be paid twice. Another choice since has made it a wrong one.
    const same = open.find(ticket => isSame(ticket, bought))
    const other = open.findLast(ticket => ticket.given)
    if (other && other !== same) {
      const change = other.app === app ? `按￥${price}重新支付` : `改用${app}`
      const text = `如果${other.app}已经付款，到账可能稍有延迟，请勿重复付款。确定${change}吗？`
      if (!(await confirm({ text }))) return
    }
    if (same) return void (isWanted() && handOver(same))
    const reply = await during('支付跳转中', sale.create(app, bought))
    if (!reply.ok) {
      if (isWanted()) shieldPage() // the second of two quick taps would pay a new price unread
      return say(reply.message)
    }
    if (reply.data === freePayment) return takeFree()
    if (sale.native) return isWanted() && payNatively(app, price, reply.data)
    const ticket = readTicket(reply.data)
    if (!ticket) return say('暂时无法支付，请稍后再试')
    const held = keepTicket({ ...ticket, ...bought })
    if (isWanted()) void handOver(held)
  }
  async function takeFree() {
    done.value = true
    dropTickets(isOf(sale.purchase))
    known?.()
    if (!sale.purchases) return shown && notice()
    if (shown) toast('支付成功')
    await pause(1000)
    return seePurchases()
  }
  async function payNatively(app: PayType, price: number, order: string) {
    const paid = await requestPayment(app, order)
    if (!paid) return toast(paid === undefined ? '暂时无法支付，请稍后再试' : '取消支付，过期订单自动取消')
    toast('支付成功')
    await pause(200)
    await succeed(price)
  }

  async function check() {
    const mine = payTimer
    const paid = await findPaid()
    if (mine !== payTimer) return // the page has been away since; its return looks again
    waiting()
    payLoading.value = false
    if (paid) void tell(paid)
    else if (!done.value) toast(paid === false ? '订单未支付' : unknownState)
  }
  const stop = () => {
    clearTimeout(payTimer)
    payTimer = undefined
    waiting()
    payLoading.value = false
    payView.value = false
  }
  /** A way out when the payment app doesn't come up. */
  function cancel() {
    stop()
    leavePayApp()
  }
  function look() {
    if (shown) return
    shown = true
    rewarded = false
    if (done.value || payTimer || payLoading.value || !openTickets(sale.purchase).length) return
    // Begun on an earlier page, or before a reload: there is only something to say if it was paid
    if (!sent) return void findPaid().then(paid => void (paid && tell(paid)))
    if (!watches()) return
    payLoading.value = true
    waiting = loading('获取购买信息中')
    payTimer = setTimeout(check, 2000)
  }
  onShow(look)
  if (page.isOnTop()) look() // a part of a page may be built long after the page was shown, or just before
  const leave = () => {
    shown = false
    stop()
  }
  onHide(leave)
  onScopeDispose(() => {
    leave()
    if (done.value) dropTickets(isOf(sale.purchase))
  })
  watch(payVisit, visit => !visit && payView.value && stop()) // it didn't come up
  onBackPress(() => payLoading.value)
  on('viewpay', ({ state }) => {
    if (state === 1 && rewarded) void seePurchases()
  })

  return { payView, payLoading, creating, done, pay, cancel, seePurchases }
}
