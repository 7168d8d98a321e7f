/** The last author followed, or no longer, on a page: lists below take it over when they show again. */
import { stored } from '@/phone/storage'
import type { Article } from './api'

/** `id` is the author's as the article holds it; `state` 0: the user follows now, 1: no longer. */
const articleStates = stored<{ id: string; state: 0 | 1 } | ''>('articleStates', '')
export const forgetFollow = () => articleStates.set('')
export const tellFollow = (id: string, followed: boolean) => articleStates.set({ id, state: followed ? 0 : 1 })
/** The articles must be reactive to show it. */
export function takeFollow(articles: Article[]) {
  const told = articleStates.get()
  if (!told) return
  for (const article of articles) if (article.userId === told.id) article.relation = told.state
}
