import { ref, shallowRef } from 'vue'

/** The rows of a page's answer, which may come without any; undefined after a failure. */
export const rowsOf = <T>(found: { list: T[] | null } | null | undefined) =>
  found === undefined ? undefined : (found?.list ?? [])

export type Footer = 'more' | 'loading' | 'noMore'

/**
 * The rows of a list that arrives page by page. `load` answers undefined after a failure, and an empty page ends the
 * list; `last` may tell earlier that a page is the last one.
 */
export function usePagedList<T>(load: (page: number) => Promise<T[] | undefined>, last = (page: T[]) => !page.length) {
  const rows = shallowRef<T[]>([])
  const footer = ref<Footer>('more')
  /** Nothing has arrived yet: placeholders show. */
  const fresh = ref(true)
  /** The first page failed to arrive. */
  const failed = ref(false)
  let next = 1
  /** The last page that has come; an empty one counts, but is asked for again. */
  let came = 1
  let latest = 0

  async function fetchPages(first: number, until: number) {
    const mine = ++latest
    footer.value = 'loading'
    failed.value = false
    const found = await Promise.all(Array.from({ length: until - first + 1 }, (_, i) => load(first + i)))
    if (mine !== latest) return // another tab or a refresh has overtaken this answer
    if (found.includes(undefined)) {
      footer.value = 'more' // a retry asks for the same page
      failed.value = !rows.value.length
      return
    }
    const pages = found.map(page => page ?? [])
    rows.value = first === 1 ? pages.flat() : [...rows.value, ...pages.flat()]
    footer.value = last(pages.at(-1)!) ? 'noMore' : 'more'
    fresh.value = false
    came = until
    next = pages.at(-1)!.length ? until + 1 : until
  }
  const more = () => (footer.value === 'more' ? fetchPages(next, next) : Promise.resolve())
  /** As `more`, but also after the end: rows may have been added since. */
  const again = () => (footer.value === 'loading' ? Promise.resolve() : fetchPages(next, next))
  /** The first page anew; what shows stays until it has come. */
  const renew = () => fetchPages((next = came = 1), 1)
  /** From the first page: another tab, city or sort. */
  function restart() {
    rows.value = []
    fresh.value = true
    return renew()
  }
  /** All that is loaded once more, so that the reader keeps the place. */
  const refresh = () => fetchPages(1, came)
  return { rows, footer, fresh, failed, more, again, renew, restart, refresh }
}
export type PagedList<T> = ReturnType<typeof usePagedList<T>>
