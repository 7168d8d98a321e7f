/** What shops sell as work, and who has bought it. */
import {
  findPackages,
  findServices,
  listPackages,
  listServices,
  listServicesOfType,
  packageInfo,
  purchasedPackage,
  selectPackage,
  selectService,
  serviceInfo,
  serviceTypes,
  type ServiceItem,
  type ServicePackage,
} from '@/subjects/services/api'
import { answer, pageOf, refuse } from '../wire'
import { day, formerShops, shopOf, shops, type Shop } from '../world/shops'

/**
 * Answers questions about a shop's services and packages, in two ways. Lists start from a shop id,
 * may be narrowed by type or name, and pass through found, which counts the rows before it pages
 * them. Single offers come by their own id alone, so findOffer searches shop after shop and hands
 * back the shop as well.
 */
const found = <T>(rows: T[], page: string) => ({ list: pageOf(rows, page), total: rows.length })
const named = <T extends { projectName: string }>(rows: T[], where: string) =>
  rows.filter(({ projectName }) => projectName.includes(where.trim()))
/**
 * An unknown shop gives an empty list here, not a refusal.
 */
const servicesOf = (storeId: string) => shopOf(storeId)?.services ?? []
const packagesOf = (storeId: string) => shopOf(storeId)?.packages ?? []

answer(listServices, ({ fields: { storeId, pageSize } }) => found(servicesOf(storeId), pageSize))
// The type arrives as a one-based number in text: '1' picks serviceTypes[0].
answer(listServicesOfType, ({ fields: { storeId, pageSize, type } }) =>
  found(
    servicesOf(storeId).filter(service => service.type === serviceTypes[Number(type) - 1]),
    pageSize,
  ),
)
answer(listPackages, ({ fields: { storeId, pageSize } }) => found(packagesOf(storeId), pageSize))
answer(findServices, ({ fields: { storeId, pageSize, where } }) => found(named(servicesOf(storeId), where), pageSize))
answer(findPackages, ({ fields: { storeId, pageSize, where } }) => found(named(packagesOf(storeId), where), pageSize))

function findOffer<T extends { id: string }>(offers: (shop: Shop) => T[], id: string) {
  // Former shops come last but do count, so that an offer of a shop that has gone can still be
  // opened by its id.
  for (const shop of [...shops, ...formerShops]) {
    const offer = offers(shop).find(o => o.id === id)
    if (offer) return { offer, shop }
  }
  // Callers take offer and shop from the result unchecked, so they rely on refuse not coming back.
  return refuse('该服务已下架')
}
/** A service or package with its shop. */
export const offerOf = (id: string) =>
  findOffer<ServiceItem | ServicePackage>(shop => [...shop.services, ...shop.packages], id)
const serviceOf = (id: string) => findOffer(shop => shop.services, id)
const packageOf = (id: string) => findOffer(shop => shop.packages, id)

answer(selectService, ({ fields: { serviceId } }) => {
  const { offer, shop } = serviceOf(serviceId)
  return {
    list: [{ ...offer, image: offer.topImage || offer.detailsImage }],
    customerService: shop.store.customerService,
  }
})
answer(selectPackage, ({ fields: { id } }) => {
  const { offer, shop } = packageOf(id)
  return { listItem: [offer], customerService: shop.store.customerService }
})
answer(purchasedPackage, ({ fields: { id } }) => ({ listItem: [packageOf(id).offer] }))
answer(serviceInfo, ({ fields: id }) => ({ list: [serviceOf(id).offer] }))
answer(packageInfo, ({ fields: id }) => {
  const { offer, shop } = packageOf(id)
  return { list: [offer], customerService: shop.store.customerService }
})

// One offer that is over.
const past = shops.find(({ store }) => store.name === '百川轮胎中心')!.services.at(-1)!
// Runs once on load and changes the shop's own service object, so lists and single answers both
// show the past date.
past.validTime = day(-3, '23:59:59')
