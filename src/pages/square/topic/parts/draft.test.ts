/*
 * Checks what is sent of a post, when it may go out, when leaving it asks first, and what a draft
 * brings back. Each test starts from newForm, overwrites a few fields and pairs the form with
 * contents built by hand, so no editor has to run.
 */
import { expect, test } from 'vitest'
import { articleToSave, draftOf, missing, newForm, restoreDraft, topicToSave, worthKeeping } from './draft'

/**
 * Fills both halves alike, since isEmpty reads the HTML and picturesIn the delta. Without
 * arguments only tags remain in the HTML, which counts as empty.
 */
const contents = (text = '', ...pictures: string[]) => ({
  html: `<p>${text}${pictures.map(address => `<img src="${address}">`).join('')}<br></p>`,
  delta: { ops: [{ insert: text }, ...pictures.map(image => ({ insert: { image } })), { insert: '\n' }] },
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

test('a topic carries its first picture and its vote, an article its first three pictures', () => {
  const form = { ...newForm('8'), ...filled }
  const body = contents('字', '/1', '/2', '/3', '/4')
  expect(topicToSave(form, body)).toMatchObject({ discussImage: '/1', vote: 1, voteNo: '不会', title: '雨天' })
  // An empty voteInfo means no vote: the vote fields are still sent, as 0 and empty texts.
  expect(topicToSave({ ...form, voteInfo: {} }, contents())).toMatchObject({ discussImage: '', vote: 0, voteYes: '' })
  expect(articleToSave(form, body)).toMatchObject({ productUrl: ['/1', '/2', '/3'], topic: ['自驾游'], circleId: '8' })
})

test('a topic needs a text, an article only its title and type', () => {
  const form = { ...newForm(), titleTopic: '标题', ClassChoose: '改装' }
  expect(missing('topic', form, contents())).toBe('内容未填完整！')
  expect(missing('topic', form, contents('字'))).toBe('')
  // The entity goes out with the tags and trim takes the wide blank, the blank and the line break,
  // so nothing is left.
  expect(missing('topic', form, contents('　 &nbsp;\n'))).toBe('内容未填完整！')
  // A picture alone is enough, because isEmpty leaves img tags standing.
  expect(missing('topic', form, contents('', '/1'))).toBe('')
  expect(missing('article', form, contents())).toBe('')
  expect(missing('article', { ...form, titleTopic: ' ' }, contents())).toBe('内容未填写完整')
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
  // Everything else stays empty, so a true can come only from the field under test.
  const form = { ...newForm(), [field]: value }
  expect([worthKeeping('topic', form, contents()), worthKeeping('article', form, contents())]).toEqual([topic, article])
})

test('a topic taken up again keeps the circle that the page was opened for, an article that of its draft', () => {
  const topic = newForm('9')
  expect(restoreDraft(draftOf('topic', { ...newForm('8'), ...filled }, contents('话题')), topic)).toBe(
    '<p>话题<br></p>',
  )
  // draftOf writes an empty circle for a topic and restoreDraft doesn't touch the form's, hence 9
  // and not 8.
  expect(topic).toMatchObject({ ...filled, circleId: '9' })

  const article = newForm('9')
  const written = { ...newForm(), titleTopic: '文章', ClassChoose: '自驾游记' }
  expect(restoreDraft(draftOf('article', written, contents('文章')), article)).toBe('<p>文章<br></p>')
  // Here the draft's empty circle replaces the 9.
  expect(article).toMatchObject({ titleTopic: '文章', ClassChoose: '自驾游记', circleId: '' })
})
