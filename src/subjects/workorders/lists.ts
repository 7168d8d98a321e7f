/** What all lists of work orders share. */
import { wayOfButton, wayOfTap, type WorkOrder } from './api'
import { dial } from '@/phone/device'
import { confirm, sheet, toast } from '@/phone/feedback'
import { push } from '@/phone/pages'
import { stored } from '@/phone/storage'
import { settings } from '@/settings'
import { $gotoIM } from '@/subjects/chat/open'

declare module '@/phone/events' {
  interface Events {
    /** The owner's answer has arrived after its page was left: who shows orders has read them too early. */
    workorder: { orderId: string }
  }
}

/** The order that the user has tapped, for the page that opens then. */
export const storage_orderinfo = stored<WorkOrder | null>('storage_orderinfo', null)

/** The finished order whose record is opened. */
export const finorderinfo = stored<WorkOrder | null>('finorderinfo', null)

const pages = { sheet: '/pages/active/maintaindetail', detail: '/pages/order/orderdetail' } as const
const go = (way: ReturnType<typeof wayOfTap>) => (way ? push(pages[way.page], way.query) : toast('项目材料添加中'))

export function openWorkOrder(order: WorkOrder) {
  storage_orderinfo.set(order)
  return go(wayOfTap(order))
}
export function openWorkSheet(order: WorkOrder, mark?: 'x') {
  storage_orderinfo.set(order)
  return go(wayOfButton(order, mark))
}
export const payWorkOrder = ({ orderId: order_id }: WorkOrder) => push('/pages/order/payment', { order_id })

/** A shop without a number is reached through the platform. */
export async function askToCall(number: string | null | undefined) {
  number ||= settings.servicePhone
  if (await confirm({ text: `是否拨打“${number}”` })) dial(number)
}
export async function callWorker({ workerPhone = '' }: WorkOrder) {
  if ((await sheet({ items: [`拨打${workerPhone}`] })) === 0) dial(workerPhone)
}
/** The technician, or who checked the car as long as there is none. */
export const chatWithWorker = ({ workerId, carcheckId }: WorkOrder) =>
  $gotoIM(`${workerId && workerId !== 'null' ? workerId : carcheckId}_2`)
