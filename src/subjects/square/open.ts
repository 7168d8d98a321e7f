import { pause } from '@/phone/feedback'
import { switchTab, top } from '@/phone/pages'

/** Goes to the feeds of the square, and to one of them: 0 topics, 1 circles, 2 articles, 3 questions. */
export async function openSquare(feed?: number) {
  await switchTab('/pages/index/square')
  const page = top()!
  for (let tries = 0; !page.exposed && tries < 50; tries++) await pause(100) // its code may be on its way
  page.exposed?.titBtnChoose?.(2)
  if (feed === undefined) return
  await pause(300)
  page.exposed?.changeConBtn?.(feed)
}
