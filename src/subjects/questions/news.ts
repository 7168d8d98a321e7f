/** The page of a question tells the lists below it what has become of it, so that they agree when they show again. */
import type { ShallowRef } from 'vue'
import { on } from '@/phone/events'
import type { Question } from './api'

type News = Pick<Question, 'id'> & Partial<Question>
declare module '@/phone/events' {
  interface Events {
    questionNews: News
  }
}

/** Keeps a list's questions up to date while its page lives. */
export const followQuestions = (rows: ShallowRef<Question[] | undefined>) =>
  on('questionNews', news => {
    if (rows.value?.some(({ id }) => id === news.id))
      rows.value = rows.value.map(row => (row.id === news.id ? { ...row, ...news } : row))
  })
