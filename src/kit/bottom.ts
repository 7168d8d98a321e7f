import { toValue, type MaybeRefOrGetter } from 'vue'
import { onReachBottom, usePage } from '@/phone/pages'
import type { PagedList } from './paged-list'

/** Asks for more rows at the page's end. Where there are none, it says so at each try. */
export function moreAtBottom<T>(shown: MaybeRefOrGetter<PagedList<T>>, end: MaybeRefOrGetter<string>) {
  const { say } = usePage()
  onReachBottom(async () => {
    const list = toValue(shown)
    const before = list.rows.value.length
    if (!before) return
    await list.again()
    if (list.footer.value === 'noMore' && list.rows.value.length === before && list === toValue(shown))
      say(toValue(end))
  })
}
