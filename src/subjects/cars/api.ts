/** The user's cars. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

export interface UserCar {
  id: string
  /** The plate; every call names a car by it. */
  car: string
  /** Photo of the vehicle licence. */
  carimage: string
  vinimage: string
  /** Model, a blank, and the year. */
  caro: string
  /** The brand's mark. */
  logo: string
  brand: string
  owner: string
  engine: string
  vin: string
  /** 0 while the vehicle number may still be changed in the garage. */
  vinAdd: number
  /** Odometer, and the distance between two services; either may be empty. */
  mileage: number | ''
  curmileage: number | ''
  /** 1 marks the default car. */
  tag: number
  /** 0 none, 1 plate, 2 vehicle number, 3 other. */
  dissent: number
  dissentReason?: string
  /** A shop's reminder of the next service; absent without one. */
  nextText?: string
  nextStoreName?: string
  latitude?: number
  longitude?: number
  nextTime?: number
  nextTimeS?: string
  nextImage?: string
  kuan?: string
  pailiang?: string
  moshi?: string
  cd?: string
  flag?: string
  username?: string
}

export const mostCars = 5

/** The garage, in the order in which pages show it. */
export const selectUser = get('/selectUser', query<{ pageSize: number }>(), listOf(aes<UserCar>(), 'listGet'))
/** One car by its plate; none when it isn't the user's. */
export const selectUserCar = post('/selectUserCar', rsa<string>(), listOf(aes<UserCar>(), 'list'))
/** The same, as the booking form asks for it. */
export const selectBookingCar = post('/selectUserCar/', rsa<string>(), listOf(aes<UserCar>(), 'list'))
/** Makes the car with this plate the default one. `state` is a text to show. */
export const updateTag = post('/updateTag', rsa<string>(), plain<{ state: string }>())
export const deleteCar = post('/deleteCar', rsa<string>(), plain<{ state: string }>())
/** The one change of the vehicle number that the garage allows. */
export const insertVin = post(
  '/insertVin',
  rsa<{ car: string; mode: 2; vin: string; vinimage: string }>(),
  plain<null>(),
)

interface NewCar extends Pick<UserCar, 'car' | 'carimage' | 'vinimage' | 'caro' | 'logo' | 'brand'> {
  owner: string
  engine: string
  vin: string
  mileage: string
  curmileage: string
  cd: string
  dissent: string
  flag: string
  tag: string
  username: string
}
export const insertCar = post('/insertCar', rsa<NewCar>(), plain<null>())
interface CarChange extends Pick<UserCar, 'carimage' | 'vinimage' | 'brand' | 'owner' | 'engine' | 'vin'> {
  /** The plate under which the car is known, and the one it gets. */
  car: string
  carNew: string
  mileage: string
  curmileage: string
  username: string
}
export const updateCar = post('/updateCar', plain<CarChange>(), plain<null>())

/** What the photo of a vehicle licence says; any of it may be missing. */
export interface Licence {
  number?: string
  owner?: string
  engine?: string
  vin?: string
  /** Begins with the year. */
  register_date?: string
}
/** Answers a `Licence` as JSON text. The picture's address goes out as it is, at the end of this one. */
export const ocrVehicleBaidu = post('/ocrVehicleBaidu', plain<{ imagePath?: string }>(), plain<string>())

/** Asks for a car type that the list of brands lacks. */
export const saveCarType = post(
  '/car/user-car-type/save',
  plain<{ carType: string; carSeries: string; carOutput: string }>(),
  plain<null>(),
)

/** The file `/car/carbarnd.json` of the web host: brands by their first letter. */
export type BrandFile = Record<string, Brand[]>
export interface Brand {
  name: string
  image: string
  /** First-level names, second-level names, and the leaves, which may lie one level deeper. */
  model: Record<string, Record<string, string[] | Record<string, string[]>>>
}
/** The names on the way to a leaf as one text; the brand stands in front unless the first name holds it. */
export const modelText = (brand: string, names: string[]) =>
  (names[0]!.includes(brand) ? names : [brand, ...names]).join(' ')

const yearEnd = 5 // "2021款"
/** Parts the year from the model text that the garage keeps. */
export function splitModel(caro: string): [model: string, year: string] {
  return caro.endsWith('款') ? [caro.slice(0, -yearEnd), caro.slice(-yearEnd)] : [caro, '']
}
/** Odometer reading at which the next service is due; none unless both are known. A new car's odometer stands at 0. */
export const nextService = ({ mileage, curmileage }: Pick<UserCar, 'mileage' | 'curmileage'>) =>
  String(mileage ?? '') && curmileage ? Number(mileage) + Number(curmileage) : undefined
