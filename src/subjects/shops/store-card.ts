/** What the lists of shops show differently on the shop card. */
import { distanceText, roundedDistanceText, type FeaturedService, type StoreListItem, type StoreRecord } from './api'
import { skinOf } from './skins'

interface StoreCardLook {
  /** A long name takes a second line instead of being cut. */
  longName: boolean
  place: (store: StoreRecord) => string
  distance: (metres: number) => string
  visitors: string
  /** Whose counts show although they are 0. */
  zeros: 'nobody' | 'quick' | 'all'
  /** Over the cover of a resting shop, above "休息中". */
  resting: string
  /** Words along the lower and along the upper edge of the cover. */
  partner: (store: StoreRecord) => string
  support: (store: StoreRecord) => string
  /** Who shows that cars are fetched and returned. */
  pickup: 'nobody' | 'quick' | 'all'
  /** How many free services and how many services show. What doesn't fit is pushed sideways. */
  free: number
  serve: number
  /** Stands before the services. */
  note: string
  /** Coupons, VIP cards and featured services. */
  offers: boolean
  theme: (shop: StoreListItem) => string
  /** A quick-wash shop stands on a ground of its own, has the sign alone, or looks like the others. */
  quick: 'ground' | 'sign' | 'plain'
  /** What a service saves, on the cards of quick-wash shops. */
  saving: boolean
  /** Layout units that the name and the prices of a service share; the second while a price is very long. */
  service: [number, number]
}

const none = () => ''
export const partner = ({ cooperate }: StoreRecord) => ['', '联盟门店', '合作门店'][cooperate] ?? ''
const support = ({ supportPlatform }: StoreRecord) => (supportPlatform === 1 ? '平台支持' : '')
/** Whether the shop fetches cars, brings them back, or both. */
export const drivesText = ({ pickup, pickOut }: StoreRecord) =>
  pickup === 1 ? (pickOut === 1 ? '接送车' : '上门接车') : pickOut === 1 ? '送车到家' : ''
/** Without the province. */
export const shortLocation = (location: string | null) => (location ?? '').replace(/^.*?省/, '')

const list: StoreCardLook = {
  longName: false,
  place: store => store.location,
  distance: distanceText,
  visitors: '访客数',
  zeros: 'nobody',
  resting: '门店',
  partner,
  support: none,
  pickup: 'quick',
  free: 4,
  serve: 5,
  note: '',
  offers: true,
  theme: skinOf,
  quick: 'ground',
  saving: false,
  service: [330, 290],
}
const home: StoreCardLook = {
  ...list,
  place: store => store.address,
  zeros: 'quick',
  support: store => (partner(store) ? '' : support(store)),
  pickup: 'all',
  serve: Infinity,
  service: [350, 300],
}
const search: StoreCardLook = {
  ...list,
  distance: roundedDistanceText,
  visitors: '访客总量',
  resting: '店铺',
  pickup: 'all',
  theme: ({ style }) => style,
  quick: 'sign',
  service: [350, 300],
}
const older: StoreCardLook = {
  ...list,
  distance: metres => `${Math.trunc(metres) / 1000}km`,
  zeros: 'all',
  partner: none,
  pickup: 'nobody',
  theme: none,
  saving: true,
  service: [350, 300],
}
export const storeCards = {
  list,
  older,
  home,
  /** Shops for a hot word. */
  tip: { ...home, distance: roundedDistanceText, theme: none },
  quality: { ...home, partner: none, support, theme: none },
  search,
  new: { ...search, theme: none, quick: 'plain' },
  collected: { ...search, distance: distanceText, partner: none, free: 3, serve: 3, theme: none, quick: 'plain' },
  past: {
    ...older,
    longName: true,
    place: store => shortLocation(store.location),
    distance: metres => `${(metres / 1000).toFixed(2)}km`,
    visitors: '访客量',
    support: () => '历史维保',
    free: Infinity,
    serve: Infinity,
    note: '新店入住',
    offers: false,
    quick: 'plain',
  },
} satisfies Record<string, StoreCardLook>
export type StoreCardForm = keyof typeof storeCards

/** The greatest width of a service's name, in layout units: long prices leave less. */
export function serviceNameWidth({ price, discountPrice }: FeaturedService, [both, offer]: [number, number]) {
  const [old, now] = [String(price).length, String(discountPrice).length]
  const short = [price, discountPrice].every(amount => Number(amount) < 1_000_000)
  return Math.max(0, short ? both - 20 * (old + now) : offer - 20 * now)
}
