import { getCurrentScope, onScopeDispose, ref, shallowRef } from 'vue'
import { shieldPage } from '@/phone/veil'
import { attempt, readSettled } from './loaded'

/** The rows of a page's answer, which may come without any, or with empty ones; undefined after a failure. */
export const rowsOf = <T>(found: { list: T[] | null } | null | undefined) =>
  found === undefined ? undefined : Array.isArray(found?.list) ? found.list.filter(row => !!row) : []

/** The rows that fit, looked for page by page until some come; undefined when nobody can tell. */
export async function findRows<T>(load: (page: number) => Promise<T[] | undefined>, fits: (row: T) => boolean) {
  for (let page = 1; page < 50; page++) {
    const rows = await load(page)
    const found = rows?.filter(fits)
    if (found?.length || !rows?.length) return found
  }
  return undefined
}

export type Footer = 'more' | 'loading' | 'noMore'

export interface ListRules<T> {
  /**
   * What a row is known by, mostly its record's id. A row that is there already isn't added again, and an entry that
   * has none (or throws, since its record is missing) is left out. Without this rule its whole text tells a row.
   */
  id?: (row: T) => unknown
  /** Tells that a page is the last one before an empty one does. */
  last?: (page: T[]) => boolean
  /** An empty page has come, and the list still waited for it. */
  onEnd?: (page: number) => unknown
}

/**
 * The rows of a list that arrives page by page. `load` answers undefined after a failure, and an empty page ends the
 * list. What it keeps beside the rows, a total for example, it only takes over while its answer is `awaited`: the user may
 * have chosen something else meanwhile.
 */
export function usePagedList<T>(
  load: (page: number, awaited: () => boolean) => Promise<T[] | null | undefined>,
  rules: ListRules<T> | ListRules<T>['last'] = {},
) {
  const {
    id = JSON.stringify,
    last = () => false,
    onEnd,
  }: ListRules<T> = typeof rules === 'function' ? { last: rules } : rules
  const rows = shallowRef<T[]>([])
  const footer = ref<Footer>('more')
  /** Nothing has arrived yet: placeholders show. */
  const fresh = ref(true)
  /** The first page failed to arrive. */
  const failed = ref(false)
  let next = 1
  /** The last page that has come; an empty one counts, but is asked for again. */
  let came = 1
  /** The last page that the latest request brings. */
  let asked = 1
  let latest = 0
  if (getCurrentScope()) onScopeDispose(() => latest++) // nobody waits any more

  /** What the rows are known by. */
  let known = new Set<unknown>()
  /** Taken out since the last request went: its answer may still hold them. */
  let gone: unknown[] = []
  /** Rows taken out. Those behind them have moved up by as many places, some of them into pages that have come. */
  let missing = 0
  let pageLength = 1

  /** Undefined for an entry without its record. */
  function nameOf(row: T) {
    try {
      return (row && id(row)) ?? undefined
    } catch {
      return undefined
    }
  }
  async function fetchPage(page: number, awaited: () => boolean) {
    const found = await attempt(() => load(page, awaited))
    return found === undefined || Array.isArray(found) ? found : []
  }

  /** Whoever waits for an answer that a later request has overtaken waits no more. */
  let letGo = () => {}
  async function fetchPages(first: number, until: number) {
    letGo()
    const mine = ++latest
    const moved = missing
    gone = []
    asked = until
    footer.value = 'loading'
    failed.value = false
    const overtaken = new Promise<void>(done => (letGo = done))
    const awaited = () => mine === latest
    async function read() {
      const found = await Promise.all(
        Array.from({ length: until - first + 1 }, (_, i) => fetchPage(first + i, awaited)),
      )
      return found.includes(undefined) ? undefined : (found as T[][])
    }
    const answers = first > 1 ? read() : readSettled(read, awaited, rows.value.length > 0)
    const pages = await Promise.race([answers, overtaken])
    if (!awaited()) return
    if (!pages) {
      footer.value = 'more' // a retry asks for the same page
      failed.value = !rows.value.length
      return
    }
    if (first === 1) known = new Set(gone)
    const arrived = pages.flat().filter(row => {
      const name = nameOf(row)
      return name !== undefined && !known.has(name) && known.add(name)
    })
    if (first === 1) rows.value = arrived
    else if (arrived.length) rows.value = [...rows.value, ...arrived]
    const end = pages.at(-1)!
    footer.value = !end.length || last(end) ? 'noMore' : 'more'
    fresh.value = false
    missing -= moved
    pageLength = Math.max(first === 1 ? 1 : pageLength, ...pages.map(page => page.length))
    came = until
    next = end.length ? until + 1 : until
    if (!end.length) onEnd?.(until)
  }
  const goOn = () => fetchPages(Math.max(1, next - Math.ceil(missing / pageLength)), next)
  const more = () => (footer.value === 'more' ? goOn() : Promise.resolve())
  /** As `more`, but also after the end: rows may have been added since. */
  const again = () => (footer.value === 'loading' ? Promise.resolve() : goOn())
  /** The first page anew; what shows stays until it has come. */
  const renew = () => fetchPages((next = came = 1), 1)
  /** From the first page: another tab, city or sort. */
  function restart() {
    rows.value = []
    fresh.value = true
    return renew()
  }
  /** All that is loaded or on its way once more, so that the reader keeps the place. */
  const refresh = () => fetchPages(1, footer.value === 'loading' ? asked : came)
  /** Takes out a row that was deleted at the back end. The next page then also brings what has moved up. */
  function remove(row: T) {
    const name = nameOf(row)
    const left = rows.value.filter(other => other !== row && nameOf(other) !== name)
    missing += rows.value.length - left.length
    gone.push(name)
    shieldPage() // the next row stands under the finger now
    rows.value = left
    return left.length || footer.value === 'noMore' ? Promise.resolve() : restart()
  }
  return { rows, footer, fresh, failed, more, again, renew, restart, refresh, remove }
}
export type PagedList<T> = ReturnType<typeof usePagedList<T>>
