/** Who uses the app: visitors by their device, members by phone number and password. */
import { randomBytes } from 'node:crypto'
import type { Invitation, UserRecord } from '@/subjects/account/api'
import type { LoginRecord } from '@/wire/session'
import { drawn } from './pictures'

export interface Member {
  id: string
  /** A visitor has none. */
  phone?: string
  password?: string
  nickname: string
  avatar: string
  introduction: string
  /** Push client of the device in use. */
  device?: string
  /** Who invited, and how. */
  invitation?: Invitation
}

let lastId = 1880000000000000100n
/** Ids are long numbers, carried as texts. */
export const newId = () => String(++lastId)

const member = (phone: string, password: string, nickname: string, introduction = ''): Member => ({
  id: newId(),
  phone,
  password,
  nickname,
  avatar: drawn('person', nickname),
  introduction,
})
export const members: Member[] = [
  member('13800138000', 'demo2024', '林岚', '朗逸车主，周末自驾川西'),
  member('13900139000', 'demo2024', '周骁', '爱车十年，喜欢自己动手'),
]
/** The member whom most of the demo world belongs to. */
export const demo = members[0]!
export const other = members[1]!

/** Members' ids by their tokens. They outlive a reload of these files while developing. */
const sessions = ((globalThis as { sessions?: Map<string, string> }).sessions ??= new Map())
export function signIn(who: Member): LoginRecord {
  const token = randomBytes(18).toString('base64url')
  sessions.set(token, who.id)
  return { tokenValue: token, loginId: who.id }
}
const heirs: ((visitor: Member, who: Member) => void)[] = []
/** What a visitor has begun is passed on to the member who then logs in. */
export const onLogin = (pass: (visitor: Member, who: Member) => void) => void heirs.push(pass)
export function logIn(who: Member, before: Member | undefined) {
  if (before && !before.phone) for (const pass of heirs) pass(before, who)
  return signIn(who)
}
export function memberOf(token: string) {
  const id = sessions.get(token)
  return id ? members.find(member => member.id === id) : undefined
}
export const endSession = (token: string) => void sessions.delete(token)
export function endSessions(who: Member) {
  who.device = undefined
  for (const [token, owner] of sessions) if (owner === who.id) sessions.delete(token)
}
export const memberWith = (phone: string) => members.find(m => m.phone === phone)
export function addMember(phone: string, password: string, invitation: Invitation) {
  members.push({ ...member(phone, password, `车主${phone.slice(-4)}`), invitation })
}
export function removeMember(who: Member) {
  endSessions(who)
  members.splice(members.indexOf(who), 1)
}
export const promoCode = ({ id }: Member) => `Z${id.slice(-6)}`
export function visitor(device: string) {
  return members.find(m => !m.phone && m.device === device)
}
export function addVisitor(device: string) {
  const who: Member = { id: newId(), nickname: '游客', avatar: drawn('person', '游客'), introduction: '', device }
  members.push(who)
  return who
}

const describers: ((who: Member) => Partial<UserRecord>)[] = []
/** Each subject adds what the user's record says of it. */
export const describeUser = (describe: (who: Member) => Partial<UserRecord>) => void describers.push(describe)
export function userRecord(who: Member): UserRecord {
  const counters = {
    newsSize: 0,
    collSize: 0,
    appointmentSize: 0,
    quickWashSize: 0,
    orderSize: 0,
    cartSize: 0,
    toBeOkSize: 0,
    toPaidSize: 0,
    stayCom: 0,
    productSize: 0,
    beforeConstruction: 0,
    construction: 0,
    pickUpSize: 0,
    giveCarSize: 0,
    hangSize: 0,
    receiveDiscount: 0,
    autoSkip: 0,
    autoSkipSer: 0,
  }
  const { id, nickname, avatar, introduction } = who
  return Object.assign(
    {
      id,
      identity: who.phone ? 1 : 0,
      nickname,
      avatar,
      introduction,
      promoCode: promoCode(who),
      promotion: 0,
      car: null,
      caro: null,
      logo: null,
      owner: null,
      equity: 0,
      units: null,
      ...counters,
    },
    ...describers.map(describe => describe(who)),
  )
}
