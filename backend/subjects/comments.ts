/** Comments on shops and their workers, and the likes they get. */
import './past-works' // fills the world first: some of that work was evaluated
import {
  cancelPraise,
  commentCensus,
  deleteEvaluation,
  dotPraise,
  insertComment,
  ownEvaluations,
  selectAdd,
  selectBad,
  selectMer,
  selectPicture,
  selectPraise,
  selectReply,
  updateAddComment,
  userSelectWor,
  verdict,
  type NewComment,
} from '@/subjects/comments/api'
import { scenes } from './banners'
import { readTime } from '@/wire/times'
import { desk } from '../desk'
import { demo, type Member } from '../members'
import { drawn } from '../pictures'
import { answer, pageOf, refuse, seed } from '../wire'
import { credit } from './points'
import { evaluationsOf, scoresOf, type Evaluation } from '../world/comments'
import { shopOf } from '../world/shops'
import { workerOf } from '../world/staff'
import { moment } from '../world/times'
import { inService, workOf, worksOf, type Work } from './workorders'

const isGood = (e: Evaluation) => verdict(e.serviceStar) === '好评'
const isBad = (e: Evaluation) => verdict(e.serviceStar) === '差评'
const isReplied = (e: Evaluation) => !!e.storeReply
const isContinued = (e: Evaluation) => !!e.addComment
const isPictured = (e: Evaluation) => !!e.picture

/**
 * Swaps the set of likers for a single flag about this user; a Set would turn into an empty object
 * in JSON. The spread also reads the userName and userImage getters, so the copy holds their
 * current values.
 */
const shownTo = (user: Member, { likedBy, ...comment }: Evaluation) => ({ ...comment, ifLike: likedBy.has(user.id) })

answer(commentCensus, ({ fields: { store } }) => {
  const all = evaluationsOf(store)
  const count = (holds: (e: Evaluation) => boolean) => all.filter(holds).length
  const counts = {
    storeId: store,
    wellSize: count(isGood),
    notWellSize: count(isBad),
    replySize: count(isReplied),
    addSize: count(isContinued),
    pictureSize: count(isPictured),
    res: 0,
  }
  // A shop without comments gets null in place of a row of zeros.
  return { list: all.length ? [counts] : null, total: all.length }
})

// The total and praiseRate are taken from all the shop's comments, whatever the page size. With 7
// good ones out of 9 the rate is 78; with none it is 0, which avoids dividing by zero.
answer(selectMer, ({ user, fields: { storeId, pageSize } }) => {
  const all = evaluationsOf(storeId)
  return {
    list: pageOf(all, pageSize).map(comment => shownTo(user, comment)),
    total: all.length,
    praiseRate: all.length ? Math.round((all.filter(isGood).length / all.length) * 100) : 0,
    comCastVO: scoresOf(storeId),
  }
})
// The five filtered lists differ only in their predicate, so one handler serves them. These are
// the same predicates that commentCensus counts with, which keeps the numbers and the lists in
// step.
for (const [endpoint, holds] of [
  [selectPraise, isGood],
  [selectBad, isBad],
  [selectReply, isReplied],
  [selectAdd, isContinued],
  [selectPicture, isPictured],
] as const)
  answer(endpoint, ({ user, fields: { storeId, pageSize } }) => ({
    list: pageOf(evaluationsOf(storeId).filter(holds), pageSize).map(comment => shownTo(user, comment)),
  }))

/** A comment's id is its shop's, "8" and its number. */
const find = (comId: string) => evaluationsOf(comId.slice(0, -3)).find(e => e.comId === comId) ?? refuse('评论已删除')
// likedBy and praise have to change together: the set tells who has liked, the number is what gets
// shown. The check comes first because adding to a Set twice goes unnoticed while the number would
// still rise.
answer(dotPraise, ({ user, fields: comId }) => {
  const comment = find(comId)
  if (comment.likedBy.has(user.id)) refuse('您已经点过赞了')
  comment.likedBy.add(user.id)
  comment.praise++
  return null
})
answer(cancelPraise, ({ user, fields: comId }) => {
  const comment = find(comId)
  // Set.delete is true only if the user was in the set, so cancelling a like that was never given
  // leaves the number alone.
  if (comment.likedBy.delete(user.id)) comment.praise--
  return null
})

answer(userSelectWor, ({ fields: { worId, pageSize } }) => {
  const all = evaluationsOf(workerOf(worId)?.storeId ?? '').filter(e => e.worId === worId)
  return {
    list: pageOf(all, pageSize).map(({ userImage, userName, time, worStar, label, worComment }) => ({
      userImage,
      userName,
      time: time.replace('T', ' '),
      worStar,
      label,
      comment: worComment,
    })),
    total: all.length,
  }
})

scenes.set('satisfied', ['技术过硬', '耐心讲解', '动作利落', '不推销', '准时', '旧件交还'])
scenes.set('notSatisfied', ['等待较久', '沟通不清楚', '推销项目', '价格有出入', '返工'])

// ---- What the app's own users write

interface Own {
  comType: string
  comment: Evaluation
}
/** The latest first. */
const written: Own[] = []

type Said = Omit<NewComment, 'orderId' | 'busRes' | 'worRes' | 'serId' | 'worPraise'>
/**
 * Puts one new comment into both the shop's list and written. It checks nothing itself: callers
 * make sure that the work may be evaluated. The offset in minutes counts from now, negative for
 * the past.
 */
function write(user: Member, work: Work, said: Said, minutes = 0) {
  const { serviceStar, worStar, artisticStar, ambientStar, busComment, worComment, picture, label, comType } = said
  const { storeId, workerId = '' } = work.order
  const all = evaluationsOf(storeId)
  // Takes the highest number in use plus one, not the length of the list, since comments can be
  // deleted. With 00, 01 and 02 and then 01 removed, the length would give 02 again, while this
  // gives 03. For an empty list the -1 leads to 00.
  const numbers = all.map(({ comId }) => Number(comId.slice(-2)))
  const comment: Evaluation = {
    comId: `${storeId}8${String(Math.max(-1, ...numbers) + 1).padStart(2, '0')}`,
    storeId,
    userId: user.id,
    identity: 0,
    // Getters, so that a later change of nickname or avatar shows in comments already written.
    get userName() {
      return user.nickname
    },
    get userImage() {
      return user.avatar
    },
    serviceStar,
    worStar,
    artisticStar,
    ambientStar,
    time: moment(minutes, 'T'),
    busComment,
    picture,
    storeReply: null,
    replyTime: null,
    addComment: null,
    addTime: null,
    praise: 0,
    likedBy: new Set(),
    worId: workerId,
    label,
    worComment,
  }
  // Keeps the shop's list newest first even for a comment dated in the past: it goes before the
  // first older one, or to the end if none is older. Times in one fixed format compare correctly
  // as strings.
  const place = all.findIndex(({ time }) => time < comment.time)
  all.splice(place < 0 ? all.length : place, 0, comment)
  // The same object sits in both lists, so a like, a reply or a follow-up made through one is seen
  // through the other. Unlike the shop's list, this one is not sorted by time: each new entry
  // simply goes to the front.
  written.unshift({ comType: comType ? '满意' : '不满意', comment })
  work.evaluated = true
  return comment
}
// All refusals come before write, so a refused evaluation leaves no comment, no points and no
// praise behind. write marks the work as evaluated, which makes a second attempt fail.
answer(insertComment, ({ user, fields }) => {
  const work = workOf(user, fields.orderId)
  if (inService(work)) refuse('订单完成后才能评价')
  if (work.evaluated) refuse('您已评价过这个订单')
  if (!fields.busComment.trim()) refuse('请输入评价内容！')
  const { worId } = write(user, work, fields)
  const worker = workerOf(worId)
  if (worker && fields.worPraise) worker.praise++
  const stars = [fields.serviceStar, fields.worStar, fields.artisticStar, fields.ambientStar]
  // Full marks in all four ratings earn 15; a single 4 among them brings it down to 10.
  credit(user, 6, { integral: stars.every(star => star === 5) ? 15 : 10 })
  return null
})

/**
 * Changes the comment in place, so both lists show the reply. Used by the seed with a past offset
 * and by the desk with the present time.
 */
const reply = (comment: Evaluation, minutes = 0) =>
  Object.assign(comment, { storeReply: '感谢您的评价，期待下次光临！', replyTime: moment(minutes, 'T') })

seed(() => {
  const said: [stars: number, text: string, label: string, pictures: string[]][] = [
    [
      5,
      '小保养一个小时就好，机油当面开封，旧机滤也给我看了。',
      '技术过硬,耐心讲解',
      ['机油', '滤芯', '保养', '轮胎', '雨刮'],
    ],
    [4, '刹车片换完脚感好多了，就是周末人多，等了四十分钟。', '动作利落', ['刹车', '轮胎']],
    [2, '约好十点，十一点才开始做。', '等待较久,沟通不清楚', []],
    [5, '四轮定位给了前后两张数据单，方向不跑偏了。', '', ['定位']],
    [3, '空调洗得干净，价格比电话里说的多了三十块。', '价格有出入', []],
  ]
  const works = worksOf(demo).filter(work => work.evaluated)
  // Goes from the last work to the first because write puts each entry at the front of written,
  // which thus ends up in the order of works.
  works.toReversed().forEach((work, k) => {
    const [stars, busComment, label, pictures] = said[k % said.length]!
    const rated = { serviceStar: stars, worStar: stars, artisticStar: stars, ambientStar: stars }
    const picture = pictures.map(name => drawn('service', name)).join(',')
    // Only 1 and 2 stars count as dissatisfied here; the seeded 3-star comment gets comType 1 and
    // is stored as 满意.
    const opinion = { ...rated, busComment, worComment: '', label, picture, comType: stars > 2 ? 1 : 0 } as const
    // Dates the comment 300 minutes after the work was finished. Work finished ten days ago gives
    // -14400 + 300 = -14100, its reply comes at -13400 and the follow-up to a 2-star comment at
    // -5100.
    const minutes = (readTime(work.order.fulfilTime!) - Date.now()) / 60_000 + 300
    const comment = write(demo, work, opinion, minutes)
    // The 4-star comments stay without a reply, which leaves the desk something to answer.
    if (stars !== 4) reply(comment, minutes + 700)
    if (stars === 2)
      Object.assign(comment, { addComment: '店长道了歉，又补做了一次。', addTime: moment(minutes + 9000, 'T') })
  })
})

const ownOf = (user: Member) => written.filter(({ comment }) => comment.userId === user.id)
/**
 * Searches only the user's own comments, so nobody can add to or delete another's. The text is
 * also passed as state, the field in which the two endpoints that call this report their result.
 */
const findOwn = (user: Member, id: string) =>
  ownOf(user).find(({ comment }) => comment.comId === id) ?? refuse('评论已删除', { state: '评论已删除' })
answer(ownEvaluations, ({ user, fields: { pageSize } }) => {
  const all = ownOf(user)
  return {
    total: all.length,
    getList: pageOf(all, pageSize, 4).map(({ comType, comment }) => {
      const { store } = shopOf(comment.storeId)!
      const worName = workerOf(comment.worId)?.name ?? ''
      const [storeImage = ''] = store.plaque.split(',')
      // The spread would carry the set of likers along; JSON leaves out a key whose value is
      // undefined.
      return { ...comment, likedBy: undefined, comType, worName, storeName: store.name, storeImage }
    }),
  }
})
answer(updateAddComment, ({ user, fields }) => {
  const { comment } = findOwn(user, fields.id)
  if (comment.addComment) refuse('已经追评过了', { state: '已经追评过了' })
  Object.assign(comment, { addComment: fields.comment, addTime: moment(0, 'T') })
  return { state: '追评成功' }
})
// The comment has to leave both lists, or it would live on in the shop's page or among the user's
// own. The work stays marked as evaluated, so the order can't be evaluated anew.
answer(deleteEvaluation, ({ user, fields: { comIds } }) => {
  const own = findOwn(user, comIds)
  const all = evaluationsOf(own.comment.storeId)
  all.splice(all.indexOf(own.comment), 1)
  written.splice(written.indexOf(own), 1)
  return { state: '删除成功' }
})

// The step is undefined once there is a reply, so a shop answers a comment at most once from here.
desk('评价', () =>
  written.map(({ comment }) => ({
    id: comment.comId,
    text: `${comment.userName}：${comment.busComment}`,
    steps: { 回复: comment.storeReply ? undefined : () => reply(comment) },
  })),
)
