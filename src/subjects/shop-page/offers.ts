/** The way into a shop's offers. */
import { isPackage, type ServiceItem, type ServicePackage } from '@/subjects/services/api'
import { infoDistance } from './api'
import { push } from '@/phone/pages'
import { call } from '@/wire/ask'
import { latitude, longitude } from '@/subjects/places/city'

/** Opens an offer's page from its shop, or from elsewhere: then the page leads to the shop, too. */
export function openOffer(offer: ServiceItem | ServicePackage, from: 'shop' | 'elsewhere' = 'shop') {
  const query = { id: offer.id, shop_id: offer.storeId, type: from === 'shop' ? 'shop' : undefined }
  return push(`/pages/shop/shopservice/${isPackage(offer) ? 'setmealdetail' : 'singlemealdetail'}`, query)
}

/**
 * Whether a shop may sell, and its customer-service worker: a status of -1 or -2 bars its offers. Undefined when nobody
 * can tell.
 */
export async function getShopInfo(storeId: string) {
  const reply = await call(infoDistance, { storeId, lat1: latitude.get(), lon1: longitude.get() })
  if (reply.ok) return reply.data?.store
  return reply.message.includes('注销') ? { status: -2, customerService: '' } : undefined
}
