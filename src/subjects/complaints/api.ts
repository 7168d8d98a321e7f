/** What users have to say against a shop, or about a wrong entry. */
import { fields, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

export interface Complaint {
  storeId: string
  comment: string
  /** Comma-joined addresses. */
  picture: string
  /** It concerns an order, named by `orderId`. */
  placeOrder: boolean
  orderId?: string
  /** Absent from reports of a wrong entry. */
  type?: string
}
export const insertComplaint = post('/complaint/insert', rsa<Complaint>(), plain<{ state: string } | null>())
/** Kinds of complaints, each with its reasons joined by ",". */
export const complaintTypes = get('/complaint/complaint-type/list', listOf(plain<{ typeName: string; res: string }>()))

/** A complaint as the platform handles it. `auditStatus`: 0 waits, 1 is looked into, 2 is answered. */
interface Handled {
  type: string | null
  comment: string
  /** Both date-time texts are joined by "T". */
  time: string
  handleTime: string
  auditStatus: number
}
export interface ListedComplaint extends Handled {
  plaintId: string
  storeName: string
  /** Who has answered; null before that. */
  handle: string | null
}
export const listComplaints = post(
  '/complaint/listUser',
  fields<{ pageSize: number }>(),
  listOf(plain<ListedComplaint>(), 'list'),
)
export interface ShopComplaint extends Handled {
  userName: string
  /** Comma-joined addresses, "" for none. */
  picture: string
  handleName: string
  auditOpinion: string
  /** Addresses, each followed by ",". */
  auditImage: string | null
  /** 1 to 5; -1 while the user hasn't rated the answer. */
  stars: number
}
export const complaintInfo = get('/complaint/info', query<{ id: string }>(), plain<ShopComplaint>())
/** Rates the answer, once. `operator` is the complaint's type. */
export const rateComplaint = post(
  '/complaint/stars',
  plain<Pick<ShopComplaint, 'auditImage' | 'auditOpinion' | 'stars'> & { id: string; operator: string | null }>(),
  plain<null>(),
)
