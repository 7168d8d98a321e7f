import { computed, ref, type Ref } from 'vue'
import { keepCounts } from '@/subjects/posts/counts'
import { usePagedList, type ListRules } from '@/kit/paged-list'
import { confirm } from '@/phone/feedback'
import type { FeedAds } from './useFeedAds'

/** The square shows no more posts than that; all of them lie on a page of their own. */
const most = 30

/** Posts under a filter. `load` gets its place in the strip, its name, and the page's number. */
export function usePostFeed<T>(
  filters: Ref<string[]>,
  load: (filter: number, name: string, page: number) => Promise<T[] | undefined>,
  rules: ListRules<T> & { id: (post: T) => string; ads: FeedAds; question: string; seeAll: () => unknown },
) {
  const filter = ref(0)
  const list = usePagedList<T>(page => load(filter.value, filters.value[filter.value] ?? '', page), rules)
  keepCounts(list)
  const full = computed(() => list.rows.value.length >= most)
  let told = false

  function choose(to: number) {
    filter.value = to
    told = false
    return list.restart()
  }
  /** The first page anew, under another filter or the same. */
  const refresh = (to = filter.value) => {
    if (to !== filter.value || list.fresh.value) return choose(to)
    told = false
    return list.renew()
  }
  async function more() {
    if (list.footer.value !== 'more' || (full.value && told)) return
    void rules.ads.fetch()
    if (!full.value) return list.more()
    told = true
    if (await confirm({ text: rules.question, yes: '去查看' })) await rules.seeAll()
  }
  /** Takes a post out of sight that its reader doesn't want. */
  function hide(id: string) {
    const post = list.rows.value.find(one => String(rules.id(one)) === id)
    if (post) void list.remove(post)
  }
  return { filter, list, full, choose, refresh, more, hide }
}
