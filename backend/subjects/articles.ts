/*
 * Answers what the app asks about articles: feeds, single articles, likes, kept ones, forwarding,
 * writing and comments. Most lists select from the shared `articles`, where new ones go to the
 * front, and pass the selection to `page`, which leaves out what isn't open and turns the rest
 * into the form the app reads. That form depends on the reader, whose likes, follows and kept
 * articles set its flags. Requests about one article mostly go through `find`, which refuses what
 * the reader may not read. The kept list lives here and is filled from `articles` while the module
 * loads.
 */
import {
  allArticles,
  articleComments,
  articleDetails,
  articleLikes,
  articleReplies,
  articlesFollowed,
  articlesNear,
  articlesOfCircle,
  commentOnArticle,
  commentsReceived,
  deleteArticle,
  deleteArticleComment,
  forwardArticle,
  keepArticle,
  keptArticles,
  likeArticle,
  likeArticleComment,
  myArticles,
  recommendedArticles,
  relatedArticles,
  saveArticle,
  searchArticles,
  userQueryManager,
  type Article,
  type ArticleComment,
  type ForwardedArticle,
} from '@/subjects/articles/api'
import { demo, newId, type Member } from '../members'
import { answer, pageOf, refuse } from '../wire'
import { articleOf, articles, articlesOf, everyArticle, type KeptArticle } from '../world/articles'
import { faceOf, likes, newPost, remark, setLike, type Remark } from '../world/posts'
import { moment } from '../world/times'
import { banner, banners, scenes } from './banners'
import { accountOf } from './chat'
import { isFollowing } from './follows'
import {
  circleNameOf,
  dropRemark,
  earn,
  facesBelow,
  findRemark,
  isOpen,
  likeCount,
  likesReceived,
  mayRead,
  mostTalked,
  saying,
  wordsOf,
} from './posts'

scenes.set('articleType', ['保养知识', '自驾游记', '用车技巧', '新车测评', '改装案例', '车主故事'])

const write = '/pages/square/topic/topic?size=2'
banners.set('discuss', [
  banner('strip', '写下你的自驾路线', '优质文章上首页', write),
  banner('strip', '第一次保养', '新手最想知道的事', write),
])

/**
 * `owner` is a member's id, not a chat account as in an article's `by`. `face` is copied when the
 * article is kept, so the entry still has a picture after the article is gone.
 */
interface Kept {
  concernedId: string
  owner: string
  articleId: string
  time: string
  face: string
}
/** The latest first. One whose article is gone stays until its owner drops it. */
const kept: Kept[] = []
function keep(owner: string, { id, by }: KeptArticle, time = moment()) {
  kept.unshift({ concernedId: newId(), owner, articleId: id, time, face: faceOf(by).image })
}
const others = articles.filter(({ by, title }) => title && by !== accountOf(demo))
// `keep` puts each one on top, so the times must rise through the loop: with three articles they
// are -5100, -3400 and -1700 minutes.
others.forEach((article, k) => keep(demo.id, article, moment(-(others.length - k) * 1700)))
// One entry whose article doesn't exist. It takes the time of the entry at its place, so the order
// holds, and it needs at least five entries to be there already.
kept.splice(4, 0, { concernedId: newId(), owner: demo.id, articleId: 'gone', time: kept[4]!.time, face: '' })

/**
 * The part that an article and the original inside a forwarded one have in common. Having no
 * pictures is told by null, not by an empty list.
 */
const described = (article: KeptArticle) =>
  ({
    userName: faceOf(article.by).name,
    userImage: faceOf(article.by).image,
    creationTime: article.time,
    articleTitle: article.title,
    articleContent: article.text,
    productUrl: article.pictures.length ? article.pictures : null,
    articleType: article.category,
  }) satisfies ForwardedArticle
function shown(article: KeptArticle, to: Member): Article {
  // An account such as '12_1' splits into the user id '12' and the identity 1.
  const [userId = '', identity = ''] = article.by.split('_')
  const reader = accountOf(to)
  // In the flags below, 0 means yes: followed, liked, kept. `deleteArticle` translates the state:
  // 1 becomes 0, 0 becomes 2 and -1 becomes 1.
  return {
    ...described(article),
    articleId: article.id,
    userId,
    identity: Number(identity),
    topic: [article.category],
    relation: isFollowing(reader, article.by) ? 0 : 1,
    praiseStatus: likes(article, reader) ? 0 : 1,
    concernedStatus: kept.some(({ owner, articleId }) => owner === to.id && articleId === article.id) ? 0 : 1,
    sumGlance: article.seen,
    sumPraise: likeCount(article),
    sumContent: article.remarks.length,
    sumShare: article.forwards,
    circleId: article.circleId,
    circleName: circleNameOf(article),
    deleteArticle: { 1: 0, 0: 2, [-1]: 1 }[article.state],
    publishArticleVo: article.forwarded ? described(article.forwarded) : null,
    images: facesBelow(article),
    browseSize: article.seen,
  }
}
/**
 * Filters before paging, so that articles left out don't make gaps in a page.
 */
const page = (user: Member, found: KeptArticle[], number: number | string) =>
  pageOf(found.filter(isOpen), number).map(article => shown(article, user))

answer(allArticles, ({ user, fields: { pageNum } }) => page(user, articles, pageNum))
// Forwarded ones are left out before the rest is ordered by `mostTalked`.
answer(recommendedArticles, ({ user, fields: { pageNum } }) =>
  page(user, mostTalked(articles.filter(({ forwarded }) => !forwarded)), pageNum),
)
// The article's city need only begin the reader's, so '成都' fits '成都市'. An article without a city
// gets '-' instead, because every string starts with an empty one. An empty topic or city in the
// request doesn't narrow the list.
answer(articlesNear, ({ user, fields: { city, topic, pageNum } }) =>
  page(
    user,
    articles.filter(one => (!topic || one.category === topic) && (!city || city.startsWith(one.city || '-'))),
    pageNum,
  ),
)
answer(articlesFollowed, ({ user, fields: { pageNum } }) =>
  page(
    user,
    articles.filter(({ by }) => isFollowing(accountOf(user), by)),
    pageNum,
  ),
)
answer(searchArticles, ({ user, fields: { where, pageSize } }) => page(user, articles.filter(saying(where)), pageSize))
// Here the content goes out encoded as JSON once more, unlike in the other lists.
answer(articlesOfCircle, ({ user, fields: { circleId, pageSize } }) =>
  page(
    user,
    articles.filter(article => article.circleId === circleId),
    pageSize,
  ).map(article => ({ ...article, articleContent: JSON.stringify(article.articleContent) })),
)
const own = (user: Member) => articles.filter(({ by }) => by === accountOf(user))
// Goes past `page` on purpose of its result: authors also see their articles that aren't open, and
// `total` counts those too.
answer(myArticles, ({ user, fields: { pageNum } }) => ({
  total: own(user).length,
  list: pageOf(own(user), pageNum).map(article => shown(article, user)),
}))
answer(userQueryManager, ({ user, fields: { storeId, pageNum } }) => page(user, articlesOf(storeId), pageNum))
// Leaves out the article itself and untitled ones, which forwarded ones are. The three are cut
// before `page` filters, so fewer may arrive.
answer(relatedArticles, ({ user, fields: { articleId, articleType } }) =>
  page(
    user,
    articles.filter(({ id, category, title }) => id !== articleId && title && category === articleType).slice(0, 3),
    1,
  ),
)

function find(articleId: string, user: Member) {
  const article = articleOf(String(articleId))
  // A missing article and one this reader may not read get the same refusal.
  return article && mayRead(article, user) ? article : refuse('该文章已删除')
}
answer(articleDetails, ({ user, fields: { articleId } }) => {
  const article = find(articleId, user)
  // Counted before the answer is built, so the number shown includes this visit.
  article.seen++
  return shown(article, user)
})
answer(likeArticle, ({ user, fields: { articleId, praiseStatus } }) => {
  // The request uses the same code as `shown`: 0 to like, anything else to take it back.
  setLike(find(articleId, user), accountOf(user), praiseStatus === 0)
  return null
})
answer(keepArticle, ({ user, fields: { articleId, concernedStatus } }) => {
  // The position decides together with the wish, so keeping twice adds no second entry and
  // dropping twice does nothing. Dropping doesn't look the article up, which lets a member clear
  // an entry whose article is gone.
  const at = kept.findIndex(one => one.owner === user.id && one.articleId === articleId)
  if (concernedStatus === 0 && at < 0) keep(user.id, find(articleId, user))
  if (concernedStatus === 1 && at >= 0) kept.splice(at, 1)
  return null
})
answer(keptArticles, ({ user, fields: { pageNum } }) => {
  const mine = kept.filter(({ owner }) => owner === user.id)
  return pageOf(mine, pageNum).map(({ concernedId, time, articleId, face }) => {
    // The array of one lets `find` turn a missing or unreadable article into undefined. The entry
    // is still sent, with an empty title, no content and the stored face.
    const article = [articleOf(articleId)].find(one => one && mayRead(one, user))
    return {
      concernedId,
      concernedTime: time,
      articleId,
      articleTitle: article ? article.title || article.forwarded?.title || '' : '',
      articleContent: article?.text ?? null,
      productUrl: article?.pictures.length ? article.pictures : null,
      avatar: face,
    }
  })
})
answer(forwardArticle, ({ user, fields: { articleId, articleContent } }) => {
  const forwarded = find(articleId, user)
  const text = wordsOf(articleContent)
  // Counts on the article that was forwarded, even if that one is itself a forward.
  forwarded.forwards++
  const { category } = forwarded
  // Holds the article object, not its id, so the original can still be shown after it is deleted
  // from the list. The empty title keeps forwards out of places that ask for one.
  articles.unshift({ ...newPost(accountOf(user)), title: '', text, pictures: [], category, forwarded })
  earn(user, 'forward')
  return null
})
answer(saveArticle, ({ user, fields: article }) => {
  if (!user.phone) refuse('请先登录')
  // Of the topics sent, the first becomes the category; without one the article is refused.
  const [category] = article.topic
  if (!article.articleTitle || !category) refuse('内容未填写完整')
  articles.unshift({
    ...newPost(accountOf(user)),
    title: article.articleTitle,
    text: article.articleContent,
    pictures: article.productUrl,
    category,
    circleId: article.circleId,
    city: article.city,
  })
  return earn(user, 'post')
})
answer(deleteArticle, ({ user, fields: { articleId } }) => {
  const at = articles.findIndex(({ id, by }) => id === articleId && by === accountOf(user))
  // Must come before the splice, where -1 would remove the last article. Someone else's article
  // gives -1 as well.
  if (at < 0) refuse('没有找到这篇文章')
  articles.splice(at, 1)
  return null
})

// ---- Comments

/** A comment's code stands for it and all replies below it. */
const codeOf = ({ id }: Remark) => `c${id}`
/**
 * `top` is the comment that heads the thread, and equals `one` for the head itself. Replies carry
 * the head's code, so answering a reply lands in the same thread. `userName` is whom the reply
 * addresses, or empty.
 */
const critic = (one: Remark, top: Remark, article: KeptArticle, to: Member): ArticleComment => ({
  criticId: one.id,
  articleId: article.id,
  criticUserId: one.by,
  criticUserName: faceOf(one.by).name,
  criticUserAvatar: faceOf(one.by).image,
  criticContent: one.text,
  criticTime: one.time,
  praise: one.likes.length,
  praiseStatus: likes(one, accountOf(to)) ? 0 : 1,
  parentCode: codeOf(top),
  userName: one.to ? faceOf(one.to).name : '',
})
answer(articleComments, ({ user, fields: { articleId, pageNum } }) => {
  const article = find(articleId, user)
  // Sends at most three replies with each comment; `levelSize` gives the full number, and
  // `articleReplies` pages through them from the first.
  return pageOf(article.remarks, pageNum).map(one => ({
    ...critic(one, one, article, user),
    children: one.replies.slice(0, 3).map(son => critic(son, one, article, user)),
    levelSize: one.replies.length,
  }))
})
answer(articleReplies, ({ user, fields: { articleId, parentCode, pageNum } }) => {
  const article = find(articleId, user)
  const top = article.remarks.find(one => codeOf(one) === parentCode) ?? refuse('评论已删除')
  return pageOf(top.replies, pageNum).map(son => critic(son, top, article, user))
})
answer(commentOnArticle, ({ user, fields: { articleId, criticContent, criticId, parentCode } }) => {
  const article = find(articleId, user)
  const text = wordsOf(criticContent)
  // Threads are one level deep: a reply to a reply also joins the head's list, with `to` naming
  // the person answered. If `criticId` finds nothing, that is the head's author. Replies are
  // appended, while new comments go to the front.
  if (parentCode) {
    const top = article.remarks.find(one => codeOf(one) === parentCode) ?? refuse('评论已删除')
    top.replies.push(remark(accountOf(user), text, { to: findRemark(article, criticId)?.found.by ?? top.by }))
  } else article.remarks.unshift(remark(accountOf(user), text))
  return earn(user, 'comment')
})
/**
 * The request names just the comment, so its article has to be searched for.
 */
const holderOf = (criticId: string) => everyArticle().find(one => findRemark(one, criticId))
answer(deleteArticleComment, ({ user, fields: { criticId } }) => {
  const article = holderOf(criticId)
  // The last argument tells whether the member wrote the article that the comment stands under.
  // With no such comment, `dropRemark` gets undefined to deal with.
  return dropRemark(user, article && findRemark(article, criticId), article?.by === accountOf(user))
})
answer(likeArticleComment, ({ user, fields: { criticId, praiseStatus } }) => {
  const article = holderOf(criticId) ?? refuse('评论已删除')
  // The comment is certain to be there, since `holderOf` chose the article by the same search.
  setLike(findRemark(article, criticId)!.found, accountOf(user), praiseStatus === 0)
  return null
})
/** On a member's own articles, by others. */
answer(commentsReceived, ({ user, fields: { pageNum } }) => {
  // Takes comments but not the replies below them, and leaves out the member's own. `flatMap` made
  // a new array, so sorting in place doesn't disturb the articles.
  const all = own(user)
    .flatMap(article => article.remarks.map(one => ({ one, article })))
    .filter(({ one }) => one.by !== accountOf(user))
    .sort((a, b) => (a.one.time < b.one.time ? 1 : -1))
  // The fields after the spread replace those from `critic`: here `userName` is the article's
  // author, not the person addressed.
  return {
    total: all.length,
    list: pageOf(all, pageNum).map(({ one, article }) => ({
      ...critic(one, one, article, user),
      criticTime: one.time.replace(' ', 'T'),
      userName: faceOf(article.by).name,
    })),
  }
})

// Each like comes with its post, whose id lets the app lead back to the article.
answer(articleLikes, ({ user, fields: { pageSize } }) =>
  pageOf(likesReceived(articles, user), pageSize).map(({ by, time, post }) => {
    const { name, image } = faceOf(by)
    return { userName: name, avatar: image, praiseTime: time, articleId: post.id }
  }),
)
