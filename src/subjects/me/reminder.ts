import { todayText } from '@/subjects/points/calendar'
import { reminderDays, reminderState } from '@/subjects/points/reminder'

/**
 * Whether the reminder to sign in for points is due: once a day, unless the member has switched it off. It then counts
 * as shown.
 */
export function changereminder(today = todayText()) {
  const wanted = reminderState().get()
  if (wanted === undefined) reminderState().set(true)
  if (wanted === false || reminderDays().get() === today) return false
  reminderDays().set(today)
  return true
}
