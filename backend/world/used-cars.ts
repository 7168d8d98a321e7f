/** What the used-car market has on offer. Two pages of them are advertised. */
import { drawn } from '../pictures'

interface UsedCar {
  id: string
  name: string
  brand: string
  facts: string
  /** In units of 10,000 yuan. */
  price: number
  place: string
  registered: string
  picture: string
}
/**
 * The tuple order must match the destructuring in `usedCars`; most columns are strings, so two
 * swapped ones would still compile.
 */
const rows: [name: string, brand: string, facts: string, price: number, place: string, registered: string][] = [
  ['朗逸 2021款 1.5L 自动舒适版', '大众', '4.2万公里', 7.68, '成都市武侯区', '2021-03'],
  ['思域 2021款 220TURBO', '本田', '3.1万公里', 10.8, '成都市高新区', '2021-08'],
  ['汉 EV 2022款 创世版', '比亚迪', '2.7万公里', 16.5, '绵阳市涪城区', '2022-05'],
  ['海豚 2023款 活力版', '比亚迪', '1.9万公里', 8.2, '成都市锦江区', '2023-02'],
  ['途观L 2019款 两驱舒适版', '大众', '6.6万公里', 11.3, '成都市青羊区', '2019-11'],
]
/**
 * The id is the row's index as text, "0" for the first, so a row inserted in the middle shifts the
 * ids after it.
 */
export const usedCars: UsedCar[] = rows.map(([name, brand, facts, price, place, registered], k) => ({
  id: String(k),
  name,
  brand,
  facts,
  price,
  place,
  registered,
  picture: drawn('photo', `二手车${name}`),
}))
