/** The times between the messages. */
const two = (n: number) => String(n).padStart(2, '0')
const dayOf = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime()

/** "今天 09:42"; the older, the more it says. */
export function timeText(seconds: number, now = new Date()) {
  const date = new Date(seconds * 1000)
  const clock = `${two(date.getHours())}:${two(date.getMinutes())}`
  const days = Math.round((dayOf(now) - dayOf(date)) / 86_400_000) // a day may have 23 hours
  if (days <= 0) return `今天 ${clock}`
  if (days === 1) return `昨天 ${clock}`
  if (days <= 7) return `星期${'天一二三四五六'[date.getDay()]} ${clock}`
  const day = `${two(date.getMonth() + 1)}-${two(date.getDate())}`
  return `${date.getFullYear() === now.getFullYear() ? '' : `${date.getFullYear()}-`}${day} ${clock}`
}

/**
 * Whether a time stands over a message: always over the first, never over the second, and then after a minute's
 * silence. Of messages of the same second, the one before them tells.
 */
export function hasTime(messages: { time: number }[], index: number) {
  if (index < 2) return !index
  const since = (back: number) => messages[index]!.time - messages[index - back]!.time
  return (since(1) || since(2)) >= 60
}
