/** The way into a shop's offers, and what their openers leave for them. */
import { isPackage, type ServiceItem, type ServicePackage, type ServiceTitle } from '../api/services'
import { push } from '../phone/pages'
import { stored } from '../phone/storage'

/** What the single service page shows: 0 a single service, 1 a package. It stays until the next opener writes it. */
export const seeprojecttype = stored<number | string>('seeprojecttype', 0)
/** The shop's service tabs, for its catalogue. */
export const fuwutitle = stored<ServiceTitle[]>('fuwutitle', [])

/** Opens an offer's page from its shop, or from elsewhere: then the page leads to the shop, too. */
export function openOffer(offer: ServiceItem | ServicePackage, from: 'shop' | 'elsewhere' = 'shop') {
  const query = { id: offer.id, shop_id: offer.storeId, type: from === 'shop' ? 'shop' : undefined }
  if (isPackage(offer)) return push('/pages/shop/shopservice/setmealdetail', query)
  seeprojecttype.set(0)
  return push('/pages/shop/shopservice/singlemealdetail', query)
}
