/** An answer that got lost doesn't tell whether the post was published. */
import { myArticles } from '@/subjects/articles/api'
import { myTopics, topicsIn } from '@/subjects/topics/api'
import { rowsOf } from '@/kit/paged-list'
import { seek } from '@/wire/ask'
import type { Contents } from './contents'
import type { Form, Kind } from './draft'

/** The markup may be written in another order by now. */
const wordsOf = (html?: string | null) => html?.replace(/<[^>]*>/g, '') ?? ''
const latest = {
  topic: async () =>
    topicsIn(await seek(myTopics, { pageSize: 1 }))?.map(post => [post.discussTitle, post.discussContent]),
  article: async () =>
    rowsOf(await seek(myArticles, { pageNum: 1, identity: 0 }))?.map(post => [post.articleTitle, post.articleContent]),
}
/** Whether it stands first among the user's own; undefined when nobody can tell. */
export async function hasArrived(kind: Kind, { titleTopic }: Form, { html }: Contents) {
  const own = await latest[kind]()
  if (!own) return undefined
  const [title, text] = own[0] ?? []
  return title === titleTopic && wordsOf(text) === wordsOf(html)
}
