/** Who follows whom. */
import { beFollowOptime, listFollowed, listFollowers, startFollowing, stopFollowing } from '@/subjects/follows/api'
import type { ImAccountId } from '@/subjects/chat/api'
import { desk } from '../desk'
import { demo, members, type Member } from '../members'
import { profileOf } from '../messaging'
import { answer, pageOf, refuse } from '../wire'
import { accountNamed, faceOf, some } from '../world/posts'
import { moment } from '../world/times'
import { accountOf, countMessages } from './chat'

/**
 * Both sides are account ids, made of a user id and an identity joined by an underscore. The lists
 * below split them again.
 */
interface Follow {
  by: ImAccountId
  whom: ImAccountId
  time: string
}
/** The latest first. */
const follows: Follow[] = []
export const isFollowing = (by: ImAccountId, whom: ImAccountId) => follows.some(f => f.by === by && f.whom === whom)
export const followedBy = (by: ImAccountId) => follows.filter(f => f.by === by)
export const followersOf = (whom: ImAccountId) => follows.filter(f => f.whom === whom)
/**
 * Following twice changes nothing: the first entry and its time remain, so each pair is in the
 * list once at most.
 */
function follow(by: ImAccountId, whom: ImAccountId, time = moment()) {
  if (!isFollowing(by, whom)) follows.unshift({ by, whom, time })
}

const me = accountOf(demo)
// The earliest is added first, since follow puts each new one in front. The last of them dates
// from 2900 minutes ago.
some(14, 2).forEach((whom, k, all) => follow(me, whom, moment(-(all.length - k) * 2900)))
// The last three come out at 2700, 1400 and 100 minutes ago. The demo member last looked 1560
// minutes ago, so the latter two count as new.
some(12, 5).forEach((by, k, all) => follow(by, me, moment(-(all.length - k) * 1300 + 1200)))
follow(accountNamed('周骁'), me, moment(-50))

/** When members have last looked at their new followers. */
const looked = new Map<string, string>([[demo.id, moment(-26 * 60)]])
/**
 * Times are compared as text. For a member who has never looked, the empty string sorts before
 * every time and all followers count as new.
 */
const fresh = (who: Member) =>
  followersOf(accountOf(who)).filter(({ time }) => time > (looked.get(who.id) ?? '')).length
countMessages(who => ({ beFollow: fresh(who) }))
answer(beFollowOptime, ({ user }) => {
  // Sets the count back to nothing, as only later followers are counted from now on.
  looked.set(user.id, moment())
  return null
})

answer(startFollowing, ({ user, fields: { beConcerned, beIdentity } }) => {
  const whom = `${beConcerned}_${beIdentity}`
  if (!user.phone) refuse('请先登录')
  if (whom === accountOf(user)) refuse('不能关注自己哦')
  if (!profileOf(whom)) refuse('该用户已注销')
  follow(accountOf(user), whom)
  return null
})
answer(stopFollowing, ({ user, fields: { beConcerned, beIdentity } }) => {
  // Nothing happens when there is no such entry, so stopping twice is no error.
  const at = follows.findIndex(f => f.by === accountOf(user) && f.whom === `${beConcerned}_${beIdentity}`)
  if (at >= 0) follows.splice(at, 1)
  return null
})
answer(listFollowed, ({ user, fields: { pageSize } }) =>
  pageOf(followedBy(accountOf(user)), pageSize).map(({ whom, time }) => {
    const [beConcerned = '', beIdentity = ''] = whom.split('_')
    const { name, image } = faceOf(whom)
    return { beConcerned, beIdentity: Number(beIdentity), beConcernedName: name, beConcernedImage: image, time }
  }),
)
answer(listFollowers, ({ user, fields: { pageSize } }) =>
  pageOf(followersOf(accountOf(user)), pageSize).map(({ by, time }) => {
    const [userId = '', identity = ''] = by.split('_')
    const { name, image } = faceOf(by)
    // 2 when both follow each other, 1 when only the other one does.
    const relation = isFollowing(accountOf(user), by) ? 2 : 1
    return { userId, identity: Number(identity), userName: name, userImage: image, relation, time }
  }),
)

desk('车友关注', () =>
  members
    .filter(({ phone }) => phone)
    .flatMap(who => {
      // Takes the first account that doesn't follow this member yet, so each use of the step
      // brings in another. When none is left, the member's row goes away.
      const next = some(30, 1).find(by => !isFollowing(by, accountOf(who)))
      const text = `${who.nickname}：${followersOf(accountOf(who)).length} 位粉丝`
      return next ? [{ id: who.id, text, steps: { 关注: () => follow(next, accountOf(who)) } }] : []
    }),
)
