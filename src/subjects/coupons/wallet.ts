/** A wallet: coupons that are usable, used and expired, each with a tab of its own. */
import { ref } from 'vue'
import type { unusedList } from './api'
import { usePagedList } from '@/kit/paged-list'
import { onShow } from '@/phone/pages'
import { ask } from '@/wire/ask'

export const couponStates = ['可使用', '已使用', '已过期']

export function useWallet(...endpoints: (typeof unusedList)[]) {
  const lists = endpoints.map(list => usePagedList(pageSize => ask(list, { pageSize }), { id: ({ id }) => id }))
  const tab = ref(0)
  // One may have been used on the way, or given away in a chat.
  onShow(() => {
    const list = lists[tab.value]!
    if (!list.fresh.value) void list.refresh()
  })
  return { lists, tab }
}
