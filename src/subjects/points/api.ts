/** Points that members earn and spend. */
import { get, plain, query } from '@/wire/endpoint'

export interface PointsRecord {
  /** What can be spent. */
  integral: number
  /** All that were ever earned: they make the grade, from 1 to 8. */
  integralHistory: number
  grade: number
  spendIntegral: number
  expireIntegral: number
}
export const pointsInfo = get('/integral/user-integral/info', query<{ identity: 0 }>(), plain<PointsRecord>())
