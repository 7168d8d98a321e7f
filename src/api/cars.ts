/** The user's cars. */
import { aes, get, query } from '../wire/endpoint'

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

export const selectUser = get('/selectUser', query<{ pageSize: number }>(), aes<{ listGet: UserCar[] }>())
