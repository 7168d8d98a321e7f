/** Companies that keep cars on the platform: their certification, their cars, and the staff that looks after them. */
import { get, listOf, plain, post, query, type Endpoint } from '@/wire/endpoint'

/** Why the last application was refused: a JSON text of `{ reason: { reason: string }[] }`. */
export const unitInfo = post('/unit/user-unit-store/info', plain<{ reason: string | null } | null>())

/** The first reason; none where the text can't be read. */
export function firstReason(text: string | null | undefined): string {
  try {
    return JSON.parse(text ?? '').reason[0].reason ?? ''
  } catch {
    return ''
  }
}

export interface EnterprisesInfo {
  contactMobile: string
  /** The company's social credit code. */
  lcsCode: string
  /** Pictures of the business licence and of the letter of authorisation. */
  license: string
  empower: string
  name: string
  /** Sent by SMS to that phone. */
  code: string
}
export const saveUnit = post('/unit/user-unit-store/save', plain<EnterprisesInfo>(), plain<null>())

export interface CompanyCar {
  car: string
  /** Photo of the vehicle licence. */
  carimage: string
  /** The model, a blank, and the year; and the model alone. */
  caro: string
  caroInt: string
  curmileage: string
  /** 0 none, 1 plate, 2 vehicle number, 3 other. */
  dissent: number | string
  logo: string
  mileage: string
  owner: string
  username: string
  vin: string
  brand: string
  engine: string
  vinimage: string
  vehicleAge: string
}
/** A car in a list. Every call names it by `ids`. */
export interface CompanyCarEntry {
  ids: string
  carInfo: CompanyCar
}
export interface StaffMember {
  ids: string
  avatar: string
  nickname: string
  /** Cars that the member looks after. */
  size: number
}
/** Some calls take an id in their address and, beside it, in the body. */
export const withId = <E extends Endpoint<any, any>>(endpoint: E, id: string): E => ({
  ...endpoint,
  path: `${endpoint.path}?id=${encodeURIComponent(id)}`,
})

/** The fleet; its first page is all that is asked for. */
export const listFleet = get(
  '/unit/user-unit-car/listStore',
  query<{ pageSize: number }>(),
  listOf(plain<CompanyCarEntry>(), 'records'),
)
export const companyCar = get(
  '/unit/user-unit-car/info',
  query<{ id: string }>(),
  plain<{ carInfo: CompanyCar } | null>(),
)
export const saveCompanyCar = post('/unit/user-unit-car/save', plain<CompanyCar>(), plain<null>())
export const updateCompanyCar = post('/unit/user-unit-car/update', plain<CompanyCar>(), plain<null>())
export const deleteCompanyCar = post('/unit/user-unit-car/delete', plain<{ id: string }>(), plain<null>())

export const listStaff = post(
  '/unit/user-unit-store-staff/listStore',
  query<{ pageSize: number }>(),
  listOf(plain<StaffMember>(), 'records'),
)
export const staffInfo = post('/unit/user-unit-store-staff/info', query<{ id: string }>(), plain<StaffMember | null>())
export const saveStaff = post('/unit/user-unit-store-staff/save', plain<{ userId: string }>(), plain<null>())
export const deleteStaff = post('/unit/user-unit-store-staff/delete', plain<{ id: string }>(), plain<null>())

/** The cars that a member of the staff looks after. */
export const listStaffCars = get(
  '/unit/user-unit-car/listStaff',
  query<{ pageSize: number; staffId: string }>(),
  listOf(plain<CompanyCarEntry>(), 'records'),
)
/** Names the member who looks after a car, and releases the car again. */
export const setManager = post(
  '/unit/user-unit-car/setManager',
  plain<{ ids: string; administrator: string }>(),
  plain<null>(),
)
export const canceManager = post('/unit/user-unit-car/canceManager', plain<{ id: string }>(), plain<null>())
