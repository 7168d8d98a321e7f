/** People who follow each other: car owners, shops, technicians. */
import { get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

/** Somebody to follow. */
export interface Author {
  /** The id, without what follows the "_" in an account. */
  beConcerned: string
  /** 0 a car owner, 1 a shop, 2 a technician, 3 an agent. */
  beIdentity: string | number
}
/** Topics and questions name their author as an account: id, "_" and identity. */
export function authorOf(account: string): Author {
  const [beConcerned = '', beIdentity = '0'] = account.split('_')
  return { beConcerned, beIdentity }
}

type FollowRequest = Author & { identity: 0 }
export const startFollowing = post('/circle/driverfollow/save', rsa<FollowRequest>(), plain<null>())
export const stopFollowing = post('/circle/driverfollow/delete', rsa<FollowRequest>(), plain<null>())

/** How lists call somebody; not everybody has a name. */
export const nameFor = (name: string | null) => name || '未命名用户'

/** Somebody whom the user follows. */
export interface FollowingEntry extends Author {
  beConcernedName: string | null
  beConcernedImage: string
  time: string
}
type PageOfAll = { pageSize: number; type: -1 }
export const listFollowed = get(
  '/circle/driverfollow/listAll',
  query<PageOfAll>(),
  listOf(plain<FollowingEntry>(), 'records'),
)

/** Somebody who follows the user. */
export interface FollowerEntry {
  userId: string
  identity: number
  userName: string | null
  userImage: string
  /** 2: they follow each other; 1: the user doesn't. */
  relation: number
  time: string
}
export const listFollowers = get(
  '/circle/driverfollow/listFollowMe',
  query<PageOfAll>(),
  listOf(plain<FollowerEntry>(), 'records'),
)
/** The user has seen who is new. */
export const beFollowOptime = get('/areaqv/useroptime/be-follow-optime', plain<null>())
