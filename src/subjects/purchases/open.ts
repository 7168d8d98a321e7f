/** The way into a bought service or package. */
import type { PurchasedService } from './api'
import { push } from '@/phone/pages'
import { stored } from '@/phone/storage'

/** The purchase that its page shows. */
export const seeproject = stored<PurchasedService | null>('seeproject', null)

export function openPurchase(purchase: PurchasedService) {
  seeproject.set(purchase)
  return push('/pages/user/purchased/purchaseddetail')
}
