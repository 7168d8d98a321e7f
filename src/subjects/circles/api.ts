/** Circles of car owners. */
import { get, plain, post, query, rsa } from '@/wire/endpoint'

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

export const circleDetails = post(
  '/publishArticle/circleIdById',
  rsa<{ circleId: string; identity: 0 }>(),
  plain<Circle[] | null>(),
)

/** In the lists of all circles; `memberSize` counts who belongs to it. */
export interface CircleListEntry {
  circleId: string
  memberSize: number
  circle: Circle
}
type Page = { pageSize: number; identity: 0 }
interface CircleList {
  list: CircleListEntry[] | null
}
/** All of them, or those that suit a city first. */
export const recommendedCircles = get(
  '/circle/driver-circle/listPushAll',
  query<Page & { city?: string }>(),
  plain<CircleList>(),
)
/** Of a city, and with an empty one of a type. */
export const circlesNear = get(
  '/circle/driver-circle/listCityAll',
  query<Page & { city: string; type?: string }>(),
  plain<CircleList>(),
)
/** Of those who drive a brand. */
export const circlesOfCarType = get(
  '/circle/driver-circle/listTypeAll',
  query<Page & { city: string; type: string }>(),
  plain<CircleList>(),
)
/** The brands that have circles. */
export const circleCarTypes = get(
  '/circle/driver-circle/listRankingCarType',
  query<{ pageSize: 1; identity: 0 }>(),
  plain<{ carType: string | null }[] | null>(),
)

/** In the user's own lists and in searches. */
export type ListedCircle = Circle & { size: number }
export const joinedCircles = get(
  '/circle/driver-circle/join',
  query<{ pageSize: number }>(),
  plain<ListedCircle[] | null>(),
)
/** Those that the user has founded. */
export const ownCircles = get(
  '/circle/driver-circle/list',
  query<{ pageSize: number }>(),
  plain<ListedCircle[] | null>(),
)
/** By name; an empty city searches everywhere. */
export const searchCircles = get(
  '/circle/driver-circle/listWhereCityAll',
  query<{ pageSize: number; identity: 0; where: string; city: string }>(),
  plain<ListedCircle[] | null>(),
)

declare module '@/phone/events' {
  interface Events {
    /** A circle was chosen for a post: its id. */
    carFriend: { data: string }
    /** A city was chosen for a post, or for a circle. */
    city: { city: string }
    CarFriend: { city: string }
  }
}
