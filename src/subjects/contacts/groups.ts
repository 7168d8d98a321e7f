import type { ImAccountId } from '@/subjects/chat/api'
import { addToGroup } from '@/subjects/chat/client'
import { during, toast } from '@/phone/feedback'

/** Adds accounts to a group and says what came of it; true when somebody has come in. */
export async function invite(groupID: string, accounts: ImAccountId[]) {
  try {
    const { added, existed } = await during('', addToGroup(groupID, accounts), true)
    if (added.length) toast('添加成功', { ms: 800 })
    if (existed.length) toast('该用户已在群中', { ms: 800 })
    return added.length > 0
  } catch {
    toast('添加失败，请确保该用户存在', { ms: 800 })
    return false
  }
}
