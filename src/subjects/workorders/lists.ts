/** What all lists of work orders share. */
import type { WorkOrder } from './api'
import { dial } from '@/phone/device'
import { sheet } from '@/phone/feedback'
import { stored } from '@/phone/storage'
import { $gotoIM } from '@/subjects/chat/open'

/** The order that the user has tapped, for the page that opens then. */
export const storage_orderinfo = stored<WorkOrder | null>('storage_orderinfo', null)

export async function callWorker({ workerPhone = '' }: WorkOrder) {
  if ((await sheet({ items: [`拨打${workerPhone}`] })) === 0) dial(workerPhone)
}
/** The technician, or who checked the car as long as there is none. */
export const chatWithWorker = ({ workerId, carcheckId }: WorkOrder) =>
  $gotoIM(`${workerId && workerId !== 'null' ? workerId : carcheckId}_2`)
