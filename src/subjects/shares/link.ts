import { saveUser, shareTypes, type SharedKind } from './api'
import { settings } from '@/settings'
import { ask } from '@/wire/ask'
import { user } from '@/subjects/account/user'

const pages: Record<SharedKind, string> = {
  product: 'productSharing',
  vipCard: 'vipSharing',
  service: 'serveSharing',
  servicePackage: 'serveSharing',
  coupon: 'ticketSharing',
}
/** The web page that shows a shared thing to whoever opens it; undefined after a refusal, whose message was shown. */
export async function shareLink(kind: SharedKind, id: string, storeId: string) {
  const shareId = await ask(saveUser, { type: shareTypes[kind], id, storeId })
  if (!shareId) return undefined
  return `${settings.webHost}/shares/${pages[kind]}.html?from=1&referrer=${user.value?.id ?? ''}&id=${shareId}`
}
