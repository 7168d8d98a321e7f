/** What others look for. */
import { get, listOf, plain, query } from '@/wire/endpoint'

export interface HotSearchWord {
  id: string
  /** The word; without one nothing is shown. */
  sonTitle: string
}
export const userSearchList = get(
  '/user_search/list',
  query<{ pageSize: number }>(),
  listOf(plain<HotSearchWord>(), 'records'),
)
