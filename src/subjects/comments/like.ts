import { toggle } from '@/kit/toggle'
import { toast } from '@/phone/feedback'
import { ask } from '@/wire/ask'
import { cancelPraise, dotPraise, type StoreComment } from './api'

const like = toggle(
  ({ ifLike, comId }: StoreComment) => ask(ifLike ? cancelPraise : dotPraise, comId),
  comment => {
    comment.praise = Math.max(comment.praise + (comment.ifLike ? -1 : 1), 0)
    comment.ifLike = !comment.ifLike
  },
)
/** Likes a comment, or takes the like back. The row must be reactive to show it. */
export async function userpraise(comment: StoreComment) {
  if (await like(comment)) toast(comment.ifLike ? '点赞成功' : '取消点赞')
}
