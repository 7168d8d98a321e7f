import { tapAd } from '@/subjects/ads/reports'
import { push } from '@/phone/pages'
import type { UsedCarAd } from './api'

/** The car's own page lies at the market, and so does what its taps are counted under. */
export function openCar({ carIds }: UsedCarAd) {
  tapAd(carIds)
  return push('/pages/webVue/allActivity', { type: 3, carId: carIds })
}
