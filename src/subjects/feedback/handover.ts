import type { FeedbackEntry } from './api'
import { stored } from '@/phone/storage'

/** The entry that was tapped in the list, for the page that opens then. */
export const mindDetails = stored<FeedbackEntry | null>('mindDetails', null)
