/** The way into a bought service or package. */
import type { PurchasedService } from './api'
import { push } from '@/phone/pages'
import { stored } from '@/phone/storage'
import { seeprojecttype } from '@/subjects/shop-page/handover'

/** The purchase that its page shows. */
export const seeproject = stored<PurchasedService | null>('seeproject', null)

export function openPurchase(purchase: PurchasedService) {
  seeproject.set(purchase)
  seeprojecttype.set(purchase.singleDTO ? 0 : 1)
  return push('/pages/user/purchased/purchaseddetail')
}
