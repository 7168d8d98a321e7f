/** Cities and districts. */
import { aes, get, listOf, plain, query } from '@/wire/endpoint'

export interface RegionRecord {
  /** One name, or two joined by "_": province and city, or city and district. */
  region: string
  /** "longitude,latitude" in GCJ-02. */
  centre: string
}
/** A city's districts. */
export const selectRegionCity = get(
  '/comment/xsregion/selectRegionCity',
  query<{ city: string }>(),
  listOf(plain<RegionRecord>()),
)
export const selectRegion = get(
  '/comment/xsregion/selectRegion',
  query<{ province: string; city: string; area: string }>(),
  plain<RegionRecord>(),
)

/** A city or district with shops. */
export interface StoreCity {
  province: string
  city: string
  district: string
  /** Shops there. */
  size: number
}
export const alreadyExistingCity = get('/store/already-existing-city', listOf(aes<StoreCity>()))

/** The file of cities on the data host: "#" holds the hot ones, then one list a letter, in the order of display. */
export type RemoteCityList = Record<string, string[]>
