import { toggle } from '@/kit/toggle'
import { emit, on } from '@/phone/events'
import { sayHere } from '@/phone/feedback'
import { ask } from '@/wire/ask'
import { cancelPraise, dotPraise, type StoreComment } from './api'

const like = toggle(
  ({ ifLike, comId }: StoreComment) => ask(ifLike ? cancelPraise : dotPraise, comId),
  comment => {
    comment.praise = Math.max(comment.praise + (comment.ifLike ? -1 : 1), 0)
    comment.ifLike = !comment.ifLike
  },
)
declare module '@/phone/events' {
  interface Events {
    commentLiked: StoreComment
  }
}

/** Likes a comment, or takes the like back. The row must be reactive to show it. */
export async function userpraise(comment: StoreComment) {
  const say = sayHere()
  if (!(await like(comment))) return
  say(comment.ifLike ? '点赞成功' : '取消点赞')
  emit('commentLiked', comment)
}
/** Keeps the likes of these comments, of a page that may be covered, in step with those given elsewhere. */
export const followLikes = (comments: () => StoreComment[]) =>
  on('commentLiked', ({ comId, ifLike, praise }) => {
    const same = comments().find(comment => comment.comId === comId)
    if (same) Object.assign(same, { ifLike, praise })
  })
