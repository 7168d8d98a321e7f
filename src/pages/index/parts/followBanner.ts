import { openBanner } from '@/subjects/banners/open'
import { openLink, push } from '@/phone/pages'

/** Where a banner of the home leads: the invitation to recommend the app, a page of the app, or a web page. */
export function followBanner(url: string | null, invite: () => unknown) {
  if (!url) return undefined
  if (url === '../user/extension/share') return invite()
  if (/\/pages\/(active\/activecenter\/centerindex|shop\/coupon)/.test(url)) return openLink(url)
  if (url.includes('pages/plus/rules?id=2')) return push('/pages/plus/rules', { id: 2 })
  return openBanner(url)
}
