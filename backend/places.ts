/** Tells the province, city and district of a position. */
import type { FastifyInstance } from 'fastify'
import type { Place } from '../src/phone/position'

/** Centres of places that the demo world knows. */
const places: [
  latitude: number,
  longitude: number,
  province: string,
  city: string,
  district: string,
  street: string,
][] = [
  [30.6424, 104.0434, '四川省', '成都市', '武侯区', '天府大道北段'],
  [30.5702, 104.0648, '四川省', '成都市', '高新区', '天府大道中段'],
  [30.6747, 104.0623, '四川省', '成都市', '青羊区', '人民中路'],
  [30.6598, 104.1015, '四川省', '成都市', '锦江区', '东大街'],
  [30.6917, 104.0525, '四川省', '成都市', '金牛区', '蜀汉路'],
  [30.6601, 104.147, '四川省', '成都市', '成华区', '建设路'],
  [31.4675, 104.6796, '四川省', '绵阳市', '涪城区', '临园路'],
  [29.563, 106.5516, '重庆市', '重庆市', '渝中区', '中山三路'],
  [39.9042, 116.4074, '北京市', '北京市', '东城区', '东长安街'],
  [31.2304, 121.4737, '上海市', '上海市', '黄浦区', '人民大道'],
  [23.1291, 113.2644, '广东省', '广州市', '越秀区', '中山五路'],
]

export function servePlaces(app: FastifyInstance) {
  app.get<{ Querystring: { latitude: string; longitude: string } }>('/address', (request): Place['address'] => {
    const { latitude, longitude } = request.query
    // Plain Pythagoras on degrees, which is enough to rank the rows but is not a length in
    // kilometres. Query values arrive as text, hence Number. For 30.66, 104.10 the 锦江区 row is
    // about 0.0015 away and 成华区 about 0.047, so 锦江区 wins.
    const far = ([lat, lon]: (typeof places)[number]) => Math.hypot(lat - Number(latitude), lon - Number(longitude))
    // The nearest row answers however far away it is, so a position abroad still gets an address.
    // toSorted leaves the shared table in order, and equal distances keep the earlier row.
    const [, , province, city, district, street] = places.toSorted((a, b) => far(a) - far(b))[0]!
    return { province, city, district, street, streetNum: '68号', poiName: street }
  })
}
