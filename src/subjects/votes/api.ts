/** Yes-or-no votes, which topics and questions carry. */
import { plain, post, rsa } from '@/wire/endpoint'

/** A vote as a post carries it; the texts are empty where `vote` is not 1. */
export interface Vote {
  vote: number
  voteTitle: string
  /** The left side, and the right one. */
  voteYes: string
  voteNo: string
}
/** How a vote stands. The counts show only to who has voted. */
export interface VoteTally {
  /** 1: the user has voted. */
  vote: number
  /** The user's side: 1 left, -1 right. */
  meSupport: number
  /** Votes for the left side, and for the right one. */
  support: number
  noSupport: number
}
export type Side = 1 | -1

type Tallied = { voteId: string; identity: 0 }
type Cast = { support: Side; voteId: string; identity: 0 }
export const topicTally = post('/circle/driver_circle_discuss_vote/getVote', rsa<Tallied>(), plain<VoteTally>())
export const voteOnTopic = post('/circle/driver_circle_discuss_vote/save', rsa<Cast>(), plain<null>())
export const questionTally = post('/consult/driver_consult_vote/getVote', rsa<Tallied>(), plain<VoteTally>())
/** `userId` is the asker's account. */
export const voteOnQuestion = post('/consult/driver_consult_vote/save', rsa<Cast & { userId: string }>(), plain<null>())

/** Each side's share in whole percents, halves going up: they needn't add up to 100. Undefined without votes. */
export function sharesOf({ support, noSupport }: Pick<VoteTally, 'support' | 'noSupport'>) {
  const all = support + noSupport
  if (!all) return undefined
  const share = (votes: number) => Math.floor((200 * votes + all) / (2 * all))
  return { left: share(support), right: share(noSupport), bar: Number(((support / all) * 100).toFixed(2)) }
}

/** A vote while it is being written; its JSON text travels between the pages. */
export interface VoteDraft {
  themeVal: string
  letVal: string
  rigVal: string
}
/** What a post is saved with. */
export const voteFields = (draft: Partial<VoteDraft> | undefined): Vote => ({
  vote: draft?.themeVal ? 1 : 0,
  voteTitle: draft?.themeVal ?? '',
  voteYes: draft?.letVal ?? '',
  voteNo: draft?.rigVal ?? '',
})
