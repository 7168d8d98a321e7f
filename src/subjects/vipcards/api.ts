/** VIP cards: several uses of a shop's services for one price. */
import type { PayType } from '@/subjects/payment/api'
import type { Refund, RefundState } from '@/subjects/purchases/api'
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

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
  /** Cards issued, and still on sale. */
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

interface OfShop {
  storeId: string
  /** The page's number, from 1. */
  pageSize: number
}
/** A shop's cards, with its customer-service worker. */
export const listVipCards = get(
  '/vip-card/selectId',
  query<OfShop>(),
  aes<{ customerService: string; list: VipCard[]; totalPurchase: number }>(),
)
/** What shops around a place sell, the nearest first. */
export const nearbyVipCards = get(
  '/vip/center/listAll',
  query<{ city: string; lat1: number | string; lon1: number | string; pageSize: number }>(),
  listOf(aes<VipCard>()),
)
/** Takes the card's id. */
export const vipCardInfo = post('/vip-card/info', rsa<string>(), aes<{ list: VipCard[] }>())

/** A service in a card. */
export interface VipCardService {
  productName: string
  /** Uses that the card includes. */
  size: number
  /** 1: a gift. */
  give: number | null
  /** Days that a gift stays valid after the purchase. */
  giveDay: number
  /** Comma-joined pictures; may be empty. */
  image: string
  detailsImage: string
  /** Quantity for each use. */
  productSize: number
  unit: string
  price: number
  discountPrice: number
}
export const selectShopVip = get(
  '/vip-card-service/selectShopVip',
  query<{ storeId: string; vipId: string }>(),
  listOf(aes<VipCardService>(), 'list'),
)

/** Creates the order and answers its pay ticket. */
export const buyVipCard = post(
  '/buy/vipCard',
  rsa<{ appName: string; payType: PayType; storeId: string; vipId: string }>(),
  plain<string>(),
)

// ---- Bought cards

export interface VipCardPurchase extends Pick<
  VipCard,
  | 'vipId'
  | 'vipName'
  | 'storeId'
  | 'storeName'
  | 'address'
  | 'price'
  | 'publishTime'
  | 'validTime'
  | 'backImage'
  | 'detailsImage'
  | 'details'
  | 'instructions'
> {
  /** The purchase; its order number. */
  buyId: string
  userId: string
  latitude: number
  longitude: number
  /** What was paid; empty or 0 for the full price. */
  discountPrice: number | null
  getTime: string
  /** When and by whom it was last used. */
  latelyTime: string | null
  inputer: string | null
  refundState: RefundState
}
export const paidFor = ({ discountPrice, price }: Pick<VipCardPurchase, 'discountPrice' | 'price'>) =>
  discountPrice || price

const bought = <const P extends string>(path: P) =>
  get(path, query<{ pageSize: number }>(), listOf(aes<{ cardUser: VipCardPurchase }>(), 'records'))
/** Cards that can still be used, and those that are over. */
export const selectUser = bought('/vip-card-user/selectUser')
export const selectUserInvalid = bought('/vip-card-user/selectUserInvalid')

/** What is left of a service in a bought card. */
export interface VipCardServiceBalance extends Pick<
  VipCardService,
  'productName' | 'size' | 'give' | 'image' | 'productSize' | 'unit'
> {
  surplusSize: number
}
export const selectStoreUser = get(
  '/vip-card-user/selectStoreUser',
  query<OfShop & { vipId: string; buyId: string }>(),
  listOf(aes<VipCardServiceBalance>(), 'serviceGetList'),
)
/** A use of the card, by the technician; the latest comes first. */
export interface VipCardUse {
  getTime: string
  worName: string
}
export const selectUses = get(
  '/vip-card-use/selectUseUserVipBuy',
  query<{ vipId: string; pageSize: number; store_id: string; buy_id: string }>(),
  listOf(aes<VipCardUse>(), 'getList'),
)

export const refundInfo = get(
  '/card/vip_card_buy_return/infoUser',
  query<{ storeId: string; vipId: string; buyId: string }>(),
  aes<Refund | null>(),
)
export const askRefund = post(
  '/card/vip_card_buy_return/save',
  aes<{ buyId: string; cardId: string; describes: string; storeId: string; userId: string }>(),
  plain<null>(),
)
/** Takes the refund's id. */
export const withdrawRefund = post('/card/vip_card_buy_return/delete', aes<string>(), plain<null>())
