/** The user's friends: at the back end, and at the messaging service. */
import { deleteFriend, type ImAccountId } from '@/subjects/chat/api'
import { friendDelete } from '@/subjects/chat/admin'
import { usePagedList } from '@/kit/paged-list'
import { frontPage, toast } from '@/phone/feedback'
import { emit } from '@/phone/events'
import { ask } from '@/wire/ask'
import { friendList, type FriendRecord } from './api'

declare module '@/phone/events' {
  interface Events {
    /** Somebody has become a friend, is none any longer or has another name, or was refused. */
    friendsChanged: { toAccount: ImAccountId }
    /** The user has joined a group, or left it. */
    groupsChanged: { groupID: string }
  }
}

export const useFriends = () =>
  usePagedList<FriendRecord>(
    async pageSize => {
      const found = await ask(friendList, { identity: 0, pageSize })
      return found && (found.records ?? [])
    },
    { id: friend => friend.id },
  )

/** Whether the friendship is over. The messaging service is told only then: a friend who stays can still be written to. */
export async function endFriendship(toAccount: ImAccountId) {
  const page = frontPage.value
  if ((await ask(deleteFriend, { identity: 0, toAccount })) === undefined) return false
  void friendDelete(toAccount)
  if (page === frontPage.value) toast('删除成功')
  emit('friendsChanged', { toAccount })
  return true
}
