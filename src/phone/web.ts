/** Which web addresses the app loads, and which it trusts. */
import { settings } from '@/settings'

/** The full address when it is a web address, else "": a script in its place would run as the app. */
export function webAddress(address: string) {
  if (!address) return '' // it would be the app's own
  try {
    const url = new URL(address, location.href)
    return /^https?:$/.test(url.protocol) ? url.href : ''
  } catch {
    return ''
  }
}

/** Whether a link from the back end names a web page; the platform's own pages may be named by their path. */
export const isWebLink = (link: string) => link.includes('http') || link.startsWith(settings.webHost + '/')

const hosts = () =>
  [settings.webHost, settings.downloadHost, ...settings.trustedHosts.split(',').filter(Boolean)].map(
    host => new URL(host, location.href),
  )
/** One of the platform's own hosts: its pages may send messages. A page without an origin sends the text "null". */
const isTrustedOrigin = (origin: string) => hosts().some(host => host.origin === origin)
/** A page of one of these hosts; it may learn the session. What users have uploaded may lie beside their folder. */
export function isTrusted(address: string) {
  try {
    const { origin, pathname } = new URL(address, location.href)
    if (/%2f|%5c/i.test(pathname)) return false // many servers go up by "..%2f"
    return hosts().some(
      host => host.origin === origin && (pathname + '/').startsWith(host.pathname.replace(/\/?$/, '/')),
    )
  } catch {
    return false
  }
}

/**
 * What the shown page has posted; nothing when another window has, or a page of somebody else's host. Pages post a
 * list; its first entry counts.
 */
export function postedBy(shown: unknown, { source, origin, data }: Pick<MessageEvent, 'source' | 'origin' | 'data'>) {
  if (!shown || source !== shown || !isTrustedOrigin(origin)) return undefined
  const message: unknown = Array.isArray(data) ? data[0] : data
  return message && typeof message === 'object' ? (message as Record<string, unknown>) : undefined
}
