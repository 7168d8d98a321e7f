/** VIP cards: several uses of a shop's services for one price. */
import { aes, get, query } from '@/wire/endpoint'

export interface VipCard {
  vipId: string
  storeId: string
  storeName: string
  address: string
  vipName: string
  price: number
  discountPrice: number
  publishTime: string
  validTime: string
  /** Comma-joined pictures, the card's face first. */
  backImage: string
  detailsImage: string
  discountDescribe: string
  serviceLabel: string
  signDescribe: string
  /** Car types, "&", brands. */
  label: string
  vipSize: number
  vipSurplusSize: number
  /** 0: no longer valid. */
  state: number
  /** Above 0 with gifts. */
  give: number
  details: string
  instructions: string
  describes: string
}

/** A shop's cards, with its customer-service worker. */
export const listVipCards = get(
  '/vip-card/selectId',
  query<{ storeId: string; pageSize: number }>(),
  aes<{ customerService: string; list: VipCard[] }>(),
)
