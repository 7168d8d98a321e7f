/** The user's cart: its lines by shop, those ticked to be bought, and those ticked to be removed. */
import { computed, reactive, ref } from 'vue'
import { hitchOf, listCart, listCartOf, sumOf, type CartLine, type CartStoreGroup } from '@/subjects/cart/api'
import { useCounts } from '@/subjects/cart/counts'
import { prolist } from '@/subjects/cart/prolist'
import { busyRows, comesSoon, useBusy } from '@/kit/busy'
import { usePagedList, type Footer } from '@/kit/paged-list'
import { on } from '@/phone/events'
import { during, toast } from '@/phone/feedback'
import { onHide, onReachBottom, onShow, usePage } from '@/phone/pages'
import { shieldPage } from '@/phone/veil'
import { ask, seek } from '@/wire/ask'

export interface CartGroup extends CartStoreGroup {
  pageStatus: Footer
  /** The next page of its lines; the first one comes with the shop. */
  listPage: number
}
const nothing = '暂无更多数据'

/**
 * Lines live in the groups, while ticks are kept apart as ids and looked up again in the present
 * lines. A reload may therefore replace every line without losing the ticks, and a tick whose line
 * is gone simply counts for nothing.
 */
export function useCart() {
  const page = usePage()
  const { save, deleteLines, settle, read } = useCounts(0, reply => {
    if (reply.ok) return
    page.say(reply.message)
    if (reply.code) void groups.refresh() // sold meanwhile
  })

  // ---- The lines

  const linesOf = async (storeId: string, pageSize: number) => {
    const found = await seek(listCartOf, { storeId, pageSize })
    // Undefined (no answer) stays distinct from an empty list (no more lines); getMoreData relies
    // on that.
    return found && (found[0]?.list ?? [])
  }
  async function prepare(group: CartStoreGroup): Promise<CartGroup> {
    // listPage names the page still to come: at 4, pages 2 and 3 are fetched again, at 2 or for a
    // new shop none. A page that fails here adds no lines.
    const before = groups.rows.value.find(({ store }) => store.id === group.store.id)
    // What was unfolded stays so
    const pages = Array.from({ length: (before?.listPage ?? 2) - 2 }, (_, k) => linesOf(group.store.id, k + 2))
    const list = [...(group.list ?? []), ...(await Promise.all(pages)).flatMap(lines => lines ?? [])]
    return reactive({ ...group, list, pageStatus: before?.pageStatus ?? 'more', listPage: before?.listPage ?? 2 })
  }
  const groups = usePagedList<CartGroup>(
    pageSize =>
      read(async () => {
        const found = await ask(listCart, { pageSize })
        return found && Promise.all(found.filter(({ store }) => store).map(prepare))
      }),
    { id: ({ store }) => store.id },
  )
  on('cart', groups.refresh)
  let shown = false
  onShow(async () => {
    await groups.refresh()
    // Only on the first showing, and not after a failed load, when an empty list proves nothing.
    if (!shown && !groups.failed.value && !groups.rows.value.length) page.say(nothing)
    shown = true
  })
  onReachBottom(async () => {
    const ended = () => groups.footer.value === 'noMore'
    // Stays silent if the end was known before; the message comes only with the load that reaches
    // it.
    if (ended()) return
    await groups.more()
    if (ended()) page.say(nothing)
  })
  async function getMoreData(group: CartGroup) {
    if (group.pageStatus !== 'more') return
    group.pageStatus = 'loading'
    const lines = await linesOf(group.store.id, group.listPage)
    // Without an answer the group goes back to 'more', and as listPage hasn't moved, the next try
    // asks for the same page.
    group.pageStatus = lines && !lines.length ? 'noMore' : 'more'
    if (!lines?.length) return
    group.listPage++
    // Pages shift when the cart changes in between, so a new page can repeat lines that are
    // already here.
    const known = new Set(group.list.map(({ cartId }) => cartId))
    group.list.push(...lines.filter(({ cartId }) => !known.has(cartId)))
  }
  const all = computed(() => groups.rows.value.flatMap(({ list }) => list))

  // ---- What is ticked, by the lines' ids in the order of the taps

  const opendel = ref(false)
  const chosen = ref<string[]>([])
  const marked = ref<string[]>([])
  const linesWith = (ids: string[]) =>
    ids.map(id => all.value.find(({ cartId }) => cartId === id)).filter(line => !!line)
  /** Without those that were sold out since. */
  const chooseprolist = computed(() => linesWith(chosen.value).filter(line => line.overstep && !hitchOf(line)))
  const choosedeleteprolist = computed(() => linesWith(marked.value))
  const payprice = computed(() => sumOf(chooseprolist.value))
  const turn = (ids: string[], { cartId }: CartLine) =>
    ids.includes(cartId) ? ids.filter(id => id !== cartId) : [...ids, cartId]
  // Only the ticks for buying go when the page is hidden; those for removal stay.
  onHide(() => (chosen.value = []))
  function change() {
    opendel.value = !opendel.value
    chosen.value = []
    marked.value = []
  }
  const choosepro = (line: CartLine) => (chosen.value = turn(chosen.value, line))
  const choosedelete = (line: CartLine) => (marked.value = turn(marked.value, line))
  /** Ticks these lines, or none of them if all are ticked. */
  function markAll(lines: CartLine[]) {
    const ids = lines.map(({ cartId }) => cartId)
    const others = marked.value.filter(id => !ids.includes(id))
    // With a and b marked, passing b and c gives a, b, c; passing them once more leaves a. An
    // empty list changes nothing.
    marked.value = ids.every(id => marked.value.includes(id)) ? others : [...others, ...ids]
  }

  // ---- What is done with them

  /** Brings what has moved up; a shop of which nothing is left goes. */
  async function fillUp() {
    const before = groups.rows.value.length
    // With no line left at all the list starts over; otherwise it is renewed in place.
    await (all.value.length ? groups.renew() : groups.restart())
    groups.rows.value = groups.rows.value.filter(({ list }) => list.length)
    if (groups.rows.value.length < before && page.isOnTop()) shieldPage()
  }
  const takeOut = busyRows(
    ids => ids.join(),
    async (ids: string[], done?: string) => {
      const said = await deleteLines(ids)
      if (said === undefined) return groups.refresh() // only the answer may have got lost
      page.say(done ?? said ?? '移除成功')
      // Marks and lines go at once, before fillUp has fetched anything, so the removed lines don't
      // linger on the screen.
      marked.value = marked.value.filter(id => !ids.includes(id))
      for (const group of groups.rows.value) group.list = group.list.filter(({ cartId }) => !ids.includes(cartId))
      shieldPage() // the next line stands under the finger now
      void fillUp()
    },
  )
  let leaving: Promise<unknown> = Promise.resolve()
  // Each removal starts at once, but the promise also covers all earlier ones, so that carbuy can
  // wait for everything still on its way out.
  const remove = (ids: string[], done?: string) => (leaving = Promise.all([leaving, takeOut(ids, done)]))
  const onClick = ({ cartId }: CartLine) => remove([cartId])
  const deletechoosepro = () =>
    remove(
      choosedeleteprolist.value.map(({ cartId }) => cartId),
      '移除成功',
    )
  const { busy, run: carbuy } = useBusy(async () => {
    // Buying goes no further while removals are unfinished, lest a line that is just leaving be
    // ordered.
    if (!(await comesSoon(leaving))) return
    if (!chooseprolist.value.length) return toast('请选择需要购买的商品')
    // Changed counts have to be settled before the order is made from them. The user may have left
    // during the wait, and then no page must be replaced.
    if (!(await during('', settle(), true)) || !page.isOnTop()) return
    // Read again after the waits, so lines that have gone meanwhile are not handed on; stored
    // before the page changes.
    prolist.set(chooseprolist.value.map(({ cartId }) => cartId))
    await page.replace('/pages/shop/product/createlistorder')
  })
  return {
    groups,
    getMoreData,
    save,
    opendel,
    change,
    chosen,
    marked,
    chooseprolist,
    choosedeleteprolist,
    payprice,
    choosepro,
    choosedelete,
    markAll,
    // Covers the lines loaded so far; those on pages not yet fetched are not marked.
    allchoose: () => markAll(all.value),
    onClick,
    deletechoosepro,
    busy,
    carbuy,
  }
}
