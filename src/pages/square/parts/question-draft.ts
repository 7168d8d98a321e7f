/** A question while it is being written: what is published of it, and what is kept when its writer leaves. */
import type { QuestionToSave } from '@/subjects/questions/api'
import { voteFields, type VoteDraft } from '@/subjects/votes/api'

export const newForm = (city = '') => ({
  title: '',
  content: '',
  /** One at most. */
  pictures: [] as string[],
  /** The reward shows, and counts. */
  rewarded: false,
  reward: '',
  circleId: '',
  /** Empty without a vote. */
  vote: {} as Partial<VoteDraft>,
  tag: '',
  city,
})
export type Form = ReturnType<typeof newForm>

/** The points that count: none while the reward is switched off. */
export const rewardIn = ({ rewarded, reward }: Form) => (rewarded ? Number(reward) : 0)
export const questionToSave = (form: Form): QuestionToSave => ({
  consultTitle: form.title,
  consultContent: form.content,
  consultImage: form.pictures[0],
  circleId: form.circleId,
  city: form.city,
  identity: 0,
  reward: rewardIn(form) ? String(rewardIn(form)) : 0,
  consultType: form.tag,
  ...voteFields(form.vote),
})
/** Whether leaving would lose something. The tag alone is chosen again in no time. */
export const worthKeeping = ({ title, content, pictures, circleId, vote, reward }: Form) =>
  !!(title || content || pictures.length || circleId || vote.themeVal || reward)

export type Draft = ReturnType<typeof draftOf>
export const draftOf = (form: Form) => ({ ...questionToSave(form), reward: form.rewarded ? form.reward : '' })
/** Puts the draft back into the form. The city stays the present one. */
export function restoreDraft(draft: Draft, form: Form) {
  const { consultTitle, consultContent, consultImage, circleId, consultType, reward } = draft
  Object.assign(form, {
    title: consultTitle,
    content: consultContent,
    pictures: consultImage ? [consultImage] : [],
    circleId,
    tag: consultType,
    rewarded: !!reward || form.rewarded,
    reward,
    vote: draft.vote ? { themeVal: draft.voteTitle, letVal: draft.voteYes, rigVal: draft.voteNo } : {},
  } satisfies Partial<Form>)
}
