/** The days of a month on which one has signed in, or should have. */
const two = (n: number) => String(n).padStart(2, '0')
/** As "2025-03-02". */
export const dateText = (day: Date) => `${day.getFullYear()}-${two(day.getMonth() + 1)}-${two(day.getDate())}`

interface DayCell {
  day: number
  /** 1 signed in, -1 missed, 0 today or still to come. */
  state: 1 | 0 | -1
}
/** All days of the month of `today`; `signed` are dates in it. */
export function monthDaysList(today: Date, signed: string[]): DayCell[] {
  const days = new Date(today.getFullYear(), today.getMonth() + 1, 0).getDate()
  const done = new Set(signed.map(date => Number(date.split('-')[2])))
  return Array.from({ length: days }, (_, k) => {
    const day = k + 1
    return { day, state: done.has(day) ? 1 : day < today.getDate() ? -1 : 0 }
  })
}
