/** Questions to the shops nearby. The back end calls them advice. */
import { aes, get, listOf, plain, post, query } from '@/wire/endpoint'
import { split } from '@/wire/split'
import { spaced } from '@/wire/times'

export interface ShopQuestion {
  ids: string
  title: string
  content: string
  /** Comma-joined; empty or "[]" without any: read it with `picturesOf`. */
  image: string
  time: string
  userName: string
  userImage: string
  /** What shops have replied; only with the question's own page. */
  dtos?: ShopReply[] | null
}
export interface ShopReply {
  times: string
  /** 1: it has helped the user, -1: it hasn't, 0: not said yet. */
  ofUse: number
  dto: { storeId: string; storeName: string; storeImage: string; latitude: number; longitude: number }
}
export const picturesOf = ({ image }: Pick<ShopQuestion, 'image'>) => (image === '[]' ? [] : split(image))
/** "2024-03-05 9:07:02": hours without a zero before them. */
export const hourText = (time: string) =>
  spaced(time)
    .slice(0, 19)
    .replace(/ 0(\d:)/, ' $1')

/** Whether shops nearby take questions; a refusal says why not. */
export const questionsOpen = get('/advice/tadvice/renew', plain<null>())
export const askShops = post(
  '/advice/tadvice/save',
  plain<{
    city: string
    content: string
    district?: string
    image: string
    title: string
    latitude: number | string
    longitude: number | string
  }>(),
  plain<null>(),
)

/** 1 replied, 0 waiting for a reply. */
export const shopQuestions = get(
  '/advice/tadvice/userList',
  query<{ pageSize: number; state: 0 | 1 }>(),
  plain<{ records: ShopQuestion[]; total: number }>(),
)
export const searchShopQuestions = get(
  '/advice/tadvice/userSearch',
  query<{ pageSize: number; where: string }>(),
  listOf(plain<ShopQuestion>(), 'records'),
)
export const shopQuestion = get('/advice/tadvice/info', query<{ adviceId: string }>(), aes<ShopQuestion | null>())
/** Says once whether a shop's reply has helped. */
export const rateReply = post(
  '/advice/tadvice/ofUse',
  plain<{ id: string; use: boolean; storeId: string }>(),
  plain<null>(),
)
export const deleteShopQuestion = post('/advice/tadvice/delete', plain<{ id: string }>(), plain<null>())
