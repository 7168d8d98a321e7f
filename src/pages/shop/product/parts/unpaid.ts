/** The orders that a pay page pays. */
import { computed, ref, shallowRef } from 'vue'
import { amountDue, type ProductOrder } from '@/subjects/product-orders/api'
import { add } from '@/kit/amounts'
import { usePage } from '@/phone/pages'
import type { Reply } from '@/wire/ask'

export function useUnpaid(read: () => Promise<Reply<ProductOrder[]>>) {
  const page = usePage()
  const orders = shallowRef<ProductOrder[]>()
  const failure = ref('')
  async function load() {
    failure.value = ''
    const reply = await read()
    const found = reply.ok && Array.isArray(reply.data) ? reply.data.filter(order => order?.buy) : []
    if (!found.length) return void (failure.value = (!reply.ok && reply.message) || '加载失败')
    // Paid before a reload, or one by one from their list
    const unpaid = found.filter(({ buy }) => !buy.buyTime)
    if (!unpaid.length) return page.replace('/pages/order/product/takepro')
    orders.value = unpaid
  }
  void load()
  const amount = computed(() => orders.value?.reduce((sum, { buy }) => add(sum, amountDue(buy)), 0))
  return { orders, amount, failure, load }
}
