/** What the activity centre lists around a place: shops' coupons, services and products. */
import { aes, get, listOf, query } from '@/wire/endpoint'
import { productCenter, serviceCenter, type Near, type NearProduct, type NearService } from '@/subjects/home/api'
import type { ServicePackage } from '@/subjects/services/api'

/** A coupon that a shop offers. */
export interface CenterCoupon {
  couponsId: string
  /** The issuing shop. */
  businessId: string
  businessName: string
  couponsName: string
  /** One of `couponScopes`. */
  scope: string
  money: number
  /** Order amount from which the coupon applies. */
  limitMoney: number
  usedemand: string
  endTime: string
  /** Metres; may be missing, as with the other rows. */
  distance: number | string | null
  /** The user has claimed it. */
  receive: boolean
}
/** A service, or among the packages one of those. */
export type CenterService = NearService | (ServicePackage & Partial<Pick<NearService, 'name' | 'distance'>>)

const list = <T>(path: string) => get(path, query<Near & { type?: string }>(), listOf(aes<T>()))
export const allCoupons = list<CenterCoupon>('/coupons/center/listAll')
export const couponsByAmount = list<CenterCoupon>('/coupons/center/largeMoney')
export const newestCoupons = list<CenterCoupon>('/coupons/center/newest')
export const couponsOfType = list<CenterCoupon>('/coupons/center/listType')

export const servicesByPrice = list<CenterService>('/service/center/listAllPrice')
export const servicesOfType = list<CenterService>('/service/center/listType')
export const centerPackages = list<CenterService>('/service/center/listAllPackage')

export const recommendedProducts = list<NearProduct>('/product/center/recommend')
export const productsByPrice = list<NearProduct>('/product/center/listAllPrice')
export const productsBySales = list<NearProduct>('/product/center/salesVolume')
export { productCenter as allProducts, serviceCenter as allServices }
