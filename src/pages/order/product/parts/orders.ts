/** A list of the user's product orders, and what they do with them. */
import { reactive, ref } from 'vue'
import { latitude, longitude } from '@/subjects/places/city'
import {
  cancelPicking,
  generateCode,
  type ProductOrder,
  type ProductOrderQuery,
  type ProductOrderRow,
} from '@/subjects/product-orders/api'
import { onOrdersChanged, ordersChanged } from '@/subjects/product-orders/changed'
import { useBusy } from '@/kit/busy'
import { usePagedList } from '@/kit/paged-list'
import { confirm, during } from '@/phone/feedback'
import { onPullDown, onReachBottom, onShow, usePage } from '@/phone/pages'
import { ask } from '@/wire/ask'
import type { Endpoint } from '@/wire/endpoint'

type Rows = { total: number; list: ProductOrderRow[] | null }
export function useOrders(from: Endpoint<ProductOrderQuery, Rows>, state: number) {
  const { say } = usePage()
  // Read once at setup, so all pages of one list are measured from the same point even if the
  // stored position changes meanwhile.
  const place = { lat1: latitude.get(), lon1: longitude.get() }
  const allTotal = ref<number>()
  const list = usePagedList<ProductOrderRow>(
    async pageSize => {
      const found = await ask(from, { pageSize, state, ...place })
      // Without an answer the last total stays.
      if (found) allTotal.value = found.total ?? 0
      // A failure goes on as undefined, while a null list counts as an empty page. Rows are made
      // reactive one by one, so a change to a field of an order shows without loading the list
      // again.
      return found && (found.list ?? []).map(row => reactive(row))
    },
    { id: ({ buy }) => buy.id },
  )
  onShow(list.refresh)
  onOrdersChanged(list.refresh)
  onReachBottom(list.more)
  onPullDown(async () => {
    await list.renew()
    // `failed` has its meaning for this pull once `renew` has ended, hence the await before it.
    if (!list.failed.value) say('刷新成功')
  })
  return { allTotal, list }
}
export type Orders = ReturnType<typeof useOrders>

/** Asks for a pickup code, or gives it up, after a question; `changed` hears of the order's new code. */
export function usePickup(changed: (order: ProductOrder, code: string) => unknown, title = '提示') {
  const page = usePage()
  const { run: createtakenum } = useBusy(async (order: ProductOrder) => {
    if (!(await confirm({ title, text: '确认生成订单取货码进行取货' }))) return
    // Both a failed request and an empty code end here, before anyone is told of a change.
    const code = await during('生成中', ask(generateCode, order.buy.id), true)
    if (!code) return
    page.say('生成成功')
    // Announced first, then the caller's own `changed` is awaited, so the run lasts until that has
    // finished.
    ordersChanged(page)
    await changed(order, code)
  })
  const { run: deletetakenum } = useBusy(async (order: ProductOrder) => {
    if (!(await confirm({ text: '确认取消取货' }))) return
    // Compared with undefined, unlike the code above: an empty or null answer still means that the
    // pickup was cancelled.
    if ((await during('请稍后', ask(cancelPicking, order.buy.id), true)) === undefined) return
    page.say('取消成功')
    ordersChanged(page)
    // '0' stands for no code. As a string it is truthy, so `changed` must compare it and not just
    // test it.
    await changed(order, '0')
  })
  return { createtakenum, deletetakenum }
}
