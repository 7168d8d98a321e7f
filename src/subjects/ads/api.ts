/** Advertisements. */
import { fields, get, listOf, plain, post, query } from '@/wire/endpoint'

export interface OpenScreenAd {
  id: string
  /** The full-screen picture. */
  videoHeader: string
  /** Opened by a tap on the picture; may be empty. */
  link: string
}
/** The launch advertisement of a city. */
export const openScreenAd = get(
  '/ad/advertisement-multi/open',
  query<{ edition: 0; adds: string }>(),
  plain<OpenScreenAd | null>(),
)
type Seen = { id: string; cid: string; identity: 0 }
export const openScreen = post('/ad/advertisement-multi/openScreen', query<Seen>(), plain())
export const openClick = post('/ad/advertisement-multi/openClick', query<Seen>(), plain())
export const clickUser = post('/ad/advertisement-multi/clickUser', query<{ id: string }>(), plain())

/** An advertisement between the rows of a list. */
export interface ListAd {
  id: string
  title: string
  /** 0 picture, 1 video. */
  mode: number
  /** The picture, also of a video's cover. */
  videoHeader: string
  /** Target of a picture, address of a video; some records have the picture itself here. */
  link: string
  /** Target of a video: a page of the app or a web address. */
  jump: string
  source: string
  /** Views, taps and likes. */
  visitSize: number
  click: number
  praise: number
}
export type AdPlace = '列表广告' | '广场广告' | '店内广告'
export const adList = post(
  '/ad/advertisement-multi/list',
  fields<{ adds: string; edition: 0; pageSize: number; type: AdPlace }>(),
  listOf(plain<ListAd>()),
)
/** The older list of a city's advertisements. */
export const adRecords = get(
  '/ad/advertisement/list',
  query<{ adds: string; edition: 0; pageSize: number }>(),
  listOf(plain<ListAd>(), 'records'),
)

/** Reports of list advertisements. The first two carry the id in the address, the sound button in the form. */
export const visitAd = post('/ad/advertisement-multi/visitUser', fields<{ id?: string }>(), plain())
export const clickAd = post('/ad/advertisement-multi/clickUser', fields<{ id?: string }>(), plain())
/** From the shop lists. */
export const visitUser = post('/ad/advertisement/visitUser', fields<{ id: string }>(), plain())
export const feedbackUser = post(
  '/ad/advertisement/feedbackUser',
  fields<{ id: string; reason: string; title: string }>(),
  plain(),
)

/**
 * The advertisement after the shop at this place of the home's feed: the first after 5 shops, each further one after
 * 10 more, and only where several shops follow.
 */
export function feedAd<T>(ads: T[] | undefined, at: number, shops: number): T | undefined {
  const k = (at - 4) / 10
  return shops >= 9 * k + 10 ? ads?.[k] : undefined
}
/** The one after the shop at this place of a shop list: after every fifth, as far as they go. */
export const listAd = <T>(ads: T[], at: number): T | undefined => ads[(at + 1) / 5 - 1]
