/** Sessions and the user's own record. */
import { aes, fields, get, plain, post, query, rsa, text } from '@/wire/endpoint'
import type { LoginRecord } from '@/wire/session'

export interface UserRecord {
  id: string
  /** 0 marks a visitor. */
  identity: number
  nickname: string
  avatar: string
  introduction: string
  promoCode: string
  promotion: number
  /** Plate, model and brand mark of the default car; null without one. */
  car: string | null
  caro: string | null
  logo: string | null
  owner: string | null
  equity: number
  /** Certification of the user's company: 1 certified, 0 in review, -1 rejected. */
  units: number | null
  newsSize: number
  collSize: number
  appointmentSize: number
  quickWashSize: number
  orderSize: number
  cartSize: number
  toBeOkSize: number
  toPaidSize: number
  stayCom: number
  productSize: number
  beforeConstruction: number
  construction: number
  pickUpSize: number
  giveCarSize: number
  hangSize: number
  receiveDiscount: number
  autoSkip: number
  autoSkipSer: number
}

/** The message "成功" means that this device has no visitor account yet; another one brings the session. */
export const touristVerification = post(
  '/user/touristVerification',
  fields<{ cid: string }>(),
  plain<LoginRecord | null>(),
)
export const tourist = post('/user/tourist', query<{ cid: string; again: boolean }>(), plain<LoginRecord>())
/** Signature for the messaging service, of the user or the "administrator". */
export const getUserSig = get('/chat/tag-sig/getUserSig', query<{ userid: string }>(), plain<string>())
export const userInfo = get('/user/userInfo', plain<UserRecord>())

/** Ties a push client to the account; an empty one ends the pushes. */
export const userDeviceSave = post(
  '/user-device/save',
  plain<{ token: string; loginId: string; edition: 0 }>(),
  plain<null>(),
)

/** The public key that belongs to a phone number, or the reason why there is none. */
export const getPhonePublicKey = post('/getPhonePublicKey', fields<{ phone: string }>(), text<string>())
export const noPhoneKey = '手机号格式不正确或手机号为空'
/** What travels under a phone number's own key. */
export interface Sealed {
  phone: string
  results: string
}
export const logins = post('/user/logins', fields<Sealed>(), plain<LoginRecord>())

export const isPhone = (number: string) => /^1[3-9]\d{9}$/.test(number)

/** Sends a code to a phone; the answer is a text for the user. Withdrawal passwords draw a `sign` of their own. */
export const getSendOut = get(
  '/sms/getSendOut',
  query<{ phone: string; edition: 0; sign?: number }>(),
  plain<string | null>(),
)

/** Who invited, and by which kind of invitation; both empty without one. */
export interface Invitation {
  parent: string
  type: string
}
/** Both joined by "_": the kind may hold further ones. */
export function readInvitation(text: string): Invitation | undefined {
  const [, parent, type] = /^([^_]*)_(.*)$/s.exec(text) ?? []
  return parent === undefined ? undefined : { parent, type: type! }
}
/** The invitation that a code stands for. */
export const contrastCode = post('/user/contrastCode', fields<{ code: string }>(), plain<string>())
export const registers = post('/user/registers', fields<Sealed>(), plain<null>())
export const changePasswordCode = post('/user/change-password-code', fields<Sealed>(), plain<null>())

export const changePassword = post(
  '/user/change-password',
  rsa<{ oldPassword: string; password: string }>(),
  plain<null>(),
)
export const changeBindingCode = post(
  '/user/change-binding-code',
  rsa<{ phone: string; password: string; smsCode: string }>(),
  plain<null>(),
)
/** Carries the bare password. */
export const cancellation = post('/user/cancellation', aes<string>(), plain<null>())

/** The push client that the account's pushes go to. */
export const userThan = get('/user-device/userThan', plain<{ token: string } | null>())
