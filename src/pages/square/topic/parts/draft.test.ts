import { beforeEach, expect, test } from 'vitest'
import { emptyText } from './contents'
import { articleToSave, keepDraft, missing, newForm, ownDrafts, restoreDraft, topicToSave, worthKeeping } from './draft'

const contents = (html = emptyText, ...pictures: string[]) => ({
  html,
  delta: { ops: [{ insert: '字' }, ...pictures.map(image => ({ insert: { image } })), { insert: '\n' }] },
})
const voteInfo = { themeVal: '会吗？', letVal: '会', rigVal: '不会' }
const filled = {
  titleTopic: '标题',
  ClassChoose: '自驾游',
  HotChoose: '分享',
  hotTopic: '雨天',
  city: '成都',
  voteInfo,
}

const drafts = ownDrafts()
beforeEach(() => Object.values(drafts).forEach(draft => draft.remove()))

test('a topic carries its first picture and its vote, an article its first three pictures', () => {
  const form = { ...newForm('8'), ...filled }
  const body = contents('<p>字</p>', '/1', '/2', '/3', '/4')
  expect(topicToSave(form, body)).toMatchObject({ discussImage: '/1', vote: 1, voteNo: '不会', title: '雨天' })
  expect(topicToSave({ ...form, voteInfo: {} }, contents())).toMatchObject({ discussImage: '', vote: 0, voteYes: '' })
  expect(articleToSave(form, body)).toMatchObject({ productUrl: ['/1', '/2', '/3'], topic: ['自驾游'], circleId: '8' })
})

test('a topic needs a text, an article only its title and type', () => {
  const form = { ...newForm(), titleTopic: '标题', ClassChoose: '改装' }
  expect(missing('topic', form, contents())).toBe('内容未填完整！')
  expect(missing('topic', form, contents('<p>字</p>'))).toBe('')
  expect(missing('article', form, contents())).toBe('')
  expect(missing('article', { ...form, ClassChoose: '' }, contents())).toBe('内容未填写完整')
})

test.each([
  ['city', '成都', false, false],
  ['circleId', '8', false, true],
  ['ClassChoose', '改装', true, false],
  ['titleTopic', '标题', true, true],
  ['HotChoose', '分享', true, false],
  ['voteInfo', voteInfo, true, false],
])('leaving with only %s asks first', (field, value, topic, article) => {
  const form = { ...newForm(), [field]: value }
  expect([worthKeeping('topic', form, contents()), worthKeeping('article', form, contents())]).toEqual([topic, article])
})

test('each kind has its own draft, and a topic keeps the circle that the page was opened for', () => {
  keepDraft(drafts, 'topic', { ...newForm('8'), ...filled }, contents('<p>话题</p>'))
  expect(drafts.article.get()).toBe('')
  const topic = newForm('9')
  expect(restoreDraft(drafts, 'topic', topic)).toBe('<p>话题</p>')
  expect(topic).toMatchObject({ ...filled, circleId: '9' })

  keepDraft(drafts, 'article', { ...newForm(), titleTopic: '文章', ClassChoose: '自驾游记' }, contents('<p>文章</p>'))
  const article = newForm('9')
  expect(restoreDraft(drafts, 'article', article)).toBe('<p>文章</p>')
  expect(article).toMatchObject({ titleTopic: '文章', ClassChoose: '自驾游记', circleId: '' })
})
