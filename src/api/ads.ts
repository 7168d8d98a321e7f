/** Advertisements. */
import { get, plain, post, query } from '../wire/endpoint'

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
