import { saveUser, shareTypes, type SharedKind } from './api'
import { frontPage } from '@/phone/feedback'
import { settings } from '@/settings'
import { ask } from '@/wire/ask'
import { login_id } from '@/wire/session'
import { user } from '@/subjects/account/user'

const pages: Record<SharedKind, string> = {
  product: 'productSharing',
  vipCard: 'vipSharing',
  service: 'serveSharing',
  servicePackage: 'serveSharing',
  coupon: 'ticketSharing',
}
/**
 * The web page that shows a shared thing to whoever opens it; undefined after a refusal, whose message was shown, and
 * when the user has left the page meanwhile.
 */
export async function shareLink(kind: SharedKind, id: string, storeId: string) {
  const page = frontPage.value
  const shareId = await ask(saveUser, { type: shareTypes[kind], id, storeId })
  if (!shareId || page !== frontPage.value) return undefined
  return `${settings.webHost}/shares/${pages[kind]}.html?from=1&referrer=${user.value?.id ?? login_id.get()}&id=${shareId}`
}
