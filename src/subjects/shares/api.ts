/** What car owners send each other. The back end keeps each shared thing under an id, which its web page is opened with. */
import { ecb } from '@noble/ciphers/aes.js'
import { bytesToHex, hexToBytes, utf8ToBytes } from '@noble/ciphers/utils.js'
import { settings } from '@/settings'
import { aes, get, plain, post, query, rsa } from '@/wire/endpoint'
import type { CouponDef } from '@/subjects/coupons/api'
import type { Product } from '@/subjects/products/api'
import type { ServiceItem } from '@/subjects/services/api'
import type { StoreRecord } from '@/subjects/shops/api'
import type { VipCard } from '@/subjects/vipcards/api'

export const shareTypes = { product: 1, vipCard: 2, service: 3, servicePackage: 4, coupon: 5 }
export type SharedKind = keyof typeof shareTypes

/** Answers the share's id. */
export const saveUser = post(
  '/share/store-share/saveUser',
  plain<{ type: number; id: string; storeId: string }>(),
  plain<string>(),
)

type Offer = Pick<ServiceItem, 'id' | 'storeId' | 'projectName' | 'price' | 'discountPrice' | 'topImage'>
interface StoreSummary {
  store: StoreRecord
  visitorSize: number
  appointmentAllSize: number
}
/** What each type holds; a shop is shared by its link. */
interface Shared {
  1: Product
  2: VipCard
  3: Offer
  4: Offer
  /** In the wide design `conponsScope` is the scope's place in the row, else its name. */
  5: Omit<CouponDef, 'conponsScope'> & { conponsScope: string | number }
  6: StoreSummary
}
/** A shared thing as its card shows it. */
export type ShareData = { [T in keyof Shared]: Shared[T] & { shareType: T } }[keyof Shared]

type Thing = Shared[1 | 2 | 3 | 5]
export interface ShareRecord {
  storeShare: { type: number }
  /** The thing, or a list that begins with it; packages lie in a list of their own. */
  data: Thing | Thing[] | { list: Offer[] } | null
}
export const shareInfo = get('/share/store-share/info', query<{ shareId: string }>(), plain<ShareRecord>())
/** Takes the shop's id. */
export const storeInfo = post('/store/user/info', rsa<string>(), aes<StoreSummary>())

export function sharedThing({ storeShare: { type }, data }: ShareRecord): ShareData | undefined {
  const [first] = [data].flat()
  const thing = type === shareTypes.servicePackage ? (first as { list?: Offer[] } | null)?.list?.[0] : first
  return thing && type >= 1 && type <= 5 ? ({ ...thing, shareType: type } as ShareData) : undefined
}

// ---- Texts that lead to a shared thing when they are copied

/** The key's bytes are written out in digits, and those are the cipher's key. */
const cipher = () => ecb(utf8ToBytes(bytesToHex(utf8ToBytes(settings.shareKey))))
export const shareText = (shareId: string) => `share:${bytesToHex(cipher().encrypt(utf8ToBytes(shareId)))}`
/** "" for what wasn't written with the same key. */
function decryptData(digits: string) {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(cipher().decrypt(hexToBytes(digits)))
  } catch {
    return ''
  }
}
/** The share and the shop that a text names, each "" if it doesn't. */
export const readShareText = (text: string) => ({
  shareId: text.includes('share:') ? decryptData(text.split(':')[1]!) : '',
  storeId: text.match(/\/download_new\/\?storeId=([^&#\s]*)/)?.[1] ?? '',
})
