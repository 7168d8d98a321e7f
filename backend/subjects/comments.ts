/** Comments on shops and their workers, and the likes they get. */
import {
  cancelPraise,
  commentCensus,
  dotPraise,
  selectAdd,
  selectBad,
  selectMer,
  selectPicture,
  selectPraise,
  selectReply,
  userSelectWor,
  verdict,
} from '@/subjects/comments/api'
import type { Member } from '../members'
import { answer, pageOf, refuse } from '../wire'
import { evaluationsOf, scoresOf, type Evaluation } from '../world/comments'
import { workerOf } from '../world/staff'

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
