/** Banners and small settings that the platform keeps. */
import { get, listOf, plain, query } from '@/wire/endpoint'

export interface Banner {
  id: string
  image: string
  /** A page of the app or a web address; null or empty where it only shows something. */
  url: string | null
  /** A caption. */
  res: string
}
export type BannerKind = 'Home' | 'HomePush' | 'Payment' | (string & {})
export const userBanner = get(
  '/banner/banner-info/userBanner',
  query<{ type: BannerKind }>(),
  listOf(plain<Banner>(), 'list'),
)

/** Entries of a named list, such as the coordinate type for one map app. */
export const typeInfo = get(
  '/banner/type-info/list',
  query<{ scene: string }>(),
  listOf(plain<{ id?: string; type: string; title?: string }>()),
)
