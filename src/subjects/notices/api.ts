/** What the platform tells its users. */
import { split } from '@/wire/split'
import { get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

export interface UserNotice {
  /** The name of its type. */
  type: string
  title: string
  /** HTML. */
  content: string
  /** Comma-joined addresses. */
  images: string | null
  sendTime: string
  /** Has been read. */
  state?: boolean
}
export const allNotices = get(
  '/notice-info/userAllCollectList',
  query<{ pageSize: number }>(),
  listOf(rsa<UserNotice>(), 'list'),
)
export const noticesOfType = get(
  '/notice-info/userTypeAllCollectList',
  query<{ pageSize: number; type: string }>(),
  listOf(rsa<UserNotice>(), 'list'),
)

export interface NoticeType {
  id: string
  type: string
}
export const noticeTypes = post(
  '/notice/notice-info-type/list',
  query<{ pageSize: 1 }>(),
  listOf(rsa<NoticeType>(), 'records'),
)
/** The user has looked at the notices: none is new any longer. */
export const noticeOptime = get('/areaqv/useroptime/notice_optime', plain<null>())

/** A blank between a date and its time, where the back end writes a "T". */
export const readable = (content: string | null | undefined) =>
  (content ?? '').replace(/(\d{4}-\d{2}-\d{2})T(?=\d{2}:)/g, '$1 ')
export const picturesOf = ({ images }: UserNotice) => split(images)
