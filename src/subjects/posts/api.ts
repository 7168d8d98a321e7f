/** Articles of shops and car owners. */
import { get, plain, query } from '@/wire/endpoint'

/** What a forwarded article keeps of itself. */
export interface ForwardedArticle {
  userName: string
  articleTitle: string
  /** Rich text. */
  articleContent: string
  productUrl?: string[] | null
  mainImage?: string | null
  /** The topic or circle it belongs to. */
  articleType: string
}
export interface Article extends ForwardedArticle {
  articleId: string
  userId: string
  /** 1: a shop; else a car owner. */
  identity: number
  userImage: string
  creationTime: string
  sumShare: number
  sumPraise: number
  sumContent: number
  /** The article that this one forwards; its own text is then the forwarder's. */
  publishArticleVo?: ForwardedArticle | null
}

/** A shop's articles, the newest first. */
export const userQueryManager = get(
  '/publishArticle/userQueryManager',
  query<{ storeId: string; pageNum: number }>(),
  plain<{ list: Article[] }>(),
)
