/** Likes of articles: the new state is sent, and the count changes here. The record must be reactive to show it. */
import { toggle } from '@/kit/toggle'
import { seek } from '@/wire/ask'
import { isLiked, likeArticle, type Article } from './api'

/** A refusal says nothing. */
export const like = toggle(
  (article: Article) =>
    seek(likeArticle, { articleId: String(article.articleId), praiseStatus: isLiked(article) ? 1 : 0, identity: 0 }),
  article => {
    article.sumPraise += isLiked(article) ? -1 : 1
    article.praiseStatus = isLiked(article) ? 1 : 0
  },
)
