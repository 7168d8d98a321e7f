/** The cities that ship with the app. */
import table from './city-table.json'

/** What a pick hands on; a located city has no code. */
export interface PickedCity {
  name: string
  citycode?: number
}
export interface City extends PickedCity {
  citycode: number
  /** Initials of the name. */
  pinyin: string
  /** The first of them: its group in the list. */
  nameType: string
}
const cities: City[] = table.data.list.map(city => ({ ...city, nameType: city.pinyin[0]! }))

export const { recordList, alphabet } = table.data
export const cityGroups = new Map<string, City[]>()
for (const city of cities) cityGroups.set(city.nameType, [...(cityGroups.get(city.nameType) ?? []), city])

/** Cities whose name or initials hold the text. */
export const findCities = (text: string) =>
  cities.filter(({ name, pinyin }) => pinyin.includes(text.toUpperCase()) || name.includes(text))
