/** Advertisements between the posts and between the shops of the square: of two kinds, in one row. */
import type { ListAd } from '@/subjects/ads/api'
import type { UsedCarAd } from './api'

export type SquareAd = (ListAd & { pageType: 'advertis' }) | (UsedCarAd & { pageType: 'carAdvertis' })
export const listAds = (ads: ListAd[] | null | undefined) =>
  (ads ?? []).map((ad): SquareAd => ({ ...ad, pageType: 'advertis' }))
export const carAds = (cars: UsedCarAd[] | null | undefined) =>
  (cars ?? []).map((car): SquareAd => ({ ...car, pageType: 'carAdvertis' }))

/**
 * The advertisement after the shop at this place of a column: one after every fifth shop from the `first` on, and only
 * where another shop follows.
 */
export const columnAd = <T>(ads: T[], at: number, shops: number, first: 0 | 3): T | undefined =>
  at + 2 <= shops ? ads[(at - first) / 5] : undefined
