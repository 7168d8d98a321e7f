/*
 * Answers the requests about discussion topics and their comments, replies and likes, all from the
 * shared `topics` array, which is changed in place. Reads usually filter that array, page it and
 * turn each topic into its wire form for the member who asks, since likes and follows depend on
 * the reader. Requests about one topic first go through `find`, which refuses what the member may
 * not read. New topics go to the front of the array, and the lists that don't sort keep its order.
 */
import {
  allTopics,
  commentOnTopic,
  deleteTopic,
  deleteTopicComment,
  deleteTopicReply,
  forwardTopic,
  hotTopics,
  likeTopic,
  likeTopicComment,
  likeTopicReply,
  listStatistics,
  myTopics,
  recommendedTopics,
  relatedTopics,
  replyOnTopic,
  roastTopics,
  saveTopic,
  searchTopics,
  seeTopic,
  topicComments,
  topicDetails,
  topicLikes,
  topicReplies,
  topicsFollowed,
  topicsNear,
  topicsOfCircle,
  topicsOfType,
  type Topic,
  type TopicComment,
  type TopicReply,
} from '@/subjects/topics/api'
import type { Member } from '../members'
import { answer, pageOf, refuse, say } from '../wire'
import { articles } from '../world/articles'
import { faceOf, likes, newPost, remark, setLike, type Remark } from '../world/posts'
import { topics, type KeptTopic } from '../world/topics'
import { scenes } from './banners'
import { accountOf } from './chat'
import { followedBy, followersOf, isFollowing } from './follows'
import {
  circleNameOf,
  dropRemark,
  earn,
  facesBelow,
  findRemark,
  isOpen,
  likeCount,
  likesReceived,
  mayRead,
  mostTalked,
  saying,
  wordsOf,
} from './posts'
import { haveVoted } from './votes'

scenes.set('discussType', ['用车经验', '自驾游', '保养维修', '改装', '新车'])
// Topics carry their heat as this plain text, and `roastTopics` compares it with a literal, so
// that word has to stay the same in both places.
scenes.set('discussHeat', ['吐槽', '求助', '分享', '避坑', '打卡'])
// The filter runs before `entries`, so `k` counts only topics with a vote: the first gets 124
// against 75, the third 124 + 80 = 204 against 75 + 18 = 93.
for (const [k, topic] of topics.filter(({ vote }) => vote).entries()) haveVoted(topic.id, 124 + k * 40, 75 + k * 9)

const joined = (time: string) => time.replace(' ', 'T')
type Images = (pictures: string[]) => Topic['discussImage']
/** Each list writes the pictures in its own way. */
const plainly: Images = pictures => (pictures.length > 1 ? pictures : (pictures[0] ?? ''))
/**
 * No pictures gives an empty string rather than "[]", and a single picture still becomes a JSON
 * array, unlike in `plainly`.
 */
const asJson: Images = pictures => (pictures.length ? JSON.stringify(pictures) : '')
const byCommas: Images = pictures => pictures.join(',')

/**
 * Calls itself for a forwarded topic, with the same reader and picture style, and stops at a topic
 * that forwards nothing. The counts are worked out at each call, so they follow later likes and
 * remarks.
 */
function shown(topic: KeptTopic, to: Member, images: Images): Topic {
  const { name, image } = faceOf(topic.by)
  const reader = accountOf(to)
  return {
    id: topic.id,
    userId: topic.by,
    userName: name,
    userImage: image,
    time: joined(topic.time),
    discussTitle: topic.title,
    discussContent: topic.text,
    discussImage: images(topic.pictures),
    discussType: topic.type,
    discussHeat: topic.heat,
    title: topic.joins,
    vote: topic.vote,
    voteTitle: topic.voteTitle,
    voteYes: topic.voteYes,
    voteNo: topic.voteNo,
    relation: isFollowing(reader, topic.by) ? 1 : 0,
    praise: likes(topic, reader) ? 1 : 0,
    praiseSize: likeCount(topic),
    browseSize: topic.seen,
    commentSize: topic.remarks.length,
    sharedSize: topic.forwards,
    sharedDiscuss: topic.forwarded ? shown(topic.forwarded, to, images) : null,
    circleId: topic.circleId,
    circleName: circleNameOf(topic),
    state: topic.state,
    images: facesBelow(topic),
  }
}
/**
 * Closed topics are dropped before paging; filtering afterwards would leave pages with gaps.
 */
const page = (user: Member, found: KeptTopic[], pageSize: string, images = plainly) =>
  pageOf(found.filter(isOpen), pageSize).map(topic => shown(topic, user, images))
/**
 * `toSorted` makes a copy. Sorting in place would lose the order of the shared array that other
 * lists rely on.
 */
const loudest = (some: KeptTopic[]) => some.toSorted((a, b) => b.seen - a.seen)

answer(allTopics, ({ user, fields: { pageSize } }) => page(user, topics, pageSize))
answer(recommendedTopics, ({ user, fields: { pageSize } }) =>
  page(user, mostTalked(topics.filter(({ pictures }) => pictures.length)), pageSize),
)
// Matches when either name begins with the other, so 杭州 finds 杭州市 and the reverse. An empty `city`
// in the request finds nothing. The '-' stands in for a topic without a city: every string starts
// with an empty one, so such topics would otherwise match everywhere.
answer(topicsNear, ({ user, fields: { pageSize, city } }) =>
  page(
    user,
    topics.filter(topic => city && (topic.city.startsWith(city) || city.startsWith(topic.city || '-'))),
    pageSize,
  ),
)
answer(topicsFollowed, ({ user, fields: { pageSize } }) =>
  page(
    user,
    topics.filter(({ by }) => isFollowing(accountOf(user), by)),
    pageSize,
  ),
)
answer(topicsOfType, ({ user, fields: { pageSize, type } }) =>
  page(
    user,
    topics.filter(topic => topic.type === type),
    pageSize,
  ),
)
// Without a `heatTitle` every topic that has a theme qualifies; with one, the theme must be equal
// to it.
answer(hotTopics, ({ user, fields: { pageSize, heatTitle } }) =>
  page(user, loudest(topics.filter(({ theme }) => theme && (!heatTitle || theme === heatTitle))), pageSize),
)
answer(roastTopics, ({ user, fields: { pageSize } }) =>
  page(user, loudest(topics.filter(({ heat }) => heat === '吐槽')), pageSize),
)
answer(searchTopics, ({ user, fields: { pageSize, where } }) =>
  page(user, topics.filter(saying(where)), pageSize, byCommas),
)
answer(topicsOfCircle, ({ user, fields: { pageSize, circleId } }) =>
  page(
    user,
    topics.filter(topic => topic.circleId === circleId),
    pageSize,
    asJson,
  ),
)
answer(relatedTopics, ({ user, fields: { type, id } }) =>
  page(user, topics.filter(topic => topic.type === type && topic.id !== id && topic.title).slice(0, 3), '1'),
)
/**
 * Doesn't go through `page`, so authors also see those of their topics that `isOpen` would hide,
 * and `total` counts them too.
 */
const own = (user: Member) => topics.filter(({ by }) => by === accountOf(user))
answer(myTopics, ({ user, fields: { pageSize } }) => ({
  total: own(user).length,
  getList: pageOf(own(user), pageSize).map(topic => shown(topic, user, asJson)),
}))
answer(listStatistics, ({ user }) => {
  const me = accountOf(user)
  // Likes are summed over the member's topics and articles together; likes on their remarks are
  // not part of the sum.
  const mine = [...topics, ...articles].filter(({ by }) => by === me)
  return {
    follow: followedBy(me).length,
    beFollow: followersOf(me).length,
    praiseSize: mine.reduce((sum, post) => sum + likeCount(post), 0),
  }
})

/**
 * `String` lets an id that arrives as a number match the stored text. A missing topic and one the
 * member may not read get the same refusal, so the answer doesn't tell them apart. Callers use the
 * result unchecked, which relies on `refuse` throwing.
 */
function find(topicId: string, user: Member) {
  const topic = topics.find(({ id }) => id === String(topicId))
  return topic && mayRead(topic, user) ? topic : refuse('该话题已删除')
}
answer(topicDetails, ({ user, fields: { discussId } }) => shown(find(discussId, user), user, asJson))
answer(seeTopic, ({ user, fields: { discussId } }) => {
  find(discussId, user).seen++
  return null
})
// One request both likes and unlikes: it sets the opposite of the present state and answers with
// the new count.
answer(likeTopic, ({ user, fields: { id } }) => {
  const topic = find(id, user)
  setLike(topic, accountOf(user), !likes(topic, accountOf(user)))
  return likeCount(topic)
})
/**
 * Blank vote and theme fields for new topics. It must be spread before the real values, since
 * later keys win: `saveTopic` overrides the vote fields but leaves the theme empty.
 */
const nothing = { theme: '', vote: 0, voteTitle: '', voteYes: '', voteNo: '' }
// The new topic keeps a reference to the original, not a copy. Later likes and remarks on the
// original therefore show inside the forward, and the forward still has it after it is removed
// from `topics`.
answer(forwardTopic, ({ user, fields: { discussId, discussContent } }) => {
  const forwarded = find(discussId, user)
  forwarded.forwards++
  topics.unshift({
    ...newPost(accountOf(user)),
    ...nothing,
    title: '',
    text: wordsOf(discussContent),
    pictures: [],
    type: forwarded.type,
    heat: '',
    joins: '',
    forwarded,
  })
  earn(user, 'forward')
  return null
})
answer(saveTopic, ({ user, fields: topic }) => {
  if (!user.phone) refuse('请先登录')
  if (!topic.discussTitle || !topic.discussType || !topic.discussContent) refuse('内容未填完整！')
  const { vote, voteTitle, voteYes, voteNo, circleId, city } = topic
  // The form brings at most one picture, which is wrapped in an array because topics keep a list;
  // no picture gives an empty list.
  topics.unshift({
    ...newPost(accountOf(user)),
    ...nothing,
    title: topic.discussTitle,
    text: topic.discussContent,
    pictures: topic.discussImage ? [topic.discussImage] : [],
    type: topic.discussType,
    heat: topic.discussHeat,
    joins: topic.title,
    vote,
    voteTitle,
    voteYes,
    voteNo,
    circleId,
    city,
  })
  return earn(user, 'post')
})
// The body is the bare id. Id and author are tested together, so someone else's topic is refused
// just like a missing one, and `splice` never gets -1, which would remove the last topic.
answer(deleteTopic, ({ user, fields: id }) => {
  const at = topics.findIndex(topic => topic.id === String(id) && topic.by === accountOf(user))
  if (at < 0) refuse('没有找到这个话题')
  topics.splice(at, 1)
  return null
})

// ---- Comments

function face(one: Remark, to: Member) {
  // Shared by comments and replies. `praise` is for the reader, `praiseSize` for everyone.
  const { name, image } = faceOf(one.by)
  return {
    id: one.id,
    userId: one.by,
    userName: name,
    userImage: image,
    time: joined(one.time),
    praise: likes(one, accountOf(to)) ? 1 : 0,
    praiseSize: one.likes.length,
  }
}
/**
 * `to` on the remark is the member being answered; without it the name stays empty and the reply
 * belongs to the comment as a whole.
 */
const reply = (one: Remark, { id }: Remark, topic: KeptTopic, to: Member): TopicReply => ({
  ...face(one, to),
  commentId: id,
  discussId: topic.id,
  beRepliedName: one.to ? faceOf(one.to).name : '',
  sonCommentContent: one.text,
  sonCommentImage: one.picture,
})
answer(topicComments, ({ user, fields: { discussId, pageSize } }) => {
  const topic = find(discussId, user)
  // `time` comes after the spread on purpose: it replaces the form with a "T" that `face` gives by
  // the plain stored one. Only the first three replies travel along, while `listSize` counts them
  // all, so a comment with eight replies sends three and says 8.
  return pageOf(topic.remarks, pageSize).map((one): TopicComment => ({
    ...face(one, user),
    time: one.time,
    discussId: topic.id,
    commentContent: one.text,
    commentImage: one.picture,
    list: one.replies.slice(0, 3).map(son => reply(son, one, topic, user)),
    listSize: one.replies.length,
  }))
})
const thread = (topic: KeptTopic, commentId: string) =>
  topic.remarks.find(({ id }) => id === String(commentId)) ?? refuse('评论已删除')
// Here the client also chooses the third argument of `pageOf`, which the other lists in this code
// leave out.
answer(topicReplies, ({ user, fields: { discussId, commentId, pageSize, pageCount } }) => {
  const topic = find(discussId, user)
  const comment = thread(topic, commentId)
  return pageOf(comment.replies, pageSize, Number(pageCount)).map(son => reply(son, comment, topic, user))
})
// Comments go in at the front, so the newest is read first. Replies in `replyOnTopic` are pushed
// at the end instead, so that a conversation reads downwards.
answer(commentOnTopic, ({ user, fields: { discussId, commentContent, commentImage } }) => {
  const text = wordsOf(commentContent)
  find(discussId, user).remarks.unshift(remark(accountOf(user), text, { picture: commentImage }))
  return earn(user, 'comment')
})
answer(replyOnTopic, ({ user, fields }) => {
  const { replies } = thread(find(fields.discussId, user), fields.commentId)
  const text = wordsOf(fields.sonCommentContent)
  replies.push(remark(accountOf(user), text, { picture: fields.sonCommentImage, to: fields.beRepliedId }))
  return earn(user, 'comment')
})
/**
 * `findRemark` looks up comments and replies alike, so both like requests share this toggle.
 */
function turnLike(user: Member, discussId: string, id: string) {
  const { found } = findRemark(find(discussId, user), id) ?? refuse('评论已删除')
  setLike(found, accountOf(user), !likes(found, accountOf(user)))
  return found.likes.length
}
answer(likeTopicComment, ({ user, fields: { discussId, commentId } }) => turnLike(user, discussId, commentId))
answer(likeTopicReply, ({ user, fields: { discussId, sonId } }) => {
  // The count is read before the toggle because the message depends on its direction: from 4 to 5
  // says liked, from 5 to 4 says withdrawn.
  const before = findRemark(find(discussId, user), sonId)?.found.likes.length ?? 0
  const count = turnLike(user, discussId, sonId)
  return say(count > before ? '点赞成功' : '已取消点赞', count)
})
/**
 * The request names only the remark, so its topic has to be searched for. When none holds it,
 * `dropRemark` receives undefined and has to deal with that; whether the member may delete it is
 * left to that function as well.
 */
function drop(user: Member, id: string) {
  const topic = topics.find(one => findRemark(one, id))
  return dropRemark(user, topic && findRemark(topic, id), false)
}
answer(deleteTopicComment, ({ user, fields: id }) => drop(user, id))
answer(deleteTopicReply, ({ user, fields: { ids } }) => drop(user, ids))

// Each row is one like, with the liker's face and the id of the topic that was liked.
answer(topicLikes, ({ user, fields: { pageSize } }) =>
  pageOf(likesReceived(topics, user), pageSize).map(({ by, time, post }) => {
    const { name, image } = faceOf(by)
    return { userName: name, userImage: image, time, discussId: post.id }
  }),
)
