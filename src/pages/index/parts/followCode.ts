/** "扫一扫": leads to what a scanned code stands for. */
import { watch } from 'vue'
import { $openBind, currentUser, isVisitor } from '@/subjects/account/gate'
import { writeOff } from '@/subjects/home/api'
import { during, toast } from '@/phone/feedback'
import { push, relaunch, settled, stack } from '@/phone/pages'
import { ask } from '@/wire/ask'
import { readCode } from './codes'

const loggingIn = () => stack.some(({ name }) => name === 'login/index')
/** The gate of a member's action; who logs in there goes on. */
async function isMember() {
  if (!(await $openBind())) return true
  await settled()
  if (!loggingIn()) return false
  await new Promise<void>(done => watch(loggingIn, () => done(), { once: true }))
  const record = await currentUser()
  return !!record && !isVisitor(record)
}

/** `writtenOff` is called when a campaign's gift has been used up by it. */
export async function followCode(text: string, writtenOff: () => unknown) {
  const { kind, value } = readCode(text)
  if (kind === 'unknown') return toast(value)
  if (kind === 'person') return push('/pages/IM/addfriends', { type: value })
  // Both are paid for
  if ((kind === 'quickWash' || kind === 'order') && !(await isMember())) return
  if (kind === 'quickWash') return push('/pages/shop/payquick', { storeid: value, type: 'saoma' })
  // Whoever pays doesn't come back to what lay below
  if (kind === 'order') return relaunch('/pages/order/payment', { order_id: value })
  const done = await during('识别中', ask(writeOff, value), true)
  if (done !== undefined) writtenOff()
}
