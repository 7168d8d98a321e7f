/** What pages put on a map. */
import type { MapMarker, Spot } from '@/phone/map'
import newuseraddress from './newuseraddress.svg'
import shopweizhi1 from './shopweizhi1.svg'

export interface ShopMarker extends MapMarker {
  /** Absent on the user's own pin. */
  storeid?: string
}
/**
 * Its id is fixed at 0 and it has no storeid, which tells it from a shop's pin.
 */
export const userPin = ({ latitude, longitude }: Spot, alpha = 1): ShopMarker => ({
  id: 0,
  latitude,
  longitude,
  iconPath: newuseraddress,
  width: 24,
  height: 33,
  alpha,
})
/**
 * The marker's own id is the caller's number; the shop's id, a string, travels beside it in
 * storeid.
 */
export const shopPin = ({ id, latitude, longitude }: Spot & { id: string }, number: number): ShopMarker => ({
  id: number,
  storeid: id,
  latitude,
  longitude,
  iconPath: shopweizhi1,
  width: 24,
  height: 24,
})
