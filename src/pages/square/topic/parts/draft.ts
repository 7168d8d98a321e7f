/** A post while it is being written: what is published of it, and what is kept when its writer leaves. */
import type { ArticleToSave, ProductLink } from '@/subjects/articles/api'
import type { TopicToSave } from '@/subjects/topics/api'
import { voteFields, type VoteDraft } from '@/subjects/votes/api'
import { isEmpty, picturesIn, type Contents } from './contents'

export type Kind = 'topic' | 'article'
export const newForm = (circleId = '') => ({
  titleTopic: '',
  /** The topic's type, or the article's. */
  ClassChoose: '',
  HotChoose: '',
  hotTopic: '',
  city: '',
  circleId,
  /** Empty without a vote. */
  voteInfo: {} as Partial<VoteDraft>,
  /** Products that an article links to. */
  linklist: [] as ProductLink[],
})
export type Form = ReturnType<typeof newForm>
const hasVote = ({ voteInfo }: Form) => !!voteInfo.themeVal

export const topicToSave = (form: Form, contents: Contents): TopicToSave => ({
  circleId: form.circleId,
  city: form.city,
  discussHeat: form.HotChoose,
  discussContent: contents.html,
  discussImage: picturesIn(contents)[0] ?? '',
  discussTitle: form.titleTopic,
  discussType: form.ClassChoose,
  res: '',
  sharedId: '',
  identity: 0,
  title: form.hotTopic,
  ...voteFields(form.voteInfo),
})
export const articleToSave = (form: Form, contents: Contents): ArticleToSave => ({
  identity: 0,
  articleTitle: form.titleTopic,
  circleId: form.circleId,
  city: form.city,
  productUrl: picturesIn(contents).slice(0, 3),
  topic: [form.ClassChoose],
  articleContent: contents.html,
  commodity: form.linklist,
})

/** What is missing before the post can go out; empty when nothing is. */
export function missing(kind: Kind, { titleTopic, ClassChoose }: Form, contents: Contents) {
  const named = titleTopic.trim() && ClassChoose
  if (kind === 'topic') return named && !isEmpty(contents) ? '' : '内容未填完整！'
  return named ? '' : '内容未填写完整'
}
/** Whether leaving would lose something. Neither a topic's circle and city count, nor an article's type and city. */
export function worthKeeping(kind: Kind, form: Form, contents: Contents) {
  const written = !isEmpty(contents) || !!form.titleTopic
  if (kind === 'article') return written || !!form.circleId
  return written || !!(form.HotChoose || form.ClassChoose || form.hotTopic) || hasVote(form)
}

interface TopicDraft {
  circleId: ''
  city: string
  discussHeat: string
  discussContent: string
  discussImage: string
  discussTitle: string
  discussType: string
  res: ''
  hotTopic: string
  sharedId: ''
  voteInfo: Partial<VoteDraft>
  btnVal: number
}
type ArticleDraft = Pick<
  ArticleToSave,
  'articleTitle' | 'circleId' | 'city' | 'productUrl' | 'topic' | 'articleContent'
>
export type Draft = TopicDraft | ArticleDraft
export const places = { topic: 'leavehuati', article: 'leavewenzhang' }

export function draftOf(kind: Kind, form: Form, contents: Contents): Draft {
  if (kind === 'article') {
    const { articleTitle, circleId, city, productUrl, topic, articleContent } = articleToSave(form, contents)
    return { articleTitle, circleId, city, productUrl, topic, articleContent }
  }
  const { discussHeat, discussContent, discussImage, discussTitle, discussType } = topicToSave(form, contents)
  return {
    circleId: '',
    city: form.city,
    discussHeat,
    discussContent,
    discussImage,
    discussTitle,
    discussType,
    res: '',
    hotTopic: form.hotTopic,
    sharedId: '',
    voteInfo: form.voteInfo,
    btnVal: hasVote(form) ? 1 : 0,
  }
}
/** Puts a draft back into the form, and gives its text. A topic keeps the circle that the page was opened for. */
export function restoreDraft(draft: Draft, form: Form) {
  if ('articleContent' in draft) {
    const { articleTitle: titleTopic, topic: types, circleId, city } = draft
    Object.assign(form, { titleTopic, ClassChoose: types[0], circleId, city })
    return draft.articleContent
  }
  Object.assign(form, {
    titleTopic: draft.discussTitle,
    ClassChoose: draft.discussType,
    HotChoose: draft.discussHeat,
    hotTopic: draft.hotTopic,
    city: draft.city,
    voteInfo: draft.btnVal ? draft.voteInfo : {},
  })
  return draft.discussContent
}
