/** Problems with the app and ideas for it, as users report them to the platform. */
import { get, listOf, plain, post, query } from '@/wire/endpoint'

export const feedbackTypes = ['功能问题', '意见与建议']
interface Written {
  feedbackType: string
  feedback: string
  /** Comma-joined addresses. */
  feedbackImage: string
}
export interface FeedbackEntry extends Written {
  storeName: string | null
  /** Date and time are joined by "T". */
  time: string
}
export const saveFeedback = post('/insiders/feedback/save', plain<Written & { edition: 0 }>(), plain<null>())
export const listMyFeedback = get(
  '/insiders/feedback/listMe',
  query<{ pageSize: number; identity: 0 }>(),
  listOf(plain<FeedbackEntry>(), 'records'),
)
