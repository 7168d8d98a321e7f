/** Questions that car owners ask each other. */
import { aes, get, plain, post, query, rsa } from '@/wire/endpoint'
import type { Vote } from '@/subjects/votes/api'

export interface Question extends Vote {
  id: string
  /** The asker's account. */
  userId: string
  userName: string
  userImage: string
  time: string
  consultTitle: string
  consultContent: string
  /** Empty or "null" without one: read it with `pictureOf`. */
  consultImage: string | null
  /** Its hot tag, if any. */
  consultType: string
  circleId: string
  circleName: string
  city: string
  /** Points for the answer that is adopted: read it with `rewardOf`. */
  reward: number | string | null
  /** The answer that the asker has adopted. */
  adopt: string | number | null
  /** The user follows the asker. */
  relation: unknown
  /** 1: the user likes it. */
  praise: number
  praiseSize: number
  commentSize: number
  browseSize: number
  /** In lists: an answer to show with it; `yes` when it is the adopted one. */
  comment?: { commentContent: string; yes: unknown } | null
  /** Tells the asker: 1 shown, 0 taken down, -1 under complaint. */
  state: number
}
/** Either of the two texts may be missing. */
export const titleOf = ({ consultTitle, consultContent }: Pick<Question, 'consultTitle' | 'consultContent'>) =>
  consultTitle || consultContent
export const pictureOf = ({ consultImage }: Pick<Question, 'consultImage'>) =>
  consultImage === 'null' ? '' : consultImage
/** 0 where nothing is offered. */
export const rewardOf = ({ reward }: Pick<Question, 'reward'>) => Number(reward) || 0

interface Page {
  pageSize: number
  identity: 0
}
interface QuestionPage {
  getList: Question[] | null
  total?: number
}
/** The rows of an answer; undefined after a failure. */
export const questionsIn = (found: QuestionPage | null | undefined) =>
  found === undefined ? undefined : (found?.getList ?? [])

export const allQuestions = get('/consult/consult/listAll', query<Page>(), plain<QuestionPage>())
export const commonQuestions = get(
  '/consult/consult/listHeatAll',
  query<Page & { heatTitle?: '' }>(),
  plain<QuestionPage>(),
)
export const myQuestions = get('/consult/consult/selectUser', query<Page>(), aes<QuestionPage>())

type One = { id: string; identity: 0 }
export const questionDetails = get('/consult/consult/info', query<One>(), plain<Question | null>())
/** A new question. */
export interface QuestionToSave extends Vote {
  consultTitle: string
  consultContent: string
  consultImage?: string
  circleId: string
  city: string
  identity: 0
  reward: string | 0
  consultType: string
}
/** The answer holds "true" when points were earned. */
export const saveQuestion = post('/consult/consult/saveUser', rsa<QuestionToSave>(), plain<string | null>())
export const deleteQuestion = post('/consult/consult/delete', rsa<One>(), plain<null>())
/** Likes or no longer. */
export const likeQuestion = post('/consult/consult_praise/launchPraise', query<One>(), plain<null>())

export interface Answer {
  id: string
  consultId: string
  userName: string
  userImage: string
  time: string
  commentContent: string
  /** 1: the user likes it. */
  praise: number
  praiseSize: number
}
interface AnswerPage {
  records: Answer[] | null
  total: number
}
type Answers = Page & { consultId: string }
export const hotAnswers = get('/consult/consult_comment/listPraise', query<Answers>(), plain<AnswerPage>())
export const allAnswers = get('/consult/consult_comment/list', query<Answers>(), plain<AnswerPage>())
/** The reply holds "true" when points were earned. */
export const saveAnswer = post(
  '/consult/consult_comment/save',
  aes<{ identity: 0; commentContent: string; consultId: string; commentImage: ''; res: '' }>(),
  plain<string | null>(),
)
export const deleteAnswer = post('/consult/consult_comment/delete', rsa<One>(), plain<null>())
/** Likes or no longer; answers the new count. */
export const likeAnswer = get(
  '/consult/consult_comment/savePraise',
  query<{ commentId: string; consultId: string; identity: 0 }>(),
  plain<number>(),
)
/** The asker takes this answer (`comId`) of the question (`ids`), once. */
export const adoptAnswer = get(
  '/consult/consult/updateAdopt',
  query<{ comId: string; identity: 0; ids: string }>(),
  plain<null>(),
)
