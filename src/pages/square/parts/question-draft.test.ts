import { expect, test } from 'vitest'
import { keepDraft, newForm, ownDraft, questionToSave, restoreDraft } from './question-draft'

test.each([
  [true, '20'],
  [false, 0],
])('a draft whose reward is switched on (%s) offers %s points once it is restored', (rewarded, reward) => {
  keepDraft(ownDraft(), { ...newForm(), title: '雪天', rewarded, reward: '20' })
  const form = newForm()
  restoreDraft(ownDraft(), form)
  expect(questionToSave(form)).toMatchObject({ consultTitle: '雪天', reward })
})
