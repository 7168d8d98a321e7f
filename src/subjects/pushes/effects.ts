/** What a push does: its voice prompt when it arrives, its list when it is tapped. */
import { codeIn, listOf, voiceOf } from './api'
import { within } from '@/kit/busy'
import { push, replaceTop, top } from '@/phone/pages'
import { setIconBadge } from '@/phone/push'
import { stored } from '@/phone/storage'
import { settings } from '@/settings'
import { getIMnum } from '@/subjects/chat/open'

/** The user has switched voice prompts on. */
export const soundsOpen = stored<boolean | number>('soundsOpen', false)

/** Prompts that are due, the one being spoken first: several may have been missed. */
const due = new Set<string>()
let silence: Promise<unknown> = Promise.resolve()
async function speak(voice: string) {
  const sound = new Audio(`${settings.imageHost}/voice/${voice}.mp3`)
  const spoken = new Promise(done => {
    sound.onended = sound.onerror = done
    // A browser plays only after the user has touched the page once.
    sound.play().catch(done)
  })
  await within(10_000, spoken)
  due.delete(voice)
}

export function sendvoice(code: string) {
  if (!soundsOpen.get()) return
  if (code === '109') void getIMnum()
  const voice = voiceOf(code)
  if (!voice || due.has(voice)) return
  due.add(voice)
  silence = silence.then(() => speak(voice))
}

/** Opens the list that a tapped notice speaks of. */
export function gopush(payload: unknown) {
  const list = listOf(codeIn(payload))
  const page = top()
  if (list === 'drives') {
    // A tab stays under its list, and a page with a payment under way is never closed.
    const open = page && !page.row.tab && !page.row.noSwipe ? replaceTop : push
    void open('/pages/Access/accessindex')
  } else if (list) {
    const open = page?.name === 'order/allorder' ? replaceTop : push
    void open('/pages/order/allorder', { type: list.workOrders })
  }
}
export const removeBadge = () => setIconBadge(0)
