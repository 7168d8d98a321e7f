/** Circles of car owners. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

export interface Circle {
  circleId: string
  /** The owner's account. */
  userId: string
  circleName: string
  /** Its badge; empty or "[]" without one. Read it with `pictureOf`. */
  circleImage: string
  exhibitionImage: string
  circleIntroduce: string
  circleCity: string
  type: string
  carType: string
  /** Who applied for it; the number comes whole for its owner only. */
  userName: string
  userPhone: string
  /** When it was founded. */
  time: string
  /** 0: the user has joined. */
  focusStatus: number
  /** In percent. */
  activityLevel: number
  /** How many belong to it. */
  member: number
  /** Their faces, comma-joined; and a few of them. */
  memberImage: string
  memberPartImage: string[] | null
  /** The latest announcement. */
  notice?: { content: string; image: string; avatar: string; userName: string } | null
}
export const pictureOf = ({ circleImage, exhibitionImage }: Pick<Circle, 'circleImage' | 'exhibitionImage'>) =>
  circleImage && circleImage !== '[]' ? circleImage : exhibitionImage

export const isJoined = ({ focusStatus }: Pick<Circle, 'focusStatus'>) => focusStatus !== 1

export const circleDetails = post(
  '/publishArticle/circleIdById',
  rsa<{ circleId: string; identity: 0 }>(),
  listOf(plain<Circle>()),
)

/** In the lists of all circles; `memberSize` counts who belongs to it. */
export interface CircleListEntry {
  circleId: string
  memberSize: number
  circle: Circle
}
type Page = { pageSize: number; identity: 0 }
/** All of them, or those that suit a city first. */
export const recommendedCircles = get(
  '/circle/driver-circle/listPushAll',
  query<Page & { city?: string }>(),
  listOf(plain<CircleListEntry>(), 'list'),
)
/** Of a city, and with an empty one of a type. */
export const circlesNear = get(
  '/circle/driver-circle/listCityAll',
  query<Page & { city: string; type?: string }>(),
  listOf(plain<CircleListEntry>(), 'list'),
)
/** Of those who drive a brand. */
export const circlesOfCarType = get(
  '/circle/driver-circle/listTypeAll',
  query<Page & { city: string; type: string }>(),
  listOf(plain<CircleListEntry>(), 'list'),
)
/** The brands that have circles. */
export const circleCarTypes = get(
  '/circle/driver-circle/listRankingCarType',
  query<{ pageSize: 1; identity: 0 }>(),
  listOf(plain<{ carType: string | null }>()),
)

/** In the user's own lists and in searches. */
export type ListedCircle = Circle & { size: number }
export const joinedCircles = get(
  '/circle/driver-circle/join',
  query<{ pageSize: number }>(),
  listOf(plain<ListedCircle>()),
)
/** Those that the user has founded. */
export const ownCircles = get(
  '/circle/driver-circle/list',
  query<{ pageSize: number }>(),
  listOf(plain<ListedCircle>()),
)
/** By name; an empty city searches everywhere. */
export const searchCircles = get(
  '/circle/driver-circle/listWhereCityAll',
  query<{ pageSize: number; identity: 0; where: string; city: string }>(),
  listOf(plain<ListedCircle>()),
)

// ---- Founding and editing

/** What a founder fills in. */
export interface CircleToSave {
  circleIntroduce: string
  circleName: string
  circleCity: string
  circleImage: string
  res: ''
  type: string
  userName: string
  userPhone: string
  exhibitionImage: string
  /** "其他" without a brand. */
  carType: string
}
/** The answer holds "true" when points were earned. */
export const saveCircle = post('/circle/driver-circle/save', aes<CircleToSave>(), plain<string | null>())
export const updateCircle = post(
  '/circle/driver-circle/updateInfo',
  aes<Omit<CircleToSave, 'res' | 'type' | 'userName' | 'userPhone'> & { circleId: string; userId: string }>(),
  plain<null>(),
)
export const dissolveCircle = post(
  '/circle/driver-circle/dissolution',
  plain<{ circleId: string; identity: 0 }>(),
  plain<null>(),
)

// ---- Members

/** `userId` is the account of who joins or leaves. */
type Membership = { circleId: string; userId: string; identity: 0 }
export const joinCircle = post('/publishArticle/publishCircleFocus', rsa<Membership>(), plain<null>())
export const leaveCircle = post('/publishArticle/deleteMyCircleFocus', rsa<Membership>(), plain<null>())

export interface CircleMember {
  /** The account. */
  memberId: string
  memberName: string
  memberImage: string
  /** 1 the owner, 2 an administrator. */
  identity: number
  /** When they joined. */
  time: string
}
export const circleMembers = get(
  '/circle/driver-circle-member/list',
  query<{ circleId: string; pageSize: number }>(),
  listOf(plain<CircleMember>(), 'records'),
)

// ---- Announcements

export interface CircleNotice {
  noticeId: string
  circleId: string
  content: string
  /** Comma-joined. */
  image: string | null
  time: string
  userName: string
  avatar: string | null
  /** How many have read it. */
  browseSize: number
  /** Empty or 0: the user hasn't. */
  browseId: string | number | null
}
export const circleNotices = get(
  '/circle/driver-circle-notice/lists',
  query<{ circleId: string; pageSize: number; identity: 0 }>(),
  listOf(plain<CircleNotice>(), 'records'),
)
export const browseNotice = post(
  '/circle/driver-circle-notice/browse',
  rsa<{ circleId: string; noticeId: string; identity: 0 }>(),
  plain<null>(),
)
export const deleteNotice = post(
  '/circle/driver-circle-notice/delete',
  rsa<{ circleId: string; noticeId: string }>(),
  plain<null>(),
)
export const saveNotice = post(
  '/circle/driver-circle-notice/save',
  rsa<{ circleId: string; content: string; image: string[]; res: '' }>(),
  plain<null>(),
)

/** The city that a partner of the platform works in. */
export const updatePartnerCity = post('/partner/partner/updateCity', plain<{ city: string }>(), plain<null>())

declare module '@/phone/events' {
  interface Events {
    /** A circle was chosen for a post: its id. */
    carFriend: { data: string }
    /** A city was chosen for a post. */
    city: { city: string }
    /** A city was chosen for a circle; not to be taken for `carFriend`. */
    CarFriend: { city: string }
    /** An announcement was written. */
    noticeSavesuccess: { data: 1 }
  }
}
