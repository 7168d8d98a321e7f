/** An answer that got lost doesn't tell whether the post was published. */
import { myArticles } from '@/subjects/articles/api'
import { myTopics, topicsIn } from '@/subjects/topics/api'
import { rowsOf } from '@/kit/paged-list'
import { seek } from '@/wire/ask'
import type { Contents } from './contents'
import type { Form, Kind } from './draft'

/** Whether it stands first among the user's own; undefined when nobody can tell. */
export async function hasArrived(kind: Kind, { titleTopic }: Form, { html }: Contents) {
  if (kind === 'topic') {
    const topics = topicsIn(await seek(myTopics, { pageSize: 1 }))
    return topics && topics[0]?.discussTitle === titleTopic && topics[0].discussContent === html
  }
  const articles = rowsOf(await seek(myArticles, { pageNum: 1, identity: 0 }))
  return articles && articles[0]?.articleTitle === titleTopic && articles[0].articleContent === html
}
