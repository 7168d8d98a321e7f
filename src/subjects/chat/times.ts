/** The times of messages: between them, and in the list of conversations. */
const two = (n: number) => String(n).padStart(2, '0')
const startOf = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime()
/** Days by the calendar; one of them may have 23 hours. */
const daysSince = (date: Date, now: Date) => Math.round((startOf(now) - startOf(date)) / 86_400_000)
const dateText = (date: Date, now: Date) =>
  `${date.getFullYear() === now.getFullYear() ? '' : `${date.getFullYear()}-`}${two(date.getMonth() + 1)}-${two(date.getDate())}`

/** "今天 09:42"; the older, the more it says. */
export function timeText(seconds: number, now = new Date()) {
  const date = new Date(seconds * 1000)
  const clock = `${two(date.getHours())}:${two(date.getMinutes())}`
  const days = daysSince(date, now)
  if (days <= 0) return `今天 ${clock}`
  if (days === 1) return `昨天 ${clock}`
  if (days <= 7) return `星期${'天一二三四五六'[date.getDay()]} ${clock}`
  return `${dateText(date, now)} ${clock}`
}
/** "12分钟前", "昨天": short enough to stand beside a name. */
export function agoText(seconds: number, now = new Date()) {
  const date = new Date(seconds * 1000)
  const minutes = Math.floor((now.getTime() - date.getTime()) / 60_000)
  const days = daysSince(date, now)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  if (days < 1) return `${Math.floor(minutes / 60)}小时前`
  return days === 1 ? '昨天' : dateText(date, now)
}

/**
 * Whether a time stands over a message: always over the first, never over the second, and then after a minute's
 * silence. Where the message before came in the same second, the silence before that one counts.
 */
export function hasTime(messages: { time: number }[], index: number) {
  if (index < 2) return !index
  const since = (back: number) => messages[index]!.time - messages[index - back]!.time
  return (since(1) || since(2)) >= 60
}
