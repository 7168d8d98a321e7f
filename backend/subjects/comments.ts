/** Comments on shops and their workers, and the likes they get. */
import {
  cancelPraise,
  commentCensus,
  dotPraise,
  insertComment,
  selectAdd,
  selectBad,
  selectMer,
  selectPicture,
  selectPraise,
  selectReply,
  userSelectWor,
  verdict,
} from '@/subjects/comments/api'
import { scenes } from './banners'
import { desk } from '../desk'
import { members, type Member } from '../members'
import { answer, pageOf, refuse } from '../wire'
import { credit } from './points'
import { evaluationsOf, scoresOf, type Evaluation } from '../world/comments'
import { shops } from '../world/shops'
import { workerOf } from '../world/staff'
import { moment } from '../world/times'
import { inService, workOf } from './workorders'

const isGood = (e: Evaluation) => verdict(e.serviceStar) === '好评'
const isBad = (e: Evaluation) => verdict(e.serviceStar) === '差评'
const isReplied = (e: Evaluation) => !!e.storeReply
const isContinued = (e: Evaluation) => !!e.addComment
const isPictured = (e: Evaluation) => !!e.picture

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
  return { list: all.length ? [counts] : null, total: all.length }
})

answer(selectMer, ({ user, fields: { storeId, pageSize } }) => {
  const all = evaluationsOf(storeId)
  return {
    list: pageOf(all, pageSize).map(comment => shownTo(user, comment)),
    total: all.length,
    praiseRate: all.length ? Math.round((all.filter(isGood).length / all.length) * 100) : 0,
    comCastVO: scoresOf(storeId),
  }
})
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
answer(dotPraise, ({ user, fields: comId }) => {
  const comment = find(comId)
  if (comment.likedBy.has(user.id)) refuse('您已经点过赞了')
  comment.likedBy.add(user.id)
  comment.praise++
  return null
})
answer(cancelPraise, ({ user, fields: comId }) => {
  const comment = find(comId)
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
answer(insertComment, ({ user, fields }) => {
  const work = workOf(user, fields.orderId)
  if (inService(work)) refuse('订单完成后才能评价')
  if (work.evaluated) refuse('您已评价过这个订单')
  if (!fields.busComment.trim()) refuse('请输入评价内容！')
  const { storeId, workerId = '' } = work.order
  const all = evaluationsOf(storeId)
  const { serviceStar, worStar, artisticStar, ambientStar, busComment, worComment, picture, label } = fields
  all.unshift({
    comId: `${storeId}8${String(all.length).padStart(2, '0')}`,
    storeId,
    userId: user.id,
    identity: 0,
    userName: user.nickname,
    userImage: user.avatar,
    serviceStar,
    worStar,
    artisticStar,
    ambientStar,
    time: moment(0, 'T'),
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
  })
  const worker = workerOf(workerId)
  if (worker && fields.worPraise) worker.praise++
  work.evaluated = true
  const stars = [serviceStar, worStar, artisticStar, ambientStar]
  credit(user, 6, { integral: stars.every(star => star === 5) ? 15 : 10 })
  return null
})

/** What the app's own users have written, for the shops to answer. */
desk('评价', () =>
  shops
    .flatMap(({ store }) => evaluationsOf(store.id))
    .filter(({ userId }) => members.some(({ id }) => id === userId))
    .map(comment => ({
      id: comment.comId,
      text: `${comment.userName}：${comment.busComment}`,
      steps: {
        回复: comment.storeReply
          ? undefined
          : () => Object.assign(comment, { storeReply: '感谢您的评价，期待下次光临！', replyTime: moment(0, 'T') }),
      },
    })),
)
