import type { ImAccountId } from '@/subjects/chat/api'
import { addToGroup, Refused } from '@/subjects/chat/client'
import { during, sayHere } from '@/phone/feedback'

/** Adds accounts to a group and says what came of it; true when somebody has come in. */
export async function invite(groupID: string, accounts: ImAccountId[]) {
  const tell = sayHere()
  const say = (text: string) => tell(text, { ms: 800 })
  try {
    const { added, existed } = await during('', addToGroup(groupID, accounts), true)
    if (added.length) say('添加成功')
    if (existed.length) say('该用户已在群中')
    return added.length > 0
  } catch (error) {
    say(error instanceof Refused ? '添加失败，请确保该用户存在' : '网络不给力，请稍后再试')
    return false
  }
}
