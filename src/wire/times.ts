/** Date-time texts of the back end: "T", "+" or a blank stands between the date and the time. */
export const spaced = (time: string | null | undefined) => (time ? `${time.slice(0, 10)} ${time.slice(11)}`.trim() : '')
/** The date of such a text alone. */
export const dayOf = (time: string | null | undefined) => (time ?? '').slice(0, 10)
/** Milliseconds; NaN for a text that is none. The back end writes China's time, wherever the phone is. */
export const readTime = (time: string) => {
  const [date, hours = '00:00'] = spaced(time).split(' ')
  return Date.parse(`${date}T${hours}+08:00`)
}
/** A moment as such a text, "2024-03-08 09:30:00", which is how Swedish writes it. */
export const chinaTime = (moment: Date) => moment.toLocaleString('sv', { timeZone: 'Asia/Shanghai' })

/** The time left as "1天02:03:04"; empty once it is over, or without an end. */
export function counttime(end: string | null | undefined, now = Date.now()) {
  const left = end ? Math.floor(readTime(end) / 1000) - Math.floor(now / 1000) : 0
  if (!(left > 0)) return ''
  const two = (n: number) => String(Math.floor(n)).padStart(2, '0')
  return `${Math.floor(left / 86400)}天${two((left % 86400) / 3600)}:${two((left % 3600) / 60)}:${two(left % 60)}`
}
