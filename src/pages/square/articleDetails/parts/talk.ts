/*
 * Translates between the article comments of the server and the general shape that `TalkRules`
 * works with. Rows that come in pass through `saidIn`, and their `id` and `thread` go back out as
 * `criticId` and `parentCode` when somebody replies. Requests for reading hand on undefined when
 * no answer came, so the caller can tell that from an empty list.
 */
import {
  articleComments,
  articleReplies,
  commentOnArticle,
  deleteArticleComment,
  forwardArticle,
  forwardedBy,
  likeArticleComment,
  myArticles,
  type Article,
  type ArticleComment,
} from '@/subjects/articles/api'
import { turnPraise } from '@/subjects/posts/like'
import type { Said, TalkRules } from '@/subjects/posts/talk'
import { rowsOf } from '@/kit/paged-list'
import { toggle } from '@/kit/toggle'
import { usePage } from '@/phone/pages'
import { ask, call } from '@/wire/ask'

const identity = 0
/**
 * The server's `praiseStatus` runs the other way round: 0 means liked, which becomes `praise` 1,
 * and anything else becomes 0.
 */
const saidIn = (one: ArticleComment): Said => ({
  id: one.criticId,
  userId: one.criticUserId,
  userName: one.criticUserName,
  userImage: one.criticUserAvatar,
  text: one.criticContent,
  time: one.criticTime,
  praise: one.praiseStatus === 0 ? 1 : 0,
  praiseSize: one.praise,
  thread: one.parentCode,
  to: one.userName,
})

/**
 * Sends the state wanted next in the server's reversed sense: a liked comment (`praise` 1) sends 1
 * to take the like back, any other sends 0.
 */
const turnLike = toggle(
  ({ id: criticId, praise }: Said) =>
    ask(likeArticleComment, { criticId, identity, praiseStatus: praise === 1 ? 1 : 0 }),
  turnPraise,
)

/** How comments on an article travel. */
export function articleTalk(
  articleId: string,
  article: () => Article | undefined,
  counted: TalkRules['counted'],
): TalkRules {
  const { say } = usePage()
  return {
    async comments(pageNum) {
      const found = await ask(articleComments, { pageNum, articleId, identity })
      // `to` is emptied because a comment at the top answers nobody; its children keep the name
      // they are addressed to.
      return found?.map(comment => ({
        ...saidIn(comment),
        to: '',
        replies: (comment.children ?? []).map(saidIn),
        size: comment.levelSize,
      }))
    },
    async replies({ thread: parentCode }, pageNum) {
      const found = await ask(articleReplies, { pageNum, articleId, identity, parentCode })
      return found?.map(saidIn)
    },
    comment: criticContent =>
      call(commentOnArticle, { criticContent, articleId, parentId: 0, parentCode: '', identity, criticId: '' }),
    // The id goes out twice, as a number in `parentId` and unchanged in `criticId`, while the
    // thread keeps the reply under its comment. A new comment sends 0 and empty strings instead.
    reply: (criticContent, { id, thread }) =>
      call(commentOnArticle, {
        criticContent,
        articleId,
        parentId: Number(id),
        parentCode: thread,
        identity,
        criticId: id,
      }),
    forward: articleContent => call(forwardArticle, { articleId, articleContent, identity }),
    async forwarded(words) {
      // Compares words, not ids: the user's own text must match, and so must the text of the
      // article it forwards. Only page 1 of the user's articles is searched.
      const isIt = (own: Article) =>
        own.articleContent === words && forwardedBy(own)?.articleContent === article()?.articleContent
      return rowsOf(await ask(myArticles, { pageNum: 1, identity }))
        ?.filter(isIt)
        .map(({ creationTime }) => creationTime)
    },
    async like(said) {
      // Read after the toggle has changed it, so 1 means that the like was just given.
      if (await turnLike(said)) say(said.praise === 1 ? '点赞成功' : '已取消点赞')
    },
    drop: ({ id }) => ask(deleteArticleComment, { criticId: id, identity }),
    // A comment that is gone still counts until the article is read anew
    counted: by => by > 0 && counted?.(by),
    membersReply: true,
  }
}
