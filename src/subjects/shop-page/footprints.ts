import type { FootprintDay } from './api'
import { dayOf } from '@/wire/times'

/** The visits of each day, wherever in the list its pieces came; days and visits keep their order. */
export function byDay(pieces: FootprintDay[]) {
  const days = new Map<string, FootprintDay['storeVO']>()
  for (const { time, storeVO } of pieces) {
    const date = dayOf(time)
    days.set(date, [...(days.get(date) ?? []), ...(storeVO ?? []).filter(visit => visit?.store)])
  }
  return [...days].filter(([, visits]) => visits.length)
}
