/** What others look for. */
import { get, plain, query } from '@/wire/endpoint'

export interface HotSearchWord {
  id: string
  /** The word; without one nothing is shown. */
  sonTitle: string
}
export const userSearchList = get(
  '/user_search/list',
  query<{ pageSize: number }>(),
  plain<{ records: HotSearchWord[] }>(),
)
