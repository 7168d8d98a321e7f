/** What the user says of themselves, and what the platform puts before them on their own tab. */
import { get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

/** Each takes the bare text: the nickname, the introduction, the address of the picture. */
export const userInfoNick = post('/user/userInfoNick', rsa<string>(), plain<null>())
export const updateIntroduction = post('/user/updateIntroduction', rsa<string>(), plain<null>())
export const updateLogo = post('/user/updateLogo', rsa<string>(), plain<null>())

/** A featured activity; its web page goes by its id. */
export interface Cooperation {
  id: string
  image: string
  name: string
  describes: string
}
export const listCooperations = get(
  '/cooperation/cooperation/listState',
  query<{ pageSize: number; state: 1 }>(),
  listOf(plain<Cooperation>(), 'records'),
)

export interface VersionHistoryEntry {
  /** The version, as "2.1.0". */
  history: string
  time: string
  /** What was new in it: no number. */
  versionNumber: string
}
/** Only the first page is ever asked for. */
export const versionHistory = get(
  '/history/thistory/list',
  query<{ edition: 0; pageSize: 1 }>(),
  listOf(plain<VersionHistoryEntry>(), 'records'),
)
