/** The people who work in a shop. */
import { aes, fields, listOf, post } from '@/wire/endpoint'

/** As their shop lists them. */
export interface StaffRow {
  worId: string
  name: string
  avatar: string
  /** The level is the third character from the end: "高级技师(3级)". */
  title: string
  /** Years in the trade. */
  life: number
  /** Services done. */
  singular: number
  commentSize: number
  score: number
  praise: number
  /** What was said last. */
  comment: string
}
export const storeWorList = post(
  '/areaqv/staff-vcard/storeWorList',
  fields<{ storeId: string }>(),
  listOf(aes<StaffRow>()),
)

/** As they present themselves. */
export interface StaffCard {
  /** Null before the worker has made a profile. */
  nickname: string | null
  name: string | null
  avatar: string
  title: string
  praiseSize: number
  commentSize: number
  singular: number
  /** JSON text of the cars that the worker knows best: [{ logo, model }]. */
  model: string | null
  skill: string
  introduction: string
  /** JSON text of picture addresses. */
  certificate: string | null
  storeId: string
}
export const staffCard = post('/areaqv/staff-vcard/select', fields<{ worId: string }>(), aes<StaffCard>())
