import { ref } from 'vue'
import type { ConversationId, ImAccountId } from '@/subjects/chat/api'
import { addToGroup } from '@/subjects/chat/client'
import { useLoaded } from '@/kit/loaded'
import { during, frontPage, toast } from '@/phone/feedback'
import { call } from '@/wire/ask'
import { groupNotices } from './api'

/** Adds accounts to a group and says what came of it; true when somebody has come in. */
export async function invite(groupID: string, accounts: ImAccountId[]) {
  const page = frontPage.value
  const say = (text: string) => page === frontPage.value && toast(text, { ms: 800 })
  try {
    const { added, existed } = await during('', addToGroup(groupID, accounts), true)
    if (added.length) say('添加成功')
    if (existed.length) say('该用户已在群中')
    return added.length > 0
  } catch {
    say('添加失败，请确保该用户存在')
    return false
  }
}

/** What stands and stood on a group's board, and why that can't be told. */
export function useNotices(groupId: ConversationId) {
  const refusal = ref<string>()
  const loaded = useLoaded(async () => {
    const reply = await call(groupNotices, { groupId, identity: 0, pageSize: 1 })
    refusal.value = reply.message
    return reply.ok ? reply.data : undefined
  })
  return { ...loaded, refusal }
}
