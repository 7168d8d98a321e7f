import { computed } from 'vue'
import { $openBind } from '@/subjects/account/gate'
import { useBusy } from '@/kit/busy'
import { useLoaded } from '@/kit/loaded'
import { usePage } from '@/phone/pages'
import { ask, seek } from '@/wire/ask'
import { questionTally, sharesOf, topicTally, voteOnQuestion, voteOnTopic, type Side } from './api'

/** The user's side, the counts and the shares; nothing before the user has voted. */
export interface Standing {
  side?: number
  left?: number
  right?: number
  shares?: ReturnType<typeof sharesOf>
}

/**
 * The vote of a topic, or of a question, whose asker's account is then given. `load` fetches how it stands; the counts
 * stay hidden until the user has voted, and a vote can't be changed.
 */
export function useVote(voteId: string, asker?: () => string) {
  const page = usePage()
  const tallied = { voteId, identity: 0 } as const
  const { found: tally, load } = useLoaded(() => seek(asker ? questionTally : topicTally, tallied))
  const { run: cast } = useBusy(async (support: Side) => {
    if ((await $openBind()) || tally.value?.vote === 1) return
    const done = asker
      ? ask(voteOnQuestion, { support, userId: asker(), ...tallied })
      : ask(voteOnTopic, { support, ...tallied })
    if ((await done) !== undefined) page.say('投票成功！')
    tally.value = undefined // a first reading waits for a like on its way a second at most
    await load() // after a refusal, too: the vote may have been cast on another phone
  })
  const standing = computed((): Standing => {
    const found = tally.value?.vote === 1 ? tally.value : undefined
    if (!found) return {}
    return { side: found.meSupport, left: found.support, right: found.noSupport, shares: sharesOf(found) }
  })
  return { load, cast, standing }
}
