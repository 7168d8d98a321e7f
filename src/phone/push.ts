/** Messages that the platform pushes to this device, and the notices shown for them. */
import { shallowRef } from 'vue'
import { settings } from '@/settings'
import { noticesAllowed, onTapOutside, showNotice, type LocalNotice } from './notices'
import { stored } from './storage'

/** `payload.payloads` is the JSON text of an object whose `data` is the message code. */
interface PushMessage {
  title: string
  content: string
  payload: { payloads: string }
}

const client = stored('pushClient', '')
/** Names this device to the push service; a visitor is known by it too. */
export function clientId() {
  if (!client.get())
    client.set(Array.from(crypto.getRandomValues(new Uint8Array(16)), b => (b % 36).toString(36)).join(''))
  return client.get()
}

const received = new Set<(message: PushMessage) => void>()
const tapped = new Set<(payload: unknown) => void>()
const listen =
  <T>(all: Set<T>) =>
  (listener: T) => {
    all.add(listener)
    return () => void all.delete(listener)
  }
/** Both return what ends the listening. */
export const onPush = listen(received)
export const onNoticeTap = listen(tapped)

/** Further messages on the same line: each open stream holds one of the browser's few connections. */
const lines = new Map<string, Set<(data: any) => unknown>>()
const hear = (name: string) =>
  stream?.addEventListener(name, ({ data }) => lines.get(name)!.forEach(listener => listener(JSON.parse(data))))
/** Listens from now on until the returned function is called. */
export function onLine<T>(name: string, listener: (data: T) => unknown) {
  if (!lines.has(name)) {
    lines.set(name, new Set())
    hear(name)
  }
  return listen(lines.get(name)!)(listener)
}
const opened = new Set<() => void>()
/** Each time the line stands, also after it was lost: what has happened meanwhile can be asked for. */
export const onLineOpen = listen(opened)

let stream: EventSource | undefined
let later: ReturnType<typeof setTimeout> | undefined
function connect() {
  clearTimeout(later)
  stream?.close()
  stream = undefined
  if (document.hidden && !noticesAllowed()) return // what comes meanwhile is delivered on return
  stream = new EventSource(`${settings.pushHost}?cid=${clientId()}`)
  stream.onopen = () => opened.forEach(listener => listener())
  // The browser tries again by itself after a lost line, but not after an answer that is no stream.
  stream.onerror = ({ target }) => {
    if ((target as EventSource).readyState === EventSource.CLOSED) later = setTimeout(connect, 5000)
  }
  stream.onmessage = event => {
    const message = JSON.parse(event.data) as PushMessage
    received.forEach(listener => listener(message))
  }
  for (const name of lines.keys()) hear(name)
}
export function startPushes() {
  connect()
  document.addEventListener('visibilitychange', connect)
  addEventListener('online', connect) // at once, and not over a line that the old network has left dead
  onTapOutside(payload => tapped.forEach(listener => listener(payload)))
}

/** The notice on screen; it doesn't count as a received push. */
export const localNotice = shallowRef<LocalNotice>()
/** Those that came while it showed, in their order. */
const following: LocalNotice[] = []
let timer: ReturnType<typeof setTimeout> | undefined
function showNext() {
  clearTimeout(timer)
  localNotice.value = following.shift()
  if (localNotice.value) timer = setTimeout(showNext, following.length ? 1500 : 4000)
}
export function notify(notice: LocalNotice) {
  if (document.hidden) return void showNotice(notice)
  following.push(notice)
  if (!localNotice.value) return showNext()
  clearTimeout(timer)
  timer = setTimeout(showNext, 1500)
}
export function tapNotice() {
  const notice = localNotice.value
  showNext()
  if (notice) tapped.forEach(listener => listener(notice.payload))
}

/** The number on the app's icon, where the system shows one. */
export function setIconBadge(count: number) {
  const app = navigator as Navigator & { setAppBadge?: (count: number) => Promise<void> }
  app.setAppBadge?.(count).catch(() => {})
}
