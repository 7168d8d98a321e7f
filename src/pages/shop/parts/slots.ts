/** The time of an appointment: what the chooser offers, and what it hands to the form. */
import { stored } from '@/phone/storage'
import { chinaTime } from '@/wire/times'

/** "08", or 10: a number from ten on. */
type Hour = string | number
export interface TimeSlot {
  start: Hour
  end: Hour
}
export type TimeChoice = [day: string, slot: TimeSlot]
export const choose_time = stored<TimeChoice | null>('choose_time', null)

export const rangeText = ({ start, end }: TimeSlot) => `${start}:00-${end}:00`

/** The hour of a time such as "08:30". */
export const hourOf = (time: string) => Number(time.slice(0, 3).replace(':', ''))
const hour = (h: number): Hour => (h < 10 ? `0${h}` : h)
/** Two hours each; from ten on, the last one ends when the shop closes. */
export function slotsBetween(opening: number, closing: number): TimeSlot[] {
  const slots: TimeSlot[] = []
  for (let h = opening; h < closing; h += 2)
    slots.push({ start: hour(h), end: hour(h >= 10 && h === closing - 1 ? h + 1 : h + 2) })
  return slots
}
/** Whether a slot has ended at the given moment. */
export const isOver = (day: string, { end }: TimeSlot, now: Date) => `${day} ${end}` <= chinaTime(now).slice(0, 13)
