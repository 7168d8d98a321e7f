/** Yes-or-no votes on topics and questions. */
import { questionTally, topicTally, voteOnQuestion, voteOnTopic, type Side } from '@/subjects/votes/api'
import type { Member } from '../members'
import { answer, refuse } from '../wire'

interface Ballot {
  /**
   * From member id to the side taken: 1 for, -1 against.
   */
  sides: Map<string, Side>
  /** Votes of those whom the demo world doesn't name. */
  left: number
  right: number
}
const ballots = new Map<string, Ballot>()
/**
 * Stores a new ballot at the first request, so callers can change what they get and the change
 * stays.
 */
function ballotOf(voteId: string) {
  const ballot = ballots.get(voteId) ?? { sides: new Map(), left: 0, right: 0 }
  ballots.set(voteId, ballot)
  return ballot
}
/** Fills a vote of the demo world. */
export const haveVoted = (voteId: string, left: number, right: number) =>
  void Object.assign(ballotOf(voteId), { left, right })

function tally(user: Member, voteId: string) {
  const { sides, left, right } = ballotOf(voteId)
  const all = [...sides.values()]
  // Both sides are truthy, so a missing value can only mean that this member hasn't voted.
  const mine = sides.get(user.id)
  // The counts are for those who have voted
  if (!mine) return { vote: 0, meSupport: 0, support: 0, noSupport: 0 }
  // Named votes are added to the unnamed ones: with 124 and 75 filled in, one member's vote for
  // gives 125 and 75.
  const count = (side: Side) => all.filter(one => one === side).length
  return { vote: 1, meSupport: mine, support: left + count(1), noSupport: right + count(-1) }
}
/**
 * A vote is final: a second one is refused, even for the other side.
 */
function cast(user: Member, voteId: string, side: Side) {
  const { sides } = ballotOf(voteId)
  if (sides.has(user.id)) refuse('您已投过票了')
  sides.set(user.id, side)
  return null
}
answer(topicTally, ({ user, fields: { voteId } }) => tally(user, voteId))
answer(questionTally, ({ user, fields: { voteId } }) => tally(user, voteId))
answer(voteOnTopic, ({ user, fields: { voteId, support } }) => cast(user, voteId, support))
answer(voteOnQuestion, ({ user, fields: { voteId, support } }) => cast(user, voteId, support))
