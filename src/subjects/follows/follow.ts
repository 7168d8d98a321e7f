import { $openBind } from '@/subjects/account/gate'
import { ask } from '@/wire/ask'
import { startFollowing, stopFollowing, type Author } from './api'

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
  const who = { beConcerned: String(beConcerned), beIdentity }
  const answer = on ? ask(startFollowing, { ...who, identity: 0 }) : ask(stopFollowing, who)
  return (await answer) !== undefined
}
