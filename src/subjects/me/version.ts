/** New versions of the app, as the download host publishes them. */
import { platform } from '@/phone/system'
import { settings } from '@/settings'

export interface Edition {
  newnum: string
  /** Without it the app may not be used any longer. */
  forced: boolean
  newinfo: string
}

/** "1.2.0&1&notes" for Android; iOS has "&true" after a version that is to be offered. */
export function editionIn(text: string, ios: boolean): Edition | undefined {
  const [newnum = '', force, ...notes] = text.trim().split('&')
  if (ios) return text.includes('&true') ? { newnum, forced: false, newinfo: '' } : undefined
  return { newnum, forced: force === '1', newinfo: notes.join('&') }
}
/** The first of three parts that differ decides; one that is missing or no number is passed over. */
export function isNewer(published: string, installed: string) {
  const mine = installed.split('.')
  const steps = published.split('.').slice(0, 3)
  return Math.sign(steps.map((part, at) => Number(part) - Number(mine[at])).find(by => by) ?? 0) > 0
}

const isIos = () => platform() === 'ios'
/** What the download host says of the versions for a system; undefined when it can't be read. */
export async function editionText(ios = isIos()) {
  try {
    const response = await fetch(`${settings.downloadHost}/user/edition${ios ? 'IOS' : ''}.txt`, { cache: 'no-cache' })
    return response.status === 200 ? await response.text() : undefined
  } catch {
    return undefined
  }
}
export async function publishedEdition(ios = isIos()) {
  const text = await editionText(ios)
  return text === undefined ? undefined : editionIn(text, ios)
}
/** Where a newer version is to be had: the app itself installs nothing. */
export const openDownload = () =>
  void window.open(isIos() ? settings.appStore : settings.downloadPage, '_blank', 'noopener')
