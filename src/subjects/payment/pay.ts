/** The one way in which everything is paid: create, hand over, look on return, reward. */
import { onScopeDispose, ref, watch } from 'vue'
import { pointsFor, readTicket, userPayState, type PayTicket, type PayType } from './api'
import { on } from '@/phone/events'
import { confirm, during, loading, toast } from '@/phone/feedback'
import { onBackPress, onHide, onShow, push, usePage } from '@/phone/pages'
import { isInstalled, leavePayApp, payVisit, visitPayApp } from '@/phone/payapps'
import { call, type Reply } from '@/wire/ask'

/** Opens the points reward over the page: a kind, its points, and how many pages a close goes back. */
export const $getIntegralPop = (state: number, num: number | '', delta = 1, price = 0) =>
  push('/pages/invite/invite', { state, data: JSON.stringify({ delta, num, price }) })

/** Whether an order is paid; undefined when nobody can tell. */
export async function $getOrderBuyState(orderId: string, orderType: number | string) {
  const reply = await call(userPayState, { orderId, orderType })
  return reply.ok ? reply.data > 0 : undefined
}

/** Opens WeChat's payment mini-program. */
export function $goAlipay({ path = '', pre_order_id = '' }: PayTicket['payment']) {
  if (!isInstalled('微信')) return toast('未安装微信逻辑')
  visitPayApp({ app: '微信', address: `${path}?p=${encodeURIComponent(pre_order_id)}&s=app` })
}

const unknownState = '暂时查不到付款结果，请稍后再试'

interface Purchase {
  /** Creates the order; its data is the pay ticket. */
  create: (payType: PayType) => Promise<Reply<string>>
  amount: () => number
  /** The page's own success notice: a payment below ten yuan earns no points. */
  paid: () => void
  /** "查看订单详情": the page's list of purchases. */
  seePurchases: () => void
  /** Pages to go back when the reward is closed. */
  delta?: number
}

/** To be called in the set-up of a pay page. */
export function usePayment({ create, amount, paid, seePurchases, delta = 2 }: Purchase) {
  const page = usePage()
  const payType = ref<PayType>('支付宝')
  /** "跳转支付宝中...": the hand-over is under way. */
  const payView = ref(false)
  /** Going back is refused meanwhile. */
  const payLoading = ref(false)
  const creating = ref(false)
  /** Paid: no further order until the page has read its own anew. */
  const done = ref(false)
  /** At most one ticket for each payment app, with its amount, held until one of them is known to be paid. */
  const urls = new Map<PayType, PayTicket & { price: number }>()
  let payTimer: ReturnType<typeof setTimeout> | undefined
  let waiting = () => {}

  async function isPaid() {
    const states = await Promise.all(
      [...urls.values()].map(({ sequence, orderType }) => $getOrderBuyState(sequence, orderType)),
    )
    return states.includes(true) || (states.includes(undefined) ? undefined : false)
  }
  function succeed() {
    urls.clear()
    done.value = true
    if (amount() >= 10) void $getIntegralPop(1, pointsFor(amount()), delta, amount())
    else paid()
  }
  function handOver({ payment }: PayTicket) {
    if (!page.isOnTop()) return // the user has gone on meanwhile
    if (payType.value === '微信') return $goAlipay(payment)
    if (!isInstalled('支付宝')) return toast('您还未安装支付宝！')
    payView.value = true
    payLoading.value = true
    visitPayApp({ app: '支付宝', address: payment.payurl ?? '' })
  }

  async function pay() {
    if (creating.value || payLoading.value || done.value) return
    creating.value = true
    try {
      if (urls.size) {
        // The payment may have arrived after the last look, or still be on its way.
        const state = await during('获取购买信息中', isPaid())
        if (state) return succeed()
        if (state === undefined) return toast(unknownState)
      }
      // The same ticket can't be paid twice. A coupon taken since has made it a wrong one.
      const price = amount()
      const held = urls.get(payType.value)
      if (held?.price === price) return handOver(held)
      const other = [...urls.keys()].find(app => app !== payType.value)
      const question = `如果${other}已经付款，到账可能稍有延迟，请勿重复付款。确定改用${payType.value}吗？`
      if (other && !(await confirm({ text: question }))) return
      const reply = await during('支付跳转中', create(payType.value))
      if (!reply.ok) return toast(reply.message)
      const ticket = readTicket(reply.data)
      if (!ticket) return toast('暂时无法支付，请稍后再试')
      urls.set(payType.value, { ...ticket, price })
      handOver(ticket)
    } finally {
      creating.value = false
    }
  }

  async function check() {
    const mine = payTimer
    const state = await isPaid()
    if (mine !== payTimer) return // the page has been away since; its return looks again
    waiting()
    payLoading.value = false
    if (state) succeed()
    else toast(state === false ? '订单未支付' : unknownState)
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
  onShow(() => {
    if (!urls.size || payTimer || payLoading.value) return
    payLoading.value = true
    waiting = loading('获取购买信息中')
    payTimer = setTimeout(check, 2000)
  })
  onHide(stop)
  onScopeDispose(stop)
  watch(payVisit, visit => !visit && payView.value && stop()) // it didn't come up
  onBackPress(() => payLoading.value)
  on('viewpay', ({ state }) => state === 1 && done.value && seePurchases())

  return { payType, payView, payLoading, creating, done, pay, cancel }
}
