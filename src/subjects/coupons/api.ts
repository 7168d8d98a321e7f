/** Coupons: what shops and the platform offer, what a member holds, and what they take off a price. */
import { accMul, add } from '@/kit/amounts'
import { aes, get, listOf, post, query, rsa } from '@/wire/endpoint'
import { dayOf } from '@/wire/times'

export interface CouponDef {
  /** This row of the list; claims name `couponsId`. */
  id: string
  couponsId: string
  /** The issuing shop. */
  businessId: string
  couponsName: string
  /** 0 money off, 1 voucher, 2 discount. */
  couponType: 0 | 1 | 2
  conponsScope: string
  money: number
  /** 8.5 means 85 % of the price. */
  discount: number
  /** Order amount from which the coupon applies. */
  limitMoney: number
  startTime: string
  endTime: string
  useDemand: string
  /** The user has claimed it. */
  receive: boolean
  /** Background picture; one whose address holds "landscape" marks the wide design. */
  style: string
  /** Issued, and still unclaimed. */
  allNumber: number
  number: number
  /** 0: can't be combined with a platform coupon. */
  specialoffer: number
  /** At a checkout: why it can't be used. */
  error?: string
}

/** What a shop offers, page by page. */
export const selectValidState = get(
  '/coupons/selectValidState',
  query<{ pageSize: number; storeId: string }>(),
  aes<{ list: CouponDef[]; total: number }>(),
)
/** Claims a shop's coupon for the user. */
export const userCollar = get('/userCoupon/userCollar', query<{ store_id: string; coupon_id: string }>(), aes<null>())

/** What a coupon is for; share records count them from 0. */
export const couponScopes = ['通用', '保养', '车检', '洗车', '材料', '工时']

/** Drawn wide, as its picture asks for. */
export const isWide = ({ style }: Pick<CouponDef, 'style'>) => !!style?.includes('landscape')

const verbs = ['减', '抵', '享']
/** "满200减30", as the shop cards have it; nothing for a kind that is not known. */
export const couponOffer = ({ couponType, limitMoney, money, discount }: CouponDef) =>
  verbs[couponType] ? `满${limitMoney}${verbs[couponType]}${couponType === 2 ? `${discount}折` : money}` : ''
/** "￥30" or "8.5折". */
export const couponValue = ({ couponType, money, discount }: Pick<CouponDef, 'couponType' | 'money' | 'discount'>) =>
  couponType === 2 ? `${discount}折` : `￥${money}`

/** The platform's coupons for new users. */
export interface NewUserCoupon {
  id: string
  conponsScope: string
  money: number
  /** Above 0: costs points, and isn't handed out yet. */
  integral: number
}
export const userStageList = get(
  '/couponsqv/userStageList',
  query<{ pageSize: number }>(),
  listOf(aes<NewUserCoupon>(), 'list'),
)
/** Hands out all of them at once. */
export const freeCollar = get('/userCoupon/freeCollar', aes<null>())

/** A coupon in the user's wallet. */
export interface WalletCoupon {
  /** The user's copy; `couponsId` names what was issued. */
  id: string
  couponsId: string
  couponsName: string
  couponType: 0 | 1 | 2
  discount: number
  money: number
  limitMoney: number
  conponsScope: string
  useDemand: string
  /** The issuing shop; the platform's own have none. */
  businessId: string
  businessName: string
  getTime: string | null
  validTime: string | null
  /** A note on one that is used or over. */
  surplustime: string | null
}
const wallet = <const P extends string>(path: P) =>
  get(path, query<{ pageSize: number }>(), listOf(aes<WalletCoupon>(), 'list'))
/** What the user holds of shops' coupons, and of the platform's: still good, used and over. */
export const unusedList = wallet('/userCoupon/unusedList')
export const usedList = wallet('/userCoupon/usedList')
export const expireList = wallet('/userCoupon/expireList')
export const unusedPlaList = wallet('/userCoupon/unusedPlaList')
export const usedPlaList = wallet('/userCoupon/usedPlaList')
export const expirePlaList = wallet('/userCoupon/expirePlaList')

/** A discount may come with an amount, which then stands for it. */
export const heldValue = (coupon: Pick<WalletCoupon, 'couponType' | 'money' | 'discount'>) =>
  Number(coupon.money) ? `￥${coupon.money}` : couponValue(coupon)
/** How a friend is told of it. */
export const recommendation = ({
  couponsName,
  couponType,
  limitMoney,
  money,
  discount,
  businessName,
}: Pick<WalletCoupon, 'couponsName' | 'couponType' | 'limitMoney' | 'money' | 'discount' | 'businessName'>) =>
  `推荐优惠券${couponsName}\n满${limitMoney}${couponType === 2 ? `享${discount}折` : `立减${money}`}\n${businessName}`

// ---- At a checkout

/** A coupon that the user holds, with what it grants under one of two names. */
export interface CheckoutCoupon {
  /** The user's copy. */
  userCoupon: {
    id: string
    couponsId: string
    getTime: string
    validTime: string
  }
  /** Issued by a shop. */
  coupons?: CouponDef
  /** Issued by the platform. */
  couponsqv?: CouponDef
}
export const termsOf = ({ coupons, couponsqv }: CheckoutCoupon) => (coupons ?? couponsqv)!

/** How an order names a coupon; both texts are empty when none is used. */
export interface CouponRef {
  conId: string
  id: string
}
export const noCoupon: CouponRef = { conId: '', id: '' }
/** For orders of several shops and for work orders; the checkout of a single product names the user's copy twice. */
export const couponRef = (coupon?: CheckoutCoupon): CouponRef =>
  coupon ? { conId: termsOf(coupon).couponsId, id: coupon.userCoupon.id } : noCoupon

/** The user's coupons of a shop, by its id. */
export const payStoreUnused = post('/product/product-buy/payStoreUnused', rsa<string>(), listOf(aes<CheckoutCoupon>()))
export const payPlatformUnused = get('/product/product-buy/payPlatformUnused', listOf(aes<CheckoutCoupon>()))

/** As the sheets show them: with dates in place of times. */
export const couponRows = (rows: CheckoutCoupon[]) =>
  rows
    .filter(row => row.userCoupon && termsOf(row))
    .map(({ userCoupon, ...row }): CheckoutCoupon => ({
      ...row,
      userCoupon: {
        ...userCoupon,
        getTime: dayOf(userCoupon.getTime),
        validTime: dayOf(userCoupon.validTime),
      },
    }))

/** "8.5折" of a price, in whole fen. */
const part = (price: number, discount: number) => Math.round(accMul(accMul(price, discount), 10) ?? 0) / 100
/** The price after these coupons, one after the other. The platform's comes first. */
export const priceAfter = (price: number, ...coupons: (CheckoutCoupon | undefined)[]) =>
  coupons.reduce((left, coupon) => {
    if (!coupon) return left
    const { couponType, discount, money } = termsOf(coupon)
    return Math.max(couponType === 2 ? part(left, discount) : add(left, -money), 0)
  }, price)
