/** The user's friends: at the back end, and at the messaging service. */
import { deleteFriend, type ImAccountId } from '@/subjects/chat/api'
import { friendDelete } from '@/subjects/chat/admin'
import { isGone, sendsOnce } from '@/kit/once'
import { usePagedList } from '@/kit/paged-list'
import { pause, sayHere } from '@/phone/feedback'
import { emit } from '@/phone/events'
import { ask, call, seek } from '@/wire/ask'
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
  usePagedList<FriendRecord>(pageSize => ask(friendList, { identity: 0, pageSize }), { id: friend => friend.id })
const friendsOn = (pageSize: number) => seek(friendList, { identity: 0, pageSize })

const once = sendsOnce()
/**
 * As `sendsOnce`, with a second try of its own: the messaging service has to follow what the back end holds, and the
 * next tap may never come.
 */
export async function settle<R>(...work: Parameters<typeof once<R>>) {
  const reply = await once(...work)
  if (reply.ok || reply.code) return reply
  await pause(1000)
  return once(...work)
}

/** Whether the friendship is over. The messaging service is told only then: a friend who stays can still be written to. */
export async function endFriendship(toAccount: ImAccountId) {
  const say = sayHere()
  const reply = await settle(
    `end ${toAccount}`,
    () => call(deleteFriend, { identity: 0, toAccount }),
    isGone(friendsOn, friend => friend.toAccount === toAccount, null),
  )
  say(reply.ok ? '删除成功' : reply.message)
  if (!reply.ok) return false
  void friendDelete(toAccount)
  emit('friendsChanged', { toAccount })
  return true
}
