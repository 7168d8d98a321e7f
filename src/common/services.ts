/** The way into a shop's offers. */
import { isPackage, type ServiceItem, type ServicePackage } from '../api/services'
import { push } from '../phone/pages'
import { seeprojecttype } from './shop-page'

/** Opens an offer's page from its shop, or from elsewhere: then the page leads to the shop, too. */
export function openOffer(offer: ServiceItem | ServicePackage, from: 'shop' | 'elsewhere' = 'shop') {
  const query = { id: offer.id, shop_id: offer.storeId, type: from === 'shop' ? 'shop' : undefined }
  if (isPackage(offer)) return push('/pages/shop/shopservice/setmealdetail', query)
  seeprojecttype.set(0)
  return push('/pages/shop/shopservice/singlemealdetail', query)
}
