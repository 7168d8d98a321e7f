/** What car owners send each other. The back end keeps each shared thing under an id, which its web page is opened with. */
import { plain, post } from '../wire/endpoint'

export const shareTypes = { product: 1, vipCard: 2, service: 3, servicePackage: 4, coupon: 5 }
export type SharedKind = keyof typeof shareTypes

/** Answers the share's id. */
export const saveUser = post(
  '/share/store-share/saveUser',
  plain<{ type: number; id: string; storeId: string }>(),
  plain<string>(),
)
