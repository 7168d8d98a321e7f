/** The orders that a pay page pays. */
import { computed, ref, shallowRef } from 'vue'
import { amountDue, type ProductOrder } from '@/subjects/product-orders/api'
import { add } from '@/kit/amounts'
import { onShow, usePage } from '@/phone/pages'
import type { Reply } from '@/wire/ask'

export function useUnpaid(read: () => Promise<Reply<ProductOrder[]>>) {
  const page = usePage()
  const orders = shallowRef<ProductOrder[]>()
  const failure = ref('')
  const isOpen = ({ buy }: ProductOrder) => !buy.buyTime
  async function find() {
    const reply = await read()
    const found = reply.ok && Array.isArray(reply.data) ? reply.data.filter(order => order?.buy) : []
    return { found, reply }
  }
  async function load() {
    failure.value = ''
    const { found, reply } = await find()
    if (!found.length && !reply.code && orders.value) return // no answer: what shows stays
    if (!found.length) return void (failure.value = (!reply.ok && reply.message) || '加载失败')
    // Paid before a reload, or one by one from their list
    if (!found.some(isOpen)) return page.replace('/pages/order/product/takepro')
    orders.value = found.filter(isOpen)
  }
  void load()
  /** Leaves out what was paid for alone. When all is paid the payment itself leads on. */
  async function known() {
    const { found } = await find()
    if (found.some(isOpen)) orders.value = found.filter(isOpen)
  }
  onShow(() => orders.value && known())
  /** Hands on what the call for the payment answers. */
  async function pay(call: Promise<Reply<string>>) {
    const reply = await call
    if (!reply.ok && reply.code) void load() // paid for alone, or on another phone
    return reply
  }
  const amount = computed(() => orders.value?.reduce((sum, { buy }) => add(sum, amountDue(buy)), 0))
  return { orders, amount, failure, load, known, pay }
}
