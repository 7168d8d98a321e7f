/** Appeals of users whose plate can't be bound, mostly since it stands in somebody else's garage. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

export interface NewAppeal {
  car: string
  /** Photo of the vehicle licence. */
  carimage: string
  describes: string
  /** The side with the portrait. */
  idCardBackImg: string
  /** The side with the national emblem. */
  idCardFrontImg: string
  name: string
  phone: string
  reason: string
}
export interface PlateAppeal extends NewAppeal {
  id: string
  /** 0 in review, 1 granted, -1 refused. */
  flag: number
  time: string
  /** When it was reviewed, and what the reviewer wrote. */
  inputerTime?: string | null
  feedback?: string | null
}
export type AppealPicture = 'carimage' | 'idCardBackImg' | 'idCardFrontImg'

export const saveAppeal = post('/car/user-car-repeat/save', rsa<NewAppeal>(), plain<null>())
export const listAppeals = get(
  '/car/user-car-repeat/list',
  query<{ pageSize: number }>(),
  listOf(aes<PlateAppeal>(), 'records'),
)
export const appealInfo = get('/car/user-car-repeat/info', query<{ id: string }>(), aes<PlateAppeal | null>())

/** The list of reasons that the platform keeps. */
export const appealScene = 'carReport'
