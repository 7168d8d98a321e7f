/*
 * Sends a question through draft, restored form and saved question, to show that a reward typed in
 * but switched off counts as 0, not '20'.
 */
import { expect, test } from 'vitest'
import { draftOf, newForm, questionToSave, restoreDraft } from './question-draft'

test.each([
  [true, '20'],
  [false, 0],
])('a draft whose reward is switched on (%s) offers %s points once it is restored', (rewarded, reward) => {
  const form = newForm()
  restoreDraft(draftOf({ ...newForm(), title: '雪天', rewarded, reward: '20' }), form)
  expect(questionToSave(form)).toMatchObject({ consultTitle: '雪天', reward })
})
