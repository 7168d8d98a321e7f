import { cancelPraise, dotPraise, type StoreComment } from './api'
import { toast } from '@/phone/feedback'
import { ask } from '@/wire/ask'

const sending = new Set<string>()
/** Likes a comment, or takes the like back. The row must be reactive to show it. */
export async function userpraise(comment: StoreComment) {
  const { comId, ifLike } = comment
  if (sending.has(comId)) return
  sending.add(comId)
  const done = await ask(ifLike ? cancelPraise : dotPraise, comId)
  sending.delete(comId)
  if (done === undefined) return
  toast(ifLike ? '取消点赞' : '点赞成功')
  comment.ifLike = !ifLike
  comment.praise = Math.max(comment.praise + (ifLike ? -1 : 1), 0)
}
