/** Small things that the phone does for a page. Each says honestly when the browser can't. */
import { toast } from './feedback'

export async function readClipboard() {
  try {
    return await navigator.clipboard.readText()
  } catch {
    return '' // not allowed without a tap, or not on this page
  }
}
/** Copied by the app itself, for pasting elsewhere. */
let own: string | undefined
/** What was copied elsewhere, if the browser tells without asking the user. */
export async function peekClipboard() {
  try {
    const { state } = await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })
    if (state !== 'granted') return ''
  } catch {
    return ''
  }
  // An app that comes to the front may read once it has the keyboard
  if (!document.hasFocus()) await new Promise(done => addEventListener('focus', done, { once: true }))
  const text = await readClipboard()
  return text === own ? '' : text
}
export async function writeClipboard(text: string) {
  own = text
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    // a page opened by the computer's address has no clipboard of its own
    const field = Object.assign(document.createElement('textarea'), { value: text })
    document.body.append(field)
    field.select()
    const done = document.execCommand('copy')
    field.remove()
    return done
  }
}

export const dial = (number: string) => void (location.href = `tel:${number.replace(/[^\d+*#-]/g, '')}`)

/** Opens another app by its address; false when nothing answered, as far as a browser can tell. */
export function openApp(address: string) {
  // A web address would take the place of this app.
  if (/^https?:/.test(address)) return Promise.resolve(!!window.open(address, '_blank'))
  return new Promise<boolean>(done => {
    const left = () => document.hidden && finish(true)
    const finish = (opened: boolean) => {
      document.removeEventListener('visibilitychange', left)
      clearTimeout(timer)
      done(opened)
    }
    const timer = setTimeout(() => finish(false), 1500)
    document.addEventListener('visibilitychange', left)
    const link = Object.assign(document.createElement('a'), { href: address })
    link.click()
  })
}

interface Share {
  title: string
  summary: string
  link: string
  /** Address of a small picture. */
  thumbnail?: string
}
/** The system's share sheet, or the link on the clipboard. */
export async function share({ title, summary, link }: Share) {
  const url = new URL(link, location.href).href
  try {
    if (navigator.share) return await navigator.share({ title, text: summary, url })
  } catch (error) {
    if ((error as Error).name === 'AbortError') return // the user has thought better of it
  }
  toast((await writeClipboard(`${title} ${summary} ${url}`)) ? '链接已复制，去粘贴给好友吧' : '当前浏览器无法分享')
}

/** Saves a file as a download, under its own name unless another is given; false when it can't be fetched. */
export async function saveFile(address: string, name?: string) {
  try {
    const response = await fetch(address)
    if (!response.ok) return false
    const file = await response.blob()
    const own = () => decodeURIComponent(new URL(address, location.href).pathname.split('/').pop() || 'file')
    const href = URL.createObjectURL(file)
    Object.assign(document.createElement('a'), { href, download: name ?? own() }).click()
    setTimeout(() => URL.revokeObjectURL(href), 10_000)
    return true
  } catch {
    return false
  }
}
export const vibrate = () => void navigator.vibrate?.(15)
