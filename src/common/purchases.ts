/** The way into a bought service or package. */
import type { PurchasedService } from '../api/purchases'
import { push } from '../phone/pages'
import { stored } from '../phone/storage'
import { seeprojecttype } from './shop-page'

/** The purchase that its page shows. */
export const seeproject = stored<PurchasedService | null>('seeproject', null)

export function openPurchase(purchase: PurchasedService) {
  seeproject.set(purchase)
  seeprojecttype.set(purchase.singleDTO ? 0 : 1)
  return push('/pages/user/purchased/purchaseddetail')
}
