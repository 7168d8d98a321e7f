/** Likes of articles and follows of their authors. The records must be reactive to show them. */
import { follow } from '@/subjects/follows/follow'
import { useBusy } from '@/kit/busy'
import { toggle } from '@/kit/toggle'
import { usePage } from '@/phone/pages'
import { seek } from '@/wire/ask'
import { isFollowed, isLiked, likeArticle, type Article } from './api'
import { tellFollow } from './states'

/** The new state is sent, and the count changes here. A refusal says nothing. */
export const like = toggle(
  (article: Article) =>
    seek(likeArticle, { articleId: String(article.articleId), praiseStatus: isLiked(article) ? 1 : 0, identity: 0 }),
  article => {
    article.sumPraise += isLiked(article) ? -1 : 1
    article.praiseStatus = isLiked(article) ? 1 : 0
  },
)

/** Follows an article's author, or no longer; all of theirs in the same list show it. */
export function authorFollow(list: () => Article[] = () => []) {
  const { say } = usePage()
  return useBusy(async (of: Article) => {
    const on = !isFollowed(of)
    if (!(await follow({ beConcerned: of.userId, beIdentity: of.identity }, on))) return
    for (const article of [of, ...list()]) if (article.userId === of.userId) article.relation = on ? 0 : 1
    tellFollow(of.userId, on)
    say(on ? '关注成功' : '你已取消关注', { icon: 'success' })
  }).run
}
