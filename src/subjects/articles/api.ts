/** Articles of car owners, shops and technicians. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

/** What a forwarded article keeps of itself. */
export interface ForwardedArticle {
  userName: string
  userImage?: string
  creationTime?: string
  articleTitle: string
  /** Rich text. */
  articleContent: string
  productUrl?: string[] | null
  mainImage?: string | null
  /** Its category. */
  articleType: string
}
export interface Article extends ForwardedArticle {
  articleId: string
  /** The author's bare id; `identity` tells who it is: 0 a car owner, 1 a shop, 2 a technician. */
  userId: string
  identity: number
  userImage: string
  creationTime: string
  /** Categories, in some lists. */
  topic?: string[] | null
  /** 1: the user doesn't follow the author. Read it with `isFollowed`. */
  relation?: number
  /** 0: the user likes it. Read it with `isLiked`. */
  praiseStatus?: number
  /** 0: the user keeps it. Read it with `isKept`. */
  concernedStatus?: number
  /** Views, likes, comments and forwards. */
  sumGlance: number
  sumPraise: number
  sumContent: number
  sumShare: number
  /** Empty or "0" without a circle. */
  circleId?: string
  circleName?: string
  /** Tells the author: 0 shown, 1 under complaint, 2 taken down. */
  deleteArticle?: number
  /** The article that this one forwards; its own text is then the forwarder's. */
  publishArticleVo?: ForwardedArticle | null
  /** In searches: faces of readers, and how many there are. */
  images?: string[] | null
  browseSize?: number
}
export const isFollowed = ({ relation }: Pick<Article, 'relation'>) => relation !== 1
/** The author's account. */
export const accountIn = ({ userId, identity }: Pick<Article, 'userId' | 'identity'>) => `${userId}_${identity}`
/** Of an article or a comment on one. */
export const isLiked = ({ praiseStatus }: { praiseStatus?: number }) => praiseStatus === 0
export const isKept = ({ concernedStatus }: Pick<Article, 'concernedStatus'>) => concernedStatus === 0
/** Null, missing, or an empty text or object where an article forwards nothing. */
export const forwardedBy = ({ publishArticleVo }: Pick<Article, 'publishArticleVo'>) =>
  publishArticleVo && Object.keys(publishArticleVo).length ? publishArticleVo : undefined

/** A forward has no title of its own. */
export const titleOf = (article: Article) => article.articleTitle || (forwardedBy(article)?.articleTitle ?? '')

type Page = { pageNum: number; identity: 0 }
export const allArticles = get('/publishArticle/queryList', query<Page>(), listOf(plain<Article>(), 'list'))
export const recommendedArticles = get('/publishArticle/recommend', query<Page>(), listOf(plain<Article>(), 'list'))
/** Of a city or of a category (`topic`); the other fields stay empty. */
export const articlesNear = post(
  '/publishArticle/queryNearby',
  rsa<Page & { articleTitle: ''; articleType: ''; city: string; topic: string }>(),
  listOf(plain<Article>(), 'list'),
)
/** Of those whom the user follows; `beConcerned` is the user's account. */
export const articlesFollowed = post(
  '/publishArticle/staffDriverFollow',
  rsa<Page & { beConcerned: string; beidentity: 0 }>(),
  listOf(plain<Article>(), 'list'),
)
export const searchArticles = get(
  '/publishArticle/search',
  query<{ pageSize: number; where: string }>(),
  listOf(plain<Article>()),
)
export const articlesOfCircle = get(
  '/publishArticle/selectId',
  query<{ circleId: string; pageSize: number; identity: 0 }>(),
  listOf(plain<Article>()),
)
export const myArticles = get(
  '/publishArticle/queryUser',
  query<Page>(),
  plain<{ list: Article[] | null; total: number }>(),
)
/** A shop's articles, the newest first. */
export const userQueryManager = get(
  '/publishArticle/userQueryManager',
  query<{ storeId: string; pageNum: number }>(),
  listOf(plain<Article>(), 'list'),
)
/** Others of the same category. */
export const relatedArticles = post(
  '/publishArticle/queryArticleType',
  rsa<{ articleId: string; articleType: string }>(),
  listOf(plain<Article>()),
)

type One = { articleId: string; identity: 0 }
/** Counts a view, too. */
export const articleDetails = post('/publishArticle/publishArticleById', rsa<One>(), plain<Article | null>())
export const likeArticle = post('/publishPraise/updatePraise', rsa<One & { praiseStatus: 0 | 1 }>(), plain<null>())
export const keepArticle = post(
  '/publishConcerned/addPublishConcerned',
  rsa<One & { concernedStatus: 0 | 1 }>(),
  plain<null>(),
)
/** `articleContent` holds the words of who forwards. */
export const forwardArticle = post(
  '/publishCritic/updateShares',
  aes<One & { articleContent: string }>(),
  plain<null>(),
)

/** A product that an article links to. */
export interface ProductLink {
  storeId: string
  productId: string
}
/** A new article. */
export interface ArticleToSave {
  identity: 0
  articleTitle: string
  circleId: string
  city: string
  /** The first three pictures of the text. */
  productUrl: string[]
  /** Its category, alone in the list. */
  topic: [string]
  articleContent: string
  commodity: ProductLink[]
}
/** The answer holds "true" when points were earned. */
export const saveArticle = post('/publishArticle/addPublishArticle', aes<ArticleToSave>(), plain<string | null>())
export const deleteArticle = post('/publishArticle/delete', rsa<One>(), plain<null>())

/** An article that the user keeps. */
export interface ArticleFavourite {
  concernedId: string
  concernedTime: string
  articleId: string
  articleTitle: string
  /** Empty once the article is gone. */
  articleContent: string | null
  productUrl?: string[] | null
  /** Its author's face. */
  avatar: string
}
export const keptArticles = post(
  '/publishConcerned/queryMyConcerned',
  rsa<Page>(),
  listOf(plain<ArticleFavourite>(), 'list'),
)

// ---- Comments, and the replies below them

export interface ArticleComment {
  criticId: string
  articleId: string
  /** The writer's account. */
  criticUserId: string
  criticUserName: string
  criticUserAvatar: string
  criticContent: string
  criticTime: string
  praise: number
  praiseStatus: number
  /** Shared by a comment and the replies below it. */
  parentCode: string
  /** Of a comment: the first replies, and how many there are. */
  children?: ArticleComment[] | null
  levelSize?: number
  /** Of a reply: who is answered. */
  userName?: string
}
export const articleComments = get(
  '/publishCritic/regionList',
  query<Page & { articleId: string }>(),
  listOf(plain<ArticleComment>(), 'list'),
)
export const articleReplies = get(
  '/publishCritic/regionListLevel2',
  query<Page & { articleId: string; parentCode: string }>(),
  listOf(plain<ArticleComment>(), 'list'),
)
/** A comment, or a reply to `criticId`. The answer holds "true" when points were earned. */
export const commentOnArticle = post(
  '/publishCritic/addPublishCritic',
  aes<{
    criticContent: string
    articleId: string
    /** The id of what is answered as a number; 0 for a comment. */
    parentId: number
    parentCode: string
    identity: 0
    criticId: string
  }>(),
  plain<string | null>(),
)
export const deleteArticleComment = get(
  '/publishCritic/deleteCritic',
  query<{ criticId: string; identity: 0 }>(),
  plain<null>(),
)
export const likeArticleComment = post(
  '/publishPraise/updatePraiseCritic',
  rsa<{ criticId: string; identity: 0; praiseStatus: 0 | 1 }>(),
  plain<null>(),
)
/** What others have written below the user's articles. */
export const commentsReceived = post(
  '/publishCritic/selectPublishCriticList',
  plain<Page>(),
  plain<{ total: number; list: ArticleComment[] | null } | null>(),
)

/** Somebody who likes one of the user's articles. */
interface ArticleLike {
  userName: string
  avatar: string
  praiseTime: string
  articleId: string
}
export const articleLikes = get(
  '/publishPraise/received',
  query<{ identity: 0; pageSize: number }>(),
  listOf(plain<ArticleLike>(), 'list'),
)
