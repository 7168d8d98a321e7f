/** What a push does: its voice prompt when it arrives, its list when it is tapped. */
import { codeText, setIconBadge } from '../phone/push'
import { push, replaceTop, top } from '../phone/pages'
import { stored } from '../phone/storage'
import { settings } from '../settings'
import { getIMnum } from './chat'

/** The user has switched voice prompts on. */
export const soundsOpen = stored<boolean | number>('soundsOpen', false)

/** Files of the codes that don't simply carry the code's own name. */
const voices: Record<string, string> = {
  101: 'uqv7004',
  102: 'uqv7001',
  103: 'uqv7002',
  104: 'uqv7006',
  105: 'uqv7005',
  106: 'uqv7006',
  107: 'uqv7008',
  108: 'uqv7007',
  109: 'aqv7002',
  1: '001',
}
const ownVoice = [110, 111, 112, 113, 116, 117, 118, 119, 120, 121, 122, 123, 124]
/** The file that a code plays; undefined for a silent one. */
export const voiceOf = (code: string) => voices[code] ?? (ownVoice.includes(Number(code)) ? code : undefined)

export function sendvoice(code: string) {
  if (!soundsOpen.get()) return
  if (code === '109') void getIMnum()
  const voice = voiceOf(code)
  // A browser plays only after the user has touched the page once.
  if (voice) new Audio(`${settings.imageHost}/voice/${voice}.mp3`).play().catch(() => {})
}

const drives = [110, 111, 112, 113, 116, 117, 118, 119, 120]
/** Opens the list that a tapped notice speaks of. */
export function gopush(payload: unknown) {
  const data = (payload as { data?: unknown } | null)?.data ?? payload
  const code = codeText(data)
  const page = top()
  // A tab stays under its list, and a page with a payment under way is never closed.
  const open = page && !page.row.tab && !page.row.noSwipe ? replaceTop : push
  if (code === '102' || code === '104' || code === '105') {
    const type = code === '102' ? 1 : 3
    if (page?.name === 'order/allorder') void replaceTop('/pages/order/allorder', { type })
    else void push('/pages/order/allorder', { type })
  } else if (drives.includes(Number(code))) void open('/pages/Access/accessindex')
}
export const removeBadge = () => setIconBadge(0)
