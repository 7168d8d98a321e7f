import type { Near } from '@/subjects/home/api'
import { around, squareAddress } from '@/subjects/activities/place'
import { usePagedList } from '@/kit/paged-list'
import { toast } from '@/phone/feedback'
import { ask } from '@/wire/ask'
import type { Endpoint } from '@/wire/endpoint'

/** A list around the place of the activity centre, which stays the same as long as the page lives. */
export function useFullList<T>(rows: Endpoint<Near, T[], 'query'>, id: (row: T) => string) {
  const place = around(squareAddress.get())
  return usePagedList(
    async pageSize => {
      const found = await ask(rows, { ...place, pageSize })
      if (pageSize > 1 && found?.length === 0) toast('没有更多了')
      return found
    },
    { id },
  )
}
