import { $openBind } from '@/subjects/account/gate'
import { changing } from '@/kit/loaded'
import { emit } from '@/phone/events'
import { ask } from '@/wire/ask'
import { startFollowing, stopFollowing, type Author } from './api'

declare module '@/phone/events' {
  interface Events {
    /** `state` 0: the user follows now, 1: no longer. */
    authorFollowed: { id: string; state: 0 | 1 }
  }
}

/**
 * Follows somebody, or no longer; true once it is done. A refusal has been told, and a visitor stands at the login then.
 *
 *   const { run: followAuthor } = useBusy(async () => {
 *     if (!(await follow(authorOf(topic.userId), !isFollowed(topic)))) return
 *     …
 *   })
 */
export async function follow({ beConcerned, beIdentity }: Author, on: boolean) {
  if (await $openBind()) return false
  const who = { beConcerned: String(beConcerned), beIdentity, identity: 0 } as const
  if ((await changing(ask(on ? startFollowing : stopFollowing, who))) === undefined) return false
  emit('authorFollowed', { id: who.beConcerned, state: on ? 0 : 1 })
  return true
}
