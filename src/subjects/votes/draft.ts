/** A vote on its way between the page that writes it and the post that will carry it. */
import type { VoteDraft } from './api'

declare module '@/phone/events' {
  interface Events {
    /** The vote of the topic that is being written, and that of the question: JSON text, empty without a vote. */
    vote_val: string
    postAnswer: string
  }
}

/** An empty object where the text holds no vote. */
export function readDraft(text: string | undefined): Partial<VoteDraft> {
  try {
    const draft: unknown = JSON.parse(text || '{}')
    return draft && typeof draft === 'object' ? draft : {}
  } catch {
    return {}
  }
}
