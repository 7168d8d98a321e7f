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
import type { Member } from '../members'
import { answer, pageOf } from '../wire'
import { onShelf } from '../world/products'
import { hasClaimed } from './coupons'
import { near, shopsAround } from './home'
import { inList } from './shops'

type From = Parameters<typeof near>[0]

/** Coupons that take an amount off; the centre knows no others. */
const coupons = (who: Member, from: From) =>
  shopsAround(from).flatMap(({ shop, distance }) =>
    shop.coupons
      .filter(({ money }) => money > 0)
      .map((coupon): CenterCoupon & { since: string } => {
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
answer(allCoupons, ({ user, fields }) => pageOf(coupons(user, fields), fields.pageSize))
answer(couponsByAmount, ({ user, fields }) =>
  pageOf(
    coupons(user, fields).toSorted((a, b) => b.money - a.money),
    fields.pageSize,
  ),
)
answer(newestCoupons, ({ user, fields }) =>
  pageOf(
    coupons(user, fields).toSorted((a, b) => b.since.localeCompare(a.since)),
    fields.pageSize,
  ),
)
answer(couponsOfType, ({ user, fields }) =>
  pageOf(
    coupons(user, fields).filter(({ scope }) => scope === fields.type),
    fields.pageSize,
  ),
)

const services = (from: From) => near(from, shop => shop.services.map(inList))
answer(servicesByPrice, ({ fields }) =>
  pageOf(
    services(fields).toSorted((a, b) => a.discountPrice - b.discountPrice),
    fields.pageSize,
  ),
)
answer(servicesOfType, ({ fields }) => {
  const fits = ({ type, price, discountPrice }: { type: string; price: number; discountPrice: number }) =>
    fields.type === '超值' ? discountPrice < price * 0.6 : type === fields.type
  return pageOf(
    near(fields, shop => shop.services.filter(fits).map(inList)),
    fields.pageSize,
  )
})
answer(centerPackages, ({ fields }) =>
  pageOf(
    near(fields, shop => shop.packages),
    fields.pageSize,
  ),
)

const products = (from: From) =>
  near(from, shop => shop.products.filter(onShelf)).map((product, n) => ({
    ...product,
    install: n % 3 ? '' : '到店安装',
  }))
answer(recommendedProducts, ({ fields }) => pageOf(products(fields).toReversed(), fields.pageSize, 6))
answer(productsByPrice, ({ fields }) =>
  pageOf(
    products(fields).toSorted((a, b) => a.price - b.price),
    fields.pageSize,
  ),
)
answer(productsBySales, ({ fields }) =>
  pageOf(
    products(fields).toSorted((a, b) => b.saleCount - a.saleCount),
    fields.pageSize,
  ),
)
