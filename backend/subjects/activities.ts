/** The activity centre: coupons, services and products of the shops around a place. */
import {
  allCoupons,
  centerPackages,
  couponsByAmount,
  couponsOfType,
  newestCoupons,
  productsByPrice,
  productsBySales,
  recommendedProducts,
  servicesByPrice,
  servicesOfType,
  type CenterCoupon,
} from '@/subjects/activities/api'
import type { Near } from '@/subjects/home/api'
import type { ServiceItem } from '@/subjects/services/api'
import type { Endpoint } from '@/wire/endpoint'
import type { Member } from '../members'
import { answer, pageOf } from '../wire'
import { hasClaimed } from './coupons'
import { near, productsAround, shopsAround } from './home'
import { inList } from './shops'

/**
 * Borrowed from near's own parameter, so the two cannot drift apart.
 */
type From = Parameters<typeof near>[0]

/** Coupons that take an amount off; the centre knows no others. */
const coupons = (who: Member, from: From) =>
  shopsAround(from).flatMap(({ shop, distance }) =>
    shop.coupons
      .filter(({ money }) => money > 0)
      .map((coupon): CenterCoupon & { since: string } => {
        // Some names change on the way out: conponsScope becomes scope and useDemand becomes
        // usedemand, which is left empty for ids ending in 2. The since value is there for
        // newestCoupons to sort by.
        const { couponsId, businessId, couponsName, conponsScope, money, limitMoney, useDemand, endTime } = coupon
        return {
          couponsId,
          businessId,
          businessName: shop.store.name,
          couponsName,
          scope: conponsScope,
          money,
          limitMoney,
          usedemand: couponsId.endsWith('2') ? '' : useDemand,
          endTime,
          distance: String(distance),
          receive: hasClaimed(who, coupon),
          since: coupon.startTime,
        }
      }),
  )
/**
 * Registers an endpoint whose rows are worked out in full, filtered and sorted, before pageOf
 * takes its page; cutting first would sort only within a page. The type is cast to string although
 * it may be absent, so only rows of endpoints that send it should read it.
 */
const list = <T>(
  endpoint: Endpoint<Near & { type?: string }, T[], 'query'>,
  rows: (from: From & { type: string }, who: Member) => T[],
) => answer(endpoint, ({ user, fields }) => pageOf(rows(fields as From & { type: string }, user), fields.pageSize))

list(allCoupons, (from, who) => coupons(who, from))
list(couponsByAmount, (from, who) => coupons(who, from).toSorted((a, b) => b.money - a.money))
// Compares start times as text, newest first, so it relies on their format sorting in order of
// time.
list(newestCoupons, (from, who) => coupons(who, from).toSorted((a, b) => b.since.localeCompare(a.since)))
list(couponsOfType, (from, who) => coupons(who, from).filter(({ scope }) => scope === from.type))

/**
 * Strictly under 60 percent: at a price of 100, 59 is a bargain and 60 is not.
 */
const isBargain = ({ price, discountPrice }: ServiceItem) => discountPrice < price * 0.6
// Sorting happens after inList, so inList must keep discountPrice.
list(servicesByPrice, from =>
  near(from, shop => shop.services.map(inList)).toSorted((a, b) => a.discountPrice - b.discountPrice),
)
// 超值 is judged by price, while other types are compared with the service's own type. The filter
// runs before inList, on the full service, and type is split off so that near receives only the
// place.
list(servicesOfType, ({ type, ...from }) =>
  near(from, shop =>
    shop.services.filter(service => (type === '超值' ? isBargain(service) : service.type === type)).map(inList),
  ),
)
list(centerPackages, from => near(from, shop => shop.packages))

// The first 30 are taken and then turned round, so the thirtieth leads. Reversing before the cut
// would pick the other end of the list.
list(recommendedProducts, from => productsAround(from).slice(0, 30).toReversed())
list(productsByPrice, from => productsAround(from).toSorted((a, b) => a.price - b.price))
list(productsBySales, from => productsAround(from).toSorted((a, b) => b.saleCount - a.saleCount))
