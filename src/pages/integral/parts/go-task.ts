/*
 * Turns the number of a task's type into the page where the task is done. Two of the tasks first
 * pass `$openBind`, and a truthy answer from it ends the way there.
 */
import { $openBind } from '@/subjects/account/gate'
import { openSquare } from '@/subjects/square/open'
import { decide } from '@/phone/feedback'
import { push, switchTab } from '@/phone/pages'

async function write() {
  const article = await decide({ text: '确定发布文章还是话题？', no: '话题', yes: '文章', either: true })
  // Compared with undefined because the answer for a topic is falsy too. A question left
  // unanswered opens nothing and doesn't reach `$openBind`.
  if (article === undefined || (await $openBind())) return undefined
  return push('/pages/square/topic/topic', { size: article ? 2 : 1 })
}
/** Opens what a task asks for. */
export async function goTask(type: number) {
  switch (type) {
    case 0:
      return switchTab('/pages/index/square')
    case 1:
      return push('/pages/square/answerList', { state: 1 })
    case 2:
      return write()
    case 3:
    case 7:
      return openSquare()
    case 4:
      return push('/pages/square/postAnswers')
    case 5:
      return push('/pages/user/addcar')
    case 6:
      if (await $openBind()) return undefined
      return push('/pages/square/foundGroup/foundGroup')
    case 8:
      return push('/pages/order/allorder', { type: 4 })
    default:
      // A type without a case is ignored quietly.
      return undefined
  }
}
