import { emit } from '@/phone/events'
import { during, sayHere } from '@/phone/feedback'

/** Waits for a change to the company's cars or staff: whether it was done. Who has left the page isn't told. */
export async function carryOut(change: Promise<unknown>, done: string, waiting = '请求中') {
  const say = sayHere()
  if ((await during(waiting, change, true)) === undefined) {
    // Its answer may have got lost, or another phone have been first
    emit('fleetChanged', undefined)
    emit('staffChanged', undefined)
    return false
  }
  say(done, { icon: 'success' })
  return true
}
