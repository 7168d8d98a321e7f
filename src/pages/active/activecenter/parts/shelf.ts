/** A tab of the activity centre: a strip of what comes first, and below it the whole list by a kind or a sort. */
import { ref, shallowRef } from 'vue'
import type { Near } from '@/subjects/home/api'
import { around, type SquareAddress } from '@/subjects/activities/place'
import { useLoaded } from '@/kit/loaded'
import { usePagedList } from '@/kit/paged-list'
import { sheet } from '@/phone/feedback'
import { usePage } from '@/phone/pages'
import { ask, seek } from '@/wire/ask'
import type { Endpoint } from '@/wire/endpoint'

type Rows<T> = Endpoint<Near & { type?: string }, T[], 'query'>
interface Source<T> {
  text: string
  rows: Rows<T>
  type?: string
}
/** Kinds that share an endpoint are sent by the first two characters of their names. */
export const kindsOf = <T>(rows: Rows<T>, names: string[]): Source<T>[] =>
  names.map(text => ({ text, rows, type: text.slice(0, 2) }))

export type Place = () => SquareAddress | undefined
export const firstPage = <T>(place: Place, rows: Rows<T>) =>
  useLoaded(() => seek(rows, { ...around(place()), pageSize: 1 }))

/** Asks for a page of a list, and says when there are no more. */
export function useRows<T>() {
  const page = usePage()
  return async (rows: Rows<T>, fields: Near & { type?: string }) => {
    const found = await ask(rows, fields)
    if (fields.pageSize > 1 && found?.length === 0) page.say('没有更多了')
    return found
  }
}

export function useShelf<T>(
  place: Place,
  title: string,
  kinds: Source<T>[],
  sorts: Source<T>[],
  id: (row: T) => string,
) {
  const kind = shallowRef(kinds[0]!)
  /** 0 by kind, then the sorts in their order. */
  const sort = ref(0)
  const first = firstPage(place, kinds[0]!.rows)
  const rowsOf = useRows<T>()

  const list = usePagedList(
    async pageSize => {
      const source = sort.value ? sorts[sort.value - 1]! : kind.value
      if (pageSize === 1 && source === kinds[0]) {
        await first.load()
        return first.found.value
      }
      return rowsOf(source.rows, { ...around(place()), pageSize, type: source.type })
    },
    { id },
  )
  async function choose(to: number) {
    const only = kinds.length === 1
    if (only && to === sort.value) return list.again()
    if (!to && !only) {
      const items = kinds.map(({ text }) => text)
      const chosen = kinds[await sheet({ title, items, chosen: kinds.indexOf(kind.value) })]
      if (!chosen) return
      kind.value = chosen
    }
    sort.value = to
    await list.restart()
  }
  return { title, first, kind, sort, sorts, list, choose }
}
export type Shelf<T> = ReturnType<typeof useShelf<T>>
