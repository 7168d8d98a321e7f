import { toggle } from '@/kit/toggle'
import { emit, on } from '@/phone/events'
import { frontPage, toast } from '@/phone/feedback'
import { call } from '@/wire/ask'
import { cancelPraise, dotPraise, type StoreComment } from './api'

/** Whose last tap got no answer. When the next one is refused, it had arrived: nobody likes twice. */
const unanswered = new WeakSet<StoreComment>()
const like = toggle(
  async (comment: StoreComment) => {
    const page = frontPage.value
    const { ok, code, message } = await call(comment.ifLike ? cancelPraise : dotPraise, comment.comId)
    const stands = ok || (!!code && unanswered.has(comment))
    unanswered[code ? 'delete' : 'add'](comment)
    if (!stands && page === frontPage.value) toast(message)
    return stands || undefined
  },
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
  const page = frontPage.value
  if (!(await like(comment))) return
  if (page === frontPage.value) toast(comment.ifLike ? '点赞成功' : '取消点赞')
  emit('commentLiked', comment)
}
/** Keeps the likes of these comments, of a page that may be covered, in step with those given elsewhere. */
export const followLikes = (comments: () => StoreComment[]) =>
  on('commentLiked', ({ comId, ifLike, praise }) => {
    const same = comments().find(comment => comment.comId === comId)
    if (same) Object.assign(same, { ifLike, praise })
  })
