/** Where the activity centre looks around; its full lists take it over. */
import { stored } from '@/phone/storage'

export interface SquareAddress {
  address: string
  /** Empty when the phone was never located. */
  city: string
  latitude: number
  longitude: number
  /** The district; unknown for a place that was picked. */
  tuijianquyu?: string
}
export const squareAddress = stored<SquareAddress | null>('squareAddress', null)

/** As requests name it. */
export const around = (place: SquareAddress | null | undefined) => ({
  city: place?.city ?? '',
  lat1: place?.latitude ?? '',
  lon1: place?.longitude ?? '',
})
