/** What is done while nothing moves, so that scrolling stays smooth later. Nobody waits for it. */
import { onMounted, onScopeDispose, shallowRef, watch, type Ref } from 'vue'
import { isOnline } from '@/phone/network'
import { onPageScroll, onReachBottom, onShow, usePage } from '@/phone/pages'
import type { PagedList } from './paged-list'

/** When it may go on. The start has enough to do. */
let calm = 3000
const stir = (wait: number) => () => (calm = performance.now() + wait)
const passive = { capture: true, passive: true }
addEventListener('touchstart', stir(1000), passive)
addEventListener('touchend', stir(0), passive)
addEventListener('scroll', stir(150), passive)

const jobs = new Set<() => unknown>()
let working = false
/** Two jobs a frame: one alone would spend as much on the frame as on itself. */
function work() {
  const wait = calm - performance.now()
  if (wait > 0) return void setTimeout(work, Math.min(wait, 150))
  working = jobs.size > 0
  if (!working) return
  for (const job of [...jobs].slice(0, 2)) {
    jobs.delete(job)
    job()
  }
  requestAnimationFrame(() => setTimeout(work))
}
/** A tap shows what it has chosen before the work for it begins. */
export const painted = () => new Promise<void>(done => requestAnimationFrame(() => setTimeout(done)))

/** A page's job for a calm moment; asked for again while it waits, it is done once. */
function useRest(job: () => unknown) {
  const page = usePage()
  const mine = () => page.isOnTop() && job()
  onScopeDispose(() => jobs.delete(mine))
  return () => {
    jobs.add(mine)
    if (!working) setTimeout(work)
    working = true
  }
}

/** For a row that costs nothing until it comes near: it is drawn before, with its pictures. */
export function drawnAtRest(row: Readonly<Ref<HTMLElement | null>>) {
  let drawn = false
  const draw = useRest(() => {
    drawn = true
    row.value?.style.setProperty('content-visibility', 'visible')
    row.value?.style.setProperty('contain', 'layout paint')
    row.value?.querySelectorAll('img').forEach(picture => (picture.loading = 'eager'))
  })
  onMounted(draw)
  onShow(() => drawn || draw())
}

/**
 * The rows of a list, of which later ones join one by one while nothing moves. Unless the page asks for them itself, the
 * next ones come while the last are still being read, and join all at once when the reader gets there first.
 */
export function rowsAhead<T>(list: Pick<PagedList<T>, 'rows' | 'more'>, asks = true) {
  const page = usePage()
  const rows = shallowRef(list.rows.value)
  let asked = 0 // for how many rows the next ones were asked: after a failure that is up to the reader
  const goOn = useRest(() => {
    const all = list.rows.value
    const { length } = rows.value
    if (length < all.length) rows.value = all.slice(0, length + 1)
    else if (!asks || length === asked || !isOnline() || page.screensLeft() > 3) return
    else {
      asked = length
      void list.more()
    }
    goOn()
  })
  watch(
    list.rows,
    (all, before) => {
      const follow = before.length && before.every((row, at) => row === all[at])
      if (!follow) rows.value = all
      asked = 0
      goOn()
    },
    { flush: 'sync' },
  )
  onShow(goOn)
  onPageScroll(goOn)
  if (asks) onReachBottom(() => (rows.value = list.rows.value))
  return rows
}
