/** Topics: short posts that others join with their comments. */
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'
import { split } from '@/wire/split'
import type { Vote } from '@/subjects/votes/api'

export interface Topic extends Vote {
  id: string
  /** The author's account: id, "_" and identity. */
  userId: string
  userName: string
  userImage: string
  /** Date and time are joined by "T". */
  time: string
  discussTitle: string
  /** Rich text; in a forward the bare words of who forwards. */
  discussContent: string
  /** One address or several, in whichever way the list writes them: read it with `picturesOf`. */
  discussImage?: string | string[] | null
  discussType: string
  discussHeat: string
  /** The hot topic that it joins. */
  title: string
  /** 0: the user doesn't follow the author. Read it with `isFollowed`. */
  relation: number | null
  /** 1: the user likes it. */
  praise: number
  praiseSize: number
  browseSize: number
  commentSize: number
  sharedSize: number
  /** The topic that this one forwards. */
  sharedDiscuss: Topic | null
  /** Empty or "0" without a circle. */
  circleId: string
  circleName: string
  /** Tells the author: 1 shown, 0 taken down, -1 under complaint. */
  state: number
  /** Faces of those who take part. */
  images?: string[] | null
}
export const isFollowed = ({ relation }: Pick<Topic, 'relation'>) => relation !== 0
export const hasCircle = (circleId: string | null | undefined) => !!circleId && circleId !== '0'

/** A topic's pictures come as a list, as its JSON text, joined by commas, or as one address. */
export function picturesOf({ discussImage }: Pick<Topic, 'discussImage'>): string[] {
  if (!discussImage) return []
  if (Array.isArray(discussImage)) return discussImage.filter(Boolean)
  if (!/^\s*["[]/.test(discussImage)) return split(discussImage)
  try {
    return picturesOf({ discussImage: JSON.parse(discussImage) as string | string[] })
  } catch {
    return []
  }
}

/** A forward has no title and no picture of its own. */
export const titleOf = (topic: Topic) => topic.discussTitle || topic.sharedDiscuss?.discussTitle || topic.discussContent
/** The first picture, or else the author's face. */
export const coverOf = (topic: Topic) => picturesOf(topic.sharedDiscuss ?? topic)[0] ?? topic.userImage

type Page = { pageSize: number }
/** The rows of an answer that also counts them; undefined after a failure. */
export const topicsIn = (found: { getList: Topic[] | null } | null | undefined) =>
  found === undefined ? undefined : (found?.getList ?? [])

const list = '/circle/driver-circle-discuss/'
export const allTopics = get(`${list}listAll`, query<Page>(), listOf(plain<Topic>(), 'getList'))
export const recommendedTopics = get(
  `${list}listPushAll`,
  query<Page & { id?: string }>(),
  listOf(plain<Topic>(), 'getList'),
)
export const topicsNear = get(`${list}listCityAll`, query<Page & { city: string }>(), listOf(plain<Topic>(), 'getList'))
/** Of those whom the user follows. */
export const topicsFollowed = get(`${list}listFollowAll`, query<Page>(), listOf(plain<Topic>(), 'getList'))
export const topicsOfType = get(`${list}listType`, query<Page & { type: string }>(), listOf(plain<Topic>(), 'getList'))
/** All of them, or those of one theme. */
export const hotTopics = get(
  `${list}listHeatAll`,
  query<Page & { identity: 0; discussType?: ''; heatTitle?: string }>(),
  listOf(plain<Topic>(), 'getList'),
)
/** `id` is the user's account. */
export const roastTopics = get(
  `${list}listTypeRoast`,
  query<Page & { id: string }>(),
  listOf(plain<Topic>(), 'getList'),
)
export const searchTopics = get(`${list}search`, query<Page & { where: string }>(), listOf(plain<Topic>(), 'getList'))
export const topicsOfCircle = get(
  `${list}listCircle`,
  query<Page & { circleId: string }>(),
  listOf(plain<Topic>(), 'getList'),
)
export const myTopics = get(`${list}selectUser`, query<Page>(), aes<{ getList: Topic[] | null; total: number }>())
/** Others of the same type. */
export const relatedTopics = get(
  `${list}listTypePush`,
  query<{ pageSize: 1; type: string; id: string }>(),
  listOf(plain<Topic>(), 'getList'),
)

export const topicDetails = get(
  `${list}specifySearch`,
  query<{ discussId: string; identity: 0 }>(),
  plain<Topic | null>(),
)
/** Counts a view. */
export const seeTopic = post(
  '/circle/driver-circle-discuss-browse/save',
  query<{ discussId: string; identity: 0 }>(),
  plain<null>(),
)
/** Likes or no longer; answers the new count, -1 when refused. */
export const likeTopic = post(
  '/circle/driver-circle-discuss-praise/launchPraise',
  query<{ id: string; identity: 0 }>(),
  plain<number>(),
)
export const forwardTopic = post(
  `${list}shareUser`,
  aes<{ discussId: string; discussContent: string; city: '' }>(),
  plain<null>(),
)

/** A new topic. */
export interface TopicToSave extends Vote {
  circleId: string
  city: string
  discussHeat: string
  discussContent: string
  /** The first picture of the text. */
  discussImage: string
  discussTitle: string
  discussType: string
  res: ''
  sharedId: ''
  identity: 0
  title: string
}
/** The answer holds "true" when points were earned. */
export const saveTopic = post(`${list}saveUser`, aes<TopicToSave>(), plain<string | null>())
/** Takes the bare id. */
export const deleteTopic = post(`${list}delete`, rsa<string>(), plain<null>())

/** How many the user follows, is followed by, and how many likes all posts got. */
export interface PostStatistics {
  follow: number
  beFollow: number
  praiseSize: number
}
export const listStatistics = get(`${list}listStatistics`, query<{ identity: 0 }>(), plain<PostStatistics>())

// ---- Comments, and the replies below them

export interface TopicComment {
  id: string
  discussId: string
  /** The writer's account. */
  userId: string
  userName: string
  userImage: string
  commentContent: string
  commentImage: string | null
  time: string
  /** 1: the user likes it. */
  praise: number
  praiseSize: number
  /** The first replies. */
  list: TopicReply[] | null
  /** All replies. */
  listSize: number
}
export interface TopicReply {
  id: string
  commentId: string
  discussId: string
  userId: string
  userName: string
  userImage: string
  /** Who is answered. */
  beRepliedName: string
  sonCommentContent: string
  sonCommentImage: string | null
  time: string
  praise: number
  praiseSize: number
}
const comments = '/circle/driver-circle-discuss-comment'
export const topicComments = get(
  `${comments}/list`,
  query<{ discussId: string; pageSize: number; identity: 0 }>(),
  listOf(plain<TopicComment>(), 'records'),
)
export const topicReplies = get(
  `${comments}-son/list`,
  query<{ commentId: string; discussId: string; pageCount: 10; pageSize: number; identity: 0 }>(),
  listOf(plain<TopicReply>(), 'records'),
)
/** Both answer "true" when points were earned. */
export const commentOnTopic = post(
  `${comments}/save`,
  aes<{ commentContent: string; commentImage: string; discussId: string; res: '' }>(),
  plain<string | null>(),
)
export const replyOnTopic = post(
  `${comments}-son/save`,
  aes<{
    /** The reply that is answered; empty when it is the comment. */
    beId: string
    /** Who is answered: account and name. */
    beRepliedId: string
    beRepliedName: string
    commentId: string
    discussId: string
    res: ''
    sonCommentContent: string
    sonCommentImage: string
  }>(),
  plain<string | null>(),
)
/** Both answer the new count, -1 when refused. */
export const likeTopicComment = get(
  `${comments}/savePraise`,
  query<{ discussId: string; commentId: string }>(),
  plain<number>(),
)
export const likeTopicReply = get(
  `${comments}-son/savePraise`,
  query<{ discussId: string; commentId: string; sonId: string }>(),
  plain<number>(),
)
/** Takes the bare id. */
export const deleteTopicComment = post(`${comments}/delete`, rsa<string>(), plain<null>())
export const deleteTopicReply = post(`${comments}-son/delete`, query<{ ids: string }>(), plain<null>())

/** Somebody who likes one of the user's topics. */
interface TopicLike {
  userName: string
  userImage: string
  time: string
  discussId: string
}
export const topicLikes = get(
  '/circle/driver-circle-discuss-praise/received',
  query<{ identity: 0; pageSize: number }>(),
  listOf(plain<TopicLike>(), 'list'),
)

declare module '@/phone/events' {
  interface Events {
    /** The hot topic that a new topic joins, and its place in the list. */
    chooseTopic_val: { title: string; content: number }
  }
}
