/** Appointments at shops. */
import { spaced } from '@/wire/times'
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

export interface Appointment {
  id: string
  storeId: string
  /** 0 booked, 4 accepted by the shop, 1 arrived, 2 missed, 3 cancelled. */
  state: number
  storeName: string
  /** The shop's address. */
  adds: string
  car: string
  /** The booked projects, comma-joined. */
  content: string
  /** Start and end: date-time texts. */
  fastTime: string
  fullTime: string
  latitude: number
  longitude: number
}

declare module '@/phone/events' {
  interface Events {
    /** A visit was booked, maybe on a page that was left meanwhile. */
    booked: void
  }
}

/** The times are a day, a blank and an hour: "2024-03-08 14:00:00". */
export interface AppointmentRequest {
  car: string | null
  content: string
  fastTime: string
  fullTime: string
  model: string | null
  phone: string
  price: 0
  storeId: string
}
export const insertOrd = post('/user-appointment/insertOrd', rsa<AppointmentRequest>(), aes<null>())

type Paged = { pageSize: number }
const appointments = listOf(aes<Appointment>(), 'list')
/** Still to come, accepted or not. */
export const usrList = get('/user-appointment/usrList', query<Paged>(), appointments)
/** Over: past, missed or cancelled. */
export const getUserNotList = get('/user-appointment/getUserNotList', query<Paged>(), appointments)
/** Still to come and not yet answered by the shop, with how many there are. */
export const getUserNotHandleList = get(
  '/user-appointment/getUserNotHandleList',
  query<Paged>(),
  aes<{ list: Appointment[]; total: number }>(),
)
/** Still to come and accepted by the shop. */
export const usrNotStoreList = get('/user-appointment/usrNotStoreList', query<Paged>(), appointments)
/** Notes that the user has looked at the appointments. */
export const makeOptime = get('/areaqv/useroptime/make-optime', plain<null>())

const states: Record<number, string> = { 0: '已预约', 4: '预约成功', 1: '已到店', 2: '未到店', 3: '已取消' }
export const stateText = ({ state }: Appointment) => states[state] ?? ''

/** "2024-03-08 14:00:00-16:00:00", with the given sign between the times. */
export const slotText = ({ fastTime, fullTime }: Appointment, between: '-' | '至') =>
  spaced(fastTime) + between + spaced(fullTime).slice(11)
