import { emit } from '@/phone/events'
import { during, frontPage, toast } from '@/phone/feedback'

/** Waits for a change to the company's cars or staff: whether it was done. Who has left the page isn't told. */
export async function carryOut(change: Promise<unknown>, done: string, waiting = '请求中') {
  const page = frontPage.value
  if ((await during(waiting, change, true)) === undefined) {
    // Its answer may have got lost, or another phone have been first
    emit('fleetChanged', undefined)
    emit('staffChanged', undefined)
    return false
  }
  if (page === frontPage.value) toast(done, { icon: 'success' })
  return true
}
