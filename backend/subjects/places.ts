/** Regions of the country: the districts of a city, and the place's name for a position. */
import type { FastifyInstance } from 'fastify'
import { alreadyExistingCity, selectRegion, selectRegionCity, type RemoteCityList } from '@/subjects/places/api'
import type { NamedPlace, Place } from '@/phone/position'
import cityTable from '@/subjects/places/city-table.json'
import { file } from '../hosts'
import { answer, refuse } from '../wire'
import { landmarks } from '../world/landmarks'
import regions from '../world/regions.json'
import { metres, shops } from '../world/shops'

interface District {
  province: string
  city: string
  district: string
  longitude: number
  latitude: number
}
/** "四川省 成都市 锦江区 104.117,30.5982 青羊区 …" by the city's short name. */
const districts = new Map(
  Object.entries(regions).map(([name, text]): [string, District[]] => {
    // The first two words belong to the whole city. What follows comes in pairs, the district's
    // name and then its position, with the longitude before the latitude. In the example above, k
    // = 0 takes 锦江区 with 104.117 and 30.5982, and k = 1 takes the two words after them.
    const [province = '', city = '', ...rest] = text.split(' ')
    const found = Array.from({ length: rest.length / 2 }, (_, k) => {
      const [longitude = 0, latitude = 0] = rest[k * 2 + 1]!.split(',').map(Number)
      return { province, city, district: rest[k * 2]!, longitude, latitude }
    })
    return [name, found]
  }),
)
/**
 * Takes the short name as well as the one with 市, so 成都市 is looked up again as 成都. The name as
 * given goes first, for a key that itself ends in 市. An unknown city has no districts, which
 * callers must expect.
 */
const districtsOf = (city: string) => districts.get(city) ?? districts.get(city.replace(/市$/, '')) ?? []

/** A city without districts stands under its province. */
const regionOf = ({ province, city, district, longitude, latitude }: District) => ({
  region: district === city ? `${province}_${city}` : `${city}_${district}`,
  centre: `${longitude},${latitude}`,
})
answer(selectRegionCity, ({ fields }) => districtsOf(fields.city).map(regionOf))
// The area must be the district's full name as the table writes it; a part of it is refused.
answer(selectRegion, ({ fields }) => {
  const found = districtsOf(fields.city).find(({ district }) => district === fields.area)
  return found ? regionOf(found) : refuse('没有找到该地区')
})

// Counts the shops of each district and puts the place with the most first. Districts with equal
// counts keep the order in which their shops appear.
answer(alreadyExistingCity, () => {
  const counted = new Map<string, number>()
  for (const { store, district } of shops) {
    // City and district make one key and are taken apart at the space again below, so neither name
    // may contain one.
    const place = `${store.city} ${district}`
    counted.set(place, (counted.get(place) ?? 0) + 1)
  }
  return [...counted]
    .toSorted(([, a], [, b]) => b - a)
    .map(([place, size]) => {
      const [name = '', district = ''] = place.split(' ')
      // Shops carry the short city name, and the full one comes from any district of that city. A
      // city missing from the regions keeps its short name and an empty province.
      const { province = '', city = name } = districtsOf(name)[0] ?? {}
      return { province, city, district, size }
    })
})

const { list } = cityTable.data
const cities: RemoteCityList = { '#': list.filter(({ ishot }) => ishot).map(({ name }) => name) }
// Files each city under the first letter of its pinyin. The popular ones, already listed under
// "#", appear a second time here.
for (const { name, pinyin } of list) (cities[pinyin[0]!] ??= []).push(name)
file('data', '/city/city.json', JSON.stringify(cities))

/** Each name stands for itself: a square, a station, a shop, a district. */
interface Known extends NamedPlace {
  /** Its street and number. */
  street: string
  streetNum: string
}
/**
 * The set drops repeated names, so a city that is its own province, or a city without districts,
 * isn't written twice. Otherwise the parts simply follow each other, as in 四川省成都市锦江区.
 */
const whole = ({ province, city, district }: District) => [...new Set([province, city, district])].join('')
/**
 * Set by the first call of `known` and the same array ever after, so callers must filter or map it
 * and not alter it. Shops that change later don't change these entries.
 */
let all: Known[] | undefined
function known() {
  // A landmark has to lie in a district of the regions, since `whole` can't take apart undefined.
  // For shops the result is checked below, and one in an unknown district is left out.
  const districtOf = (city: string, name: string) => districtsOf(city).find(({ district }) => district === name)!
  const sights = landmarks.map(([name, city, district, street, streetNum, latitude, longitude]): Known => {
    const address = whole(districtOf(city, district)) + street + streetNum
    return { name, address, latitude, longitude, street, streetNum }
  })
  // A shop's address is split at its first space: the street stands before it, and the rest,
  // without spaces, becomes the number. An address without a space has an empty number.
  const stores = shops.flatMap(({ store: { name, city, address, latitude, longitude }, district }): Known[] => {
    const region = districtOf(city, district)
    const [street = '', ...rest] = address.split(' ')
    const streetNum = rest.join('')
    return region ? [{ name, address: whole(region) + street + streetNum, latitude, longitude, street, streetNum }] : []
  })
  return (all ??= [...sights, ...stores])
}
/**
 * Looks through the whole address and not only the district's name, so the name of a city finds
 * all of its districts.
 */
const regionsNamed = (word: string) =>
  [...districts.values()].flat().flatMap((place): NamedPlace[] => {
    const { district: name, latitude, longitude } = place
    const address = whole(place)
    return address.includes(word) ? [{ name, address, latitude, longitude }] : []
  })

interface Around {
  latitude: string
  longitude: string
}
const byDistance = <T extends { latitude: number; longitude: number }>(
  places: T[],
  { latitude, longitude }: Around,
) => {
  // The position comes from the query as text and is turned into numbers here. Each distance is
  // worked out once and stays beside its place, so callers can also set a limit by it.
  const far = (place: T) => metres(Number(latitude), Number(longitude), place.latitude, place.longitude)
  return places.map(place => ({ place, far: far(place) })).toSorted((a, b) => a.far - b.far)
}
export function servePlaces(app: FastifyInstance) {
  app.get<{ Querystring: Around }>('/address', ({ query }): Place['address'] => {
    // The nearest district is the one whose listed point is closest; borders aren't known. Near a
    // border this can be the neighbour, and the street found below is looked up on its own.
    const [region] = byDistance([...districts.values()].flat(), query)
    const { province, city, district } = region!.place
    const [near] = byDistance(known(), query)
    // A known place lends its street and name up to 3000 metres away, that distance included.
    // Farther out the district stays true and only the street is a fixed one.
    if (near!.far > 3000) return { province, city, district, street: '人民路', streetNum: '68号', poiName: '人民路' }
    const { street, streetNum, name: poiName } = near!.place
    return { province, city, district, street, streetNum, poiName }
  })
  app.get<{ Querystring: Around & { word: string } }>('/address/search', ({ query }): NamedPlace[] => {
    const word = query.word.trim()
    // With a word, matches from the whole country count at any distance, the nearest first.
    // Without one, the list shows what lies within 3000 metres.
    const found = word
      ? byDistance(
          [...known().filter(({ name, address }) => (name + address).includes(word)), ...regionsNamed(word)],
          query,
        )
      : byDistance(known(), query).filter(({ far }) => far < 3000)
    // Picks the four fields by name, because the known places also carry street and number, which
    // the answer's type doesn't have.
    return found
      .slice(0, 20)
      .map(({ place: { name, address, latitude, longitude } }) => ({ name, address, latitude, longitude }))
  })
}
