/** The days of a month on which one has signed in, or should have. */
import { chinaTime, dayOf } from '@/wire/times'

/** As "2025-03-02": the day on which a sign-in counts now, wherever the phone is. */
export const todayText = () => dayOf(chinaTime(new Date()))

interface DayCell {
  day: number
  /** 1 signed in, -1 missed, 0 today or still to come. */
  state: 1 | 0 | -1
}
/** All days of the month of `today`; `signed` are dates in it. */
export function monthDaysList(today: string, signed: string[]): DayCell[] {
  const [year, month, date] = today.split('-').map(Number) as [number, number, number]
  const days = new Date(year, month, 0).getDate()
  const done = new Set(signed.map(date => Number(date.split('-')[2])))
  return Array.from({ length: days }, (_, k) => {
    const day = k + 1
    return { day, state: done.has(day) ? 1 : day < date ? -1 : 0 }
  })
}
