/** What has been seen of the start guide and the manual. */
import { stored } from '@/phone/storage'

/** "not" once the start guide has been left. */
export const firststart = stored('firststart', '')

/** The home tab shows the way to the manual until it has been seen in this run. */
export const userceshow = stored('userceshow', true)
