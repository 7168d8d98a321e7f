/*
 * Runs the question board: members ask, answer, like, adopt and report, and the desk lets other
 * car owners reply. The handlers work on the shared `questions` list, newest first, where each
 * question carries its answers in `remarks`. Requests that name a question go through `find`,
 * which also checks that the member may read it, while those that name only an answer go through
 * `holder`. A reward leaves the asker's points when the question is saved; adopting an answer
 * passes it on, and deleting the question without an adopted answer returns it.
 */
import { reportAnswer } from '@/subjects/posts/api'
import {
  adoptAnswer,
  allAnswers,
  allQuestions,
  commonQuestions,
  deleteAnswer,
  deleteQuestion,
  hotAnswers,
  likeAnswer,
  likeQuestion,
  myQuestions,
  questionDetails,
  saveAnswer,
  saveQuestion,
  type Answer,
  type Question,
} from '@/subjects/questions/api'
import { desk } from '../desk'
import type { Member } from '../members'
import { answer, pageOf, refuse } from '../wire'
import { faceOf, likes, newPost, remark, setLike, some, type Remark } from '../world/posts'
import { questions, type KeptQuestion } from '../world/questions'
import { accountOf, memberBehind } from './chat'
import { isFollowing } from './follows'
import { givePoints, pointsOf, takePoints } from './points'
import { circleNameOf, complain, earn, isOpen, likeCount, mayRead, wordsOf } from './posts'
import { haveVoted } from './votes'

// k counts only the questions with a vote: the first gets 23 and 16, the second 34 and 21.
for (const [k, { id }] of questions.filter(({ vote }) => vote).entries()) haveVoted(id, 23 + k * 11, 16 + k * 5)

/**
 * Sorts a copy, so `remarks` keeps its own order. The sort is stable: of two answers with equal
 * likes, the one that stands first in `remarks` wins.
 */
const hottest = (answers: Remark[]) => answers.toSorted((a, b) => b.likes.length - a.likes.length)
/** The answer that lists show: the adopted one, else the one that most people like. */
const shownAnswer = ({ remarks, adopted }: KeptQuestion) =>
  remarks.find(({ id }) => id === adopted) ?? hottest(remarks)[0]

/**
 * Builds the row for one reader: `relation` and `praise` depend on `to`, the rest is the same for
 * everybody. A missing picture is sent as the word "null", but a missing adopted answer as a real
 * null.
 */
function shown(question: KeptQuestion, to: Member): Question {
  const { by, remarks, adopted, vote, voteTitle, voteYes, voteNo, time, circleId, city, reward, state } = question
  const { name, image } = faceOf(by)
  const first = shownAnswer(question)
  return {
    id: question.id,
    userId: by,
    userName: name,
    userImage: image,
    time,
    consultTitle: question.title,
    consultContent: question.text,
    consultImage: question.picture || 'null',
    consultType: question.tag,
    circleId,
    circleName: circleNameOf(question),
    city,
    reward,
    adopt: adopted || null,
    relation: isFollowing(accountOf(to), by),
    praise: likes(question, accountOf(to)) ? 1 : 0,
    praiseSize: likeCount(question),
    commentSize: remarks.length,
    browseSize: question.seen,
    comment: first ? { commentContent: first.text, yes: first.id === adopted } : null,
    state,
    vote,
    voteTitle,
    voteYes,
    voteNo,
  }
}
/**
 * `total` counts all that was found, not just the rows on this page.
 */
const page = (user: Member, found: KeptQuestion[], pageSize: string) => ({
  getList: pageOf(found, pageSize).map(question => shown(question, user)),
  total: found.length,
})
answer(allQuestions, ({ user, fields: { pageSize } }) => page(user, questions.filter(isOpen), pageSize))
// Leaves out questions that nobody has answered and puts the most viewed first. The sorting works
// on a copy, so the shared list stays in order of time.
answer(commonQuestions, ({ user, fields: { pageSize } }) => {
  const answered = questions.filter(question => isOpen(question) && question.remarks.length)
  return page(
    user,
    answered.toSorted((a, b) => b.seen - a.seen),
    pageSize,
  )
})
// Does not ask `isOpen`, so members find their own questions here in whatever state they are.
answer(myQuestions, ({ user, fields: { pageSize } }) =>
  page(
    user,
    questions.filter(({ by }) => by === accountOf(user)),
    pageSize,
  ),
)

/**
 * A question that the member may not read gets the same refusal as one that does not exist.
 * Callers rely on `refuse` not returning.
 */
function find(id: string, user: Member) {
  const question = questions.find(one => one.id === id)
  return question && mayRead(question, user) ? question : refuse('该问答已删除')
}
answer(questionDetails, ({ user, fields: { id } }) => {
  const question = find(id, user)
  // Counted before the row is built, so the number sent already includes this visit.
  question.seen++
  return shown(question, user)
})
answer(likeQuestion, ({ user, fields: { id } }) => {
  const question = find(id, user)
  // Liking is a switch: a second request takes the like back.
  setLike(question, accountOf(user), !likes(question, accountOf(user)))
  return null
})
answer(saveQuestion, ({ user, fields: asked }) => {
  if (!user.phone) refuse('请先登录')
  const { consultTitle, consultContent, consultImage = '', circleId, city, consultType } = asked
  // Either a title or a text is enough; only a question without both is refused.
  if (!consultTitle && !consultContent) refuse('内容未填完整')
  // A missing or unreadable reward counts as 0. "2.5" and "-3" do parse, so the next line has to
  // refuse them, along with more points than the member has.
  const reward = Number(asked.reward) || 0
  if (reward < 0 || !Number.isInteger(reward) || reward > pointsOf(user)) refuse('悬赏积分超出可用积分')
  // Taken at once, so the same points cannot be promised for two questions.
  takePoints(user, reward)
  const { vote, voteTitle, voteYes, voteNo } = asked
  // The empty `adopted` means that no answer has been chosen yet, and `adoptAnswer` and
  // `deleteQuestion` test for just that.
  questions.unshift({
    ...newPost(accountOf(user)),
    title: consultTitle,
    text: consultContent,
    picture: consultImage,
    tag: consultType,
    reward,
    adopted: '',
    circleId,
    city,
    vote,
    voteTitle,
    voteYes,
    voteNo,
  })
  return earn(user, 'question')
})
answer(deleteQuestion, ({ user, fields: { id } }) => {
  // The author is part of the search, so the question of another member counts as not found.
  const at = questions.findIndex(question => question.id === id && question.by === accountOf(user))
  if (at < 0) refuse('没有找到这个问题')
  const [{ adopted, reward }] = questions.splice(at, 1) as [KeptQuestion]
  if (!adopted) givePoints(user, reward, '悬赏退回', true) // nobody has earned it
  return null
})

// ---- Answers

const told = (one: Remark, { id }: KeptQuestion, to: Member): Answer => ({
  id: one.id,
  consultId: id,
  userName: faceOf(one.by).name,
  userImage: faceOf(one.by).image,
  time: one.time,
  commentContent: one.text,
  praise: likes(one, accountOf(to)) ? 1 : 0,
  praiseSize: one.likes.length,
})
type Asked = { user: Member; fields: { consultId: string; pageSize: string } }
/**
 * Makes a handler out of an order, so that both answer lists share paging and checks. The order is
 * applied before the page is cut; otherwise only the answers within one page would be ranked.
 */
const answersTo =
  (order: (answers: Remark[]) => Remark[]) =>
  ({ user, fields: { consultId, pageSize } }: Asked) => {
    const question = find(consultId, user)
    const rows = pageOf(order(question.remarks), pageSize)
    return { records: rows.map(one => told(one, question, user)), total: question.remarks.length }
  }
answer(hotAnswers, answersTo(hottest))
answer(
  allAnswers,
  answersTo(answers => answers),
)
answer(saveAnswer, ({ user, fields: { consultId, commentContent } }) => {
  if (!user.phone) refuse('请先登录')
  // Going through `find` means that only a question the member may read can be answered.
  const question = find(consultId, user)
  question.remarks.unshift(remark(accountOf(user), wordsOf(commentContent, 500)))
  return earn(user, 'answer')
})
/**
 * Searches all questions, because these requests carry only the answer's id. Once it returns, the
 * answer is known to be in its `remarks`, which is what the non-null assertions after it rest on.
 */
const holder = (answerId: string) =>
  questions.find(({ remarks }) => remarks.some(({ id }) => id === answerId)) ?? refuse('该回答已删除')
answer(deleteAnswer, ({ user, fields: { id } }) => {
  const question = holder(id)
  const at = question.remarks.findIndex(one => one.id === id)
  if (question.remarks[at]!.by !== accountOf(user)) refuse('你没权限删除该回答')
  // Its reward has been handed out, and `adopted` would otherwise name an answer that is gone.
  if (question.adopted === id) refuse('已采纳的回答不能删除')
  question.remarks.splice(at, 1)
  return null
})
answer(likeAnswer, ({ user, fields: { commentId } }) => {
  const found = holder(commentId).remarks.find(({ id }) => id === commentId)!
  setLike(found, accountOf(user), !likes(found, accountOf(user)))
  // Sends the new number of likes, where `likeQuestion` sends null.
  return found.likes.length
})
answer(adoptAnswer, ({ user, fields: { comId, ids } }) => {
  const question = find(ids, user)
  if (question.by !== accountOf(user)) refuse('只有提问者可以采纳')
  // `adopted` is set once and not changed again, which keeps the reward from being paid twice.
  if (question.adopted) refuse('您已采纳过回答')
  const taken = question.remarks.find(({ id }) => id === comId) ?? refuse('该回答已删除')
  question.adopted = taken.id
  const winner = memberBehind(taken.by)
  // When no member stands behind the author, the answer is still adopted but the points go to
  // nobody.
  if (winner) givePoints(winner, question.reward)
  return null
})
answer(reportAnswer, ({ fields: { reportId, reason } }) => {
  // The id comes in two parts joined by "_", and only the second names the answer: "8_57" leads to
  // answer 57.
  const [, answerId] = reportId.split('_')
  return complain(holder(answerId!).remarks.find(({ id }) => id === answerId)!.text, reason)
})

/** Other car owners answer what members ask. */
desk('广场问答', () =>
  questions
    .filter(({ by, state }) => state === 1 && memberBehind(by))
    .slice(0, 6)
    .map(question => {
      const [speaker] = some(1, question.remarks.length + 4)
      return {
        id: question.id,
        text: `${faceOf(question.by).name}：${question.title || question.text}（${question.remarks.length} 个回答）`,
        steps: {
          // Goes straight into `remarks`, so unlike `saveAnswer` it earns nobody points.
          回答: () => question.remarks.unshift(remark(speaker!, '先去附近的店里检查一下，拍张照片发上来也行。')),
        },
      }
    }),
)
