/** "扫一扫": leads to what a scanned code stands for. */
import { $openBind } from '@/subjects/account/gate'
import { writeOff } from '@/subjects/home/api'
import { during, toast } from '@/phone/feedback'
import { push, relaunch } from '@/phone/pages'
import { ask } from '@/wire/ask'
import { readCode } from './codes'

/** `writtenOff` is called when a campaign's gift has been used up by it. */
export async function followCode(text: string, writtenOff: () => unknown) {
  const { kind, value } = readCode(text)
  if (kind === 'unknown') return toast(value)
  if (kind === 'person') return push('/pages/IM/addfriends', { type: value })
  // Both are paid for
  if ((kind === 'quickWash' || kind === 'order') && (await $openBind())) return
  if (kind === 'quickWash') return push('/pages/shop/payquick', { storeid: value, type: 'saoma' })
  // Whoever pays doesn't come back to what lay below
  if (kind === 'order') return relaunch('/pages/order/payment', { order_id: value })
  const done = await during('识别中', ask(writeOff, value), true)
  if (done !== undefined) writtenOff()
}
