/** What users have to say against a shop, or about a wrong entry. */
import { get, plain, post, rsa } from '@/wire/endpoint'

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
export const complaintTypes = get('/complaint/complaint-type/list', plain<{ typeName: string; res: string }[]>())
