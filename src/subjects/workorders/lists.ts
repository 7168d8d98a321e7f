/** What all lists of work orders share. */
import { hasAddedItems, type WorkOrder } from './api'
import { dial } from '@/phone/device'
import { confirm, sheet, toast } from '@/phone/feedback'
import { push } from '@/phone/pages'
import { stored } from '@/phone/storage'
import { $gotoIM } from '@/subjects/chat/open'

/** The order that the user has tapped, for the page that opens then. */
export const storage_orderinfo = stored<WorkOrder | null>('storage_orderinfo', null)

/** The finished order whose record is opened. */
export const finorderinfo = stored<WorkOrder | null>('finorderinfo', null)

const tooEarly = () => toast('项目材料添加中')
/** A tap on an order. The detail knows a finished one by the text "undefined". */
export function openWorkOrder(order: WorkOrder) {
  storage_orderinfo.set(order)
  const { orderId: order_id, state } = order
  if (state === 0 || state === 2) return tooEarly()
  const waiting = state === 1 || state === 5
  return push(waiting ? '/pages/active/maintaindetail' : '/pages/order/orderdetail', { order_id, state: String(state) })
}
/** A tap on one of its buttons, which lead to what the owner is asked; "x" only shows it. */
export function openWorkSheet(order: WorkOrder, mark?: 'x') {
  const { orderId: order_id, state } = order
  if (state === 6 && !hasAddedItems(order)) return openWorkOrder(order)
  if (state !== 1 && state !== 5 && state !== 6) return tooEarly()
  return push('/pages/active/maintaindetail', { id: state, order_id, state: state === 1 ? mark : undefined })
}
export const payWorkOrder = ({ orderId: order_id }: WorkOrder) => push('/pages/order/payment', { order_id })

export async function askToCall(number: string) {
  if (await confirm({ text: `是否拨打“${number}”` })) dial(number)
}
export async function callWorker({ workerPhone = '' }: WorkOrder) {
  if ((await sheet({ items: [`拨打${workerPhone}`] })) === 0) dial(workerPhone)
}
/** The technician, or who checked the car as long as there is none. */
export const chatWithWorker = ({ workerId, carcheckId }: WorkOrder) =>
  $gotoIM(`${workerId && workerId !== 'null' ? workerId : carcheckId}_2`)
