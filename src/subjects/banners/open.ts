import { push } from '@/phone/pages'
import { stored } from '@/phone/storage'

/** The web page that a tapped banner leads to; read once. */
export const bannerurl = stored('bannerurl', '')
export function openBanner(url: string | null) {
  if (!url) return undefined // it only shows something
  bannerurl.set(url)
  return push('/pages/plus/bannerweb')
}
