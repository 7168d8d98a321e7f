/** What the home tab recommends. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'
import type { Product } from '@/subjects/products/api'
import type { ServiceItem } from '@/subjects/services/api'

export interface Near {
  city: string
  lat1: number | string
  lon1: number | string
  pageSize: number
}
/** The shop's name and how far it is. */
interface OfShop {
  name: string
  distance: number
}
export interface NearService extends ServiceItem, OfShop {
  /** The shop's score. */
  store?: number | null
}
export interface NearProduct extends Product, OfShop {
  /** A label, may be empty. */
  install: string
}
export const serviceCenter = get('/service/center/listAll', query<Near>(), listOf(aes<NearService>()))
export const productCenter = get('/product/center/listAll', query<Near>(), listOf(aes<NearProduct>()))

/** Uses up what a campaign has given away; takes the id in its code. */
export const writeOff = post('/overlord/overlord-receive/writeOff', rsa<string>(), plain<null>())

/** "99+人已购买", or nothing before the first sale. */
export const soldText = (sold: number) => (sold > 0 ? `${sold > 99 ? '99+' : sold}人已购买` : '')
