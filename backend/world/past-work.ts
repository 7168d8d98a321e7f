/** Finished work orders of the time before the demo world began, and whose they were. */
import { demo } from '../members'
import { day, shops } from './shops'

export interface PastWork {
  userId: string
  storeId: string
  orderId: string
  /** When the car left. */
  time: string
}
/** A work order that gets finished joins them. */
export const pastWork: PastWork[] = [0, 1, 0, 6, 9, 2, 5, 14, 0, 22, 31, 1, 47, 58, 63, 71].map((place, k) => ({
  userId: demo.id,
  storeId: shops[place]!.store.id,
  orderId: `17700000000000${String(100 + k)}`,
  time: day(-12 - k * 23, '16:20:00'),
}))
