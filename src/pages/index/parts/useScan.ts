/** "扫一扫": leads to what the scanned code stands for. */
import { ref } from 'vue'
import { writeOff } from '../../../api/home'
import { during, toast } from '../../../phone/feedback'
import { push, relaunch } from '../../../phone/pages'
import { premissionCheck } from '../../../phone/permission'
import { scan } from '../../../phone/scanner'
import { ask } from '../../../wire/ask'
import { readCode } from './codes'

export function useScan() {
  /** What a campaign gave away has just been used up. */
  const activeWriteoff = ref(false)
  async function activeWriteOff(id: string) {
    const done = await during('识别中', ask(writeOff, id), true)
    if (done !== undefined) activeWriteoff.value = true
  }

  async function saomiao() {
    if ((await premissionCheck('CAMERA_EXTERNAL_STORAGE')) !== 1) return
    const text = await scan()
    if (!text) return
    const { kind, value } = readCode(text)
    if (kind === 'unknown') return toast(value)
    if (kind === 'person') return push('/pages/IM/addfriends', { type: value })
    if (kind === 'quickWash') return push('/pages/shop/payquick', { storeid: value, type: 'saoma' })
    if (kind === 'campaign') return activeWriteOff(value)
    // Whoever pays doesn't come back to what lay below
    return relaunch('/pages/order/payment', { order_id: value })
  }
  return { saomiao, activeWriteoff }
}
