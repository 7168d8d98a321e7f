/** What happens around a list advertisement: its reports, and the way to its target. */
import { clickAd, visitAd } from './api'
import { openLink, push } from '@/phone/pages'
import { isWebLink } from '@/phone/web'
import { call } from '@/wire/ask'

/** The back end reads the advertisement's id from the address, and nobody waits for its answer. */
const report = (endpoint: typeof visitAd) => (id: string) =>
  void call({ ...endpoint, path: `${endpoint.path}?id=${encodeURIComponent(id)}` }, {})
export const viewAd = report(visitAd)
export const tapAd = report(clickAd)

/** Opens a web address, or a page of the app; nothing for other targets. */
export function openTarget(target = '') {
  if (isWebLink(target)) void push('/pages/webVue/allAdWeb', { link: target, type: 1 })
  else if (target.includes('/pages')) openLink(target)
}
export function openplus(target: string, id: string) {
  tapAd(id)
  openTarget(target)
}
