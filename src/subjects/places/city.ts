/** The place that all lists of shops, services and posts refer to. */
import type { RegionRecord } from './api'
import type { Place } from '@/phone/position'
import { stored } from '@/phone/storage'

/** The user has let the app locate them. */
export const locationGranted = stored('locationPermission', false)
export const thiscity = stored('thiscity', '')
/** GCJ-02. */
export const latitude = stored<number | string>('latitude', '')
export const longitude = stored<number | string>('longitude', '')

/** The city where the phone is, also while another is chosen; and the address there. */
export const img = stored('img', '')
export const currentLocation = stored<Place['address'] | null>('currentLocation', null)

/** Where the app stands while it doesn't know the user's position. */
export const defaultCity = { city: '成都', latitude: 30.650768, longitude: 103.985182 }

/** The place picked on the city pages; the home tab takes it over when it shows again. */
export const choosecity = stored<RegionRecord | null>('choosecity', null)
/** The city whose districts are to be shown. */
export const nextcitychoose = stored('nextcitychoose', '')

/** The city in the name of a region: "四川省_成都市" and "成都市_武侯区" are both 成都. */
export function cityNameOf(region: string) {
  if (region.indexOf('_') < 1) return region
  const [upper = '', lower = ''] = region.split('_')
  if (upper.includes('市')) return upper.slice(0, upper.indexOf('市'))
  const end = ['市', '自治'].map(ending => lower.indexOf(ending)).find(at => at > 0)
  return lower.slice(0, end)
}
/** A region's centre comes as "longitude,latitude". */
export function centreOf({ centre }: RegionRecord) {
  const [longitude = '', latitude = ''] = centre.split(',')
  return { latitude, longitude }
}
/** Moves all lists to a region: the city and its position together. */
export function browseFrom(record: RegionRecord) {
  const centre = centreOf(record)
  thiscity.set(cityNameOf(record.region))
  latitude.set(centre.latitude)
  longitude.set(centre.longitude)
}
/** The city in a whole address: "四川省成都市锦江区红星路" is in 成都, and so for the autonomous regions. */
export const cityIn = (address: string) => /^(?:.*?(?:省|自治区))?(.*?)(?:市|$)/.exec(address)![1]!
