/** Shops by type and sort, as the home tab and the shop lists ask for them. */
import { comprehensiveAll, listAll, listDistance, listType, type StoreListItem, type StoreRecord } from './api'
import { rowsOf } from '@/kit/paged-list'
import { stored } from '@/phone/storage'
import { ask } from '@/wire/ask'
import { defaultCity, latitude, longitude, thiscity } from '@/subjects/places/city'

export interface Place {
  city: string
  lat1: number | string
  lon1: number | string
}
/** The city and position that the user browses from. */
export const browsingPlace = (): Place => ({
  city: thiscity.get() || defaultCity.city,
  lat1: latitude.get() || defaultCity.latitude,
  lon1: longitude.get() || defaultCity.longitude,
})

/** How many new shops each city had when the user looked at them last; 0 until the home asks next. */
const newshopnum = stored<Record<string, number>>('newshopnum', {})
/** The home tab takes its mark away. */
export const lookAtNewShops = (city: string) => newshopnum.set({ ...newshopnum.get(), [city]: 0 })
/** Of so many new shops, those that the user hasn't looked at: all or none. */
export function unseenShops(city: string, all: number) {
  if (newshopnum.get()[city] === 0) newshopnum.set({ ...newshopnum.get(), [city]: all })
  return newshopnum.get()[city] === all ? 0 : all
}

/** The shops of an answer; undefined after a failure. An entry whose shop has gone shows nothing, an advertisement has none. */
export const shopsOf = <S extends StoreRecord>(found: { list: StoreListItem<S>[] | null } | null | undefined) =>
  rowsOf(found)?.filter(({ store, type }) => store || type === 'advert')
/** How a paged list knows its shops. */
export const byShop = { id: (shop: StoreListItem) => shop.store?.id ?? shop }

/** The codes of the sorts: for the user's car, by distance, overall. */
export type Sort = 0 | 1 | 3

/** A page of shops of a type, 0 for all. */
export function askShops(type: number, sort: Sort, place: Place, page: number) {
  const fields = { ...place, pageSize: page }
  if (sort === 3) return ask(comprehensiveAll, { ...fields, type })
  if (!type) return ask(listAll, { ...fields, model: sort === 0 })
  return ask(sort ? listDistance : listType, { ...fields, type })
}
