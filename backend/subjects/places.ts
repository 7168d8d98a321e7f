/** Regions of the country: the districts of a city, and the place's name for a position. */
import type { FastifyInstance } from 'fastify'
import { alreadyExistingCity, selectRegion, selectRegionCity, type RemoteCityList } from '@/subjects/places/api'
import type { Place } from '@/phone/position'
import cityTable from '@/subjects/places/city-table.json'
import { file } from '../hosts'
import { answer, refuse } from '../wire'
import regions from '../world/regions.json'
import { shops } from '../world/shops'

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
    const [province = '', city = '', ...rest] = text.split(' ')
    const found = Array.from({ length: rest.length / 2 }, (_, k) => {
      const [longitude = 0, latitude = 0] = rest[k * 2 + 1]!.split(',').map(Number)
      return { province, city, district: rest[k * 2]!, longitude, latitude }
    })
    return [name, found]
  }),
)
const districtsOf = (city: string) => districts.get(city) ?? districts.get(city.replace(/市$/, '')) ?? []

/** A city without districts stands under its province. */
const regionOf = ({ province, city, district, longitude, latitude }: District) => ({
  region: district === city ? `${province}_${city}` : `${city}_${district}`,
  centre: `${longitude},${latitude}`,
})
answer(selectRegionCity, ({ fields }) => districtsOf(fields.city).map(regionOf))
answer(selectRegion, ({ fields }) => {
  const found = districtsOf(fields.city).find(({ district }) => district === fields.area)
  return found ? regionOf(found) : refuse('没有找到该地区')
})

answer(alreadyExistingCity, () => {
  const counted = new Map<string, number>()
  for (const { store, district } of shops) {
    const place = `${store.city} ${district}`
    counted.set(place, (counted.get(place) ?? 0) + 1)
  }
  return [...counted]
    .toSorted(([, a], [, b]) => b - a)
    .map(([place, size]) => {
      const [name = '', district = ''] = place.split(' ')
      const { province = '', city = name } = districtsOf(name)[0] ?? {}
      return { province, city, district, size }
    })
})

const { list } = cityTable.data
const cities: RemoteCityList = { '#': list.filter(({ ishot }) => ishot).map(({ name }) => name) }
for (const { name, pinyin } of list) (cities[pinyin[0]!] ??= []).push(name)
file('data', '/city/city.json', JSON.stringify(cities))

const streets: Record<string, string> = { 武侯区: '天府大道北段', 高新区: '天府大道中段', 锦江区: '东大街' }
export function servePlaces(app: FastifyInstance) {
  app.get<{ Querystring: { latitude: string; longitude: string } }>('/address', (request): Place['address'] => {
    const { latitude, longitude } = request.query
    const far = (place: District) => Math.hypot(place.latitude - Number(latitude), place.longitude - Number(longitude))
    const { province, city, district } = [...districts.values()]
      .flat()
      .reduce((nearest, place) => (far(place) < far(nearest) ? place : nearest))
    const street = streets[district] ?? '人民路'
    return { province, city, district, street, streetNum: '68号', poiName: street }
  })
}
