import type { Near } from '@/subjects/home/api'
import { around, squareAddress } from '@/subjects/activities/place'
import { usePagedList } from '@/kit/paged-list'
import type { Endpoint } from '@/wire/endpoint'
import { useRows } from './shelf'

/** A list around the place of the activity centre, which stays the same as long as the page lives. */
export function useFullList<T>(rows: Endpoint<Near, T[], 'query'>, id: (row: T) => string) {
  const place = around(squareAddress.get())
  const rowsOf = useRows<T>()
  return usePagedList(pageSize => rowsOf(rows, { ...place, pageSize }), { id })
}
