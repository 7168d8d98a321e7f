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

/** Opens the list that a tapped notice speaks of. Another page stays under it, with what is being typed or paid there. */
export function gopush(payload: unknown) {
  const list = listOf(codeIn(payload))
  if (!list) return
  const [name, query] =
    list === 'drives' ? (['Access/accessindex'] as const) : (['order/allorder', { type: list.workOrders }] as const)
  const open = top()?.name === name ? replaceTop : push
  void open(`/pages/${name}`, query)
}
export const removeBadge = () => setIconBadge(0)
