/** What car owners say of shops and of the people who work there. */
import { get, plain, post, query, rsa } from '@/wire/endpoint'
import { meanScore, type SubScores } from '@/subjects/shop-page/api'

/** The mean of a shop's sub-scores in three signs, cut: 4.875 reads "4.8". */
export const overallScore = (scores: SubScores) => String(meanScore(scores)).slice(0, 3)

export interface StoreComment {
  comId: string
  userId: string
  /** 1: a shop wrote it; else a car owner. */
  identity: number
  userName: string
  userImage: string
  /** Whole stars from 1 to 5, for the shop and for the worker. */
  serviceStar: number
  worStar: number
  /** Date and time are joined by "T". */
  time: string
  busComment: string
  /** Comma-joined addresses. */
  picture: string
  storeReply: string | null
  replyTime: string | null
  /** The author's second word, later. */
  addComment: string | null
  addTime: string | null
  praise: number
  /** The user has liked it. */
  ifLike: boolean
}
export const verdict = (stars: number) => (stars >= 5 ? '好评' : stars > 2 ? '中评' : '差评')

/** How many comments each category holds. */
export interface CommentCounts {
  /** Stands for all of them. */
  storeId: string
  wellSize: number
  notWellSize: number
  replySize: number
  addSize: number
  pictureSize: number
}
export const commentCensus = get(
  '/comment-type-census/info',
  query<{ store: string }>(),
  plain<{ list: CommentCounts[] | null; total: number }>(),
)

type PageOfShop = { storeId: string; pageSize: number }
interface CommentPage {
  list: StoreComment[]
}
/** All of them, with the shop's scores. */
export const selectMer = get(
  '/comment-merchant/selectMer',
  query<PageOfShop>(),
  plain<CommentPage & { total: number; praiseRate: number; comCastVO: SubScores | null }>(),
)
export const selectPraise = get('/comment-merchant/selectPraise', query<PageOfShop>(), plain<CommentPage>())
export const selectBad = get('/comment-merchant/selectBad', query<PageOfShop>(), plain<CommentPage>())
export const selectReply = get('/comment-merchant/selectReply', query<PageOfShop>(), plain<CommentPage>())
export const selectAdd = get('/comment-merchant/selectAdd', query<PageOfShop>(), plain<CommentPage>())
export const selectPicture = get('/comment-merchant/selectPicture', query<PageOfShop>(), plain<CommentPage>())

/** Both take the `comId`. */
export const dotPraise = post('/comment-merchant/dotPraise', rsa<string>(), plain<null>())
export const cancelPraise = post('/comment-merchant/cancelPraise', rsa<string>(), plain<null>())

/** What an owner writes after a work order: on the shop (`bus…`), the worker (`wor…`) and what was done. */
export interface NewComment {
  /** Stars from 1 to 5: the shop's sign, its rooms, its service, the worker. */
  ambientStar: number
  artisticStar: number
  busComment: string
  busRes: ''
  /** 1: satisfied with the worker; 0: not. */
  comType: 0 | 1
  /** Comma-joined, as the pictures are. */
  label: string
  orderId: string
  picture: string
  serviceStar: number
  worComment: string
  worRes: ''
  worStar: number
  serId: { praise: boolean; serviceId: string; serviceType: string }[]
  worPraise: boolean
}
export const insertComment = post('/comment-merchant/insert', plain<NewComment>(), plain<null>())

export interface WorkerComment {
  userImage: string
  userName: string
  time: string
  worStar: number
  /** Comma-joined. */
  label: string | null
  comment: string
}
export const userSelectWor = get(
  '/comment-worker/userSelectWor',
  query<{ worId: string; pageSize: number }>(),
  plain<{ list: WorkerComment[]; total: number }>(),
)

// ---- What the user has written

export interface ShopEvaluation {
  comId: string
  storeId: string
  storeName: string
  storeImage: string
  /** Date and time are joined by "T". */
  time: string
  worStar: number
  worName: string
  /** Whether one was satisfied with the worker, in words. */
  comType: string
  /** Comma-joined, as the pictures are. */
  label: string | null
  picture: string | null
  worComment: string
  busComment: string
  storeReply: string | null
  replyTime: string | null
  addComment: string | null
  addTime: string | null
}
export const ownEvaluations = get(
  '/comment-merchant/selectUser',
  query<{ pageSize: number }>(),
  plain<{ getList: ShopEvaluation[]; total: number }>(),
)
/** Both answer with a text for the user. */
export const updateAddComment = get(
  '/comment-merchant/updateAddComment',
  query<{ comment: string; id: string }>(),
  plain<{ state: string }>(),
)
export const deleteEvaluation = get('/comment-merchant/delete', query<{ comIds: string }>(), plain<{ state: string }>())
