/** Short tips on keeping a car. */
import { get, listOf, plain, query, rsa } from '@/wire/endpoint'

export interface TipRecord {
  /** The tips that share a title stand under one tab. */
  tit: string
  res: string
  banner: string
  /** A small picture. */
  sonImage: string
  /** The web page with the whole tip. */
  image: string
}
interface OfCategory {
  pageSize: number
  type: 'science'
}
const tips = listOf(plain<TipRecord>(), 'list')

export const userAllImages = get('/banner/image-info/userAllImages', query<OfCategory>(), tips)
export const userAllTitle = get('/banner/image-info/userAllTitle', query<OfCategory>(), listOf(plain<string>()))
export const userAllTitleImage = get(
  '/banner/image-info/userAllTitleImage',
  query<OfCategory & { title: string }>(),
  tips,
)
/** The first page of a search, and the later ones. */
type Search = { pageSize: number; tit: string }
export const userSearchTitleImages = get('/banner/image-info/userSearchTitleImages', query<Search>(), tips)
export const storeSearchTitleImages = get('/banner/image-info/storeSearchTitleImages', query<Search>(), tips)

export interface Notice {
  id: string
  content: string
}
export const userNewestCollectList = get('/notice-info/userNewestCollectList', listOf(rsa<Notice>(), 'list'))
