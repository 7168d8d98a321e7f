/** Notices of the system, for what arrives while the app is in the background. */

export interface LocalNotice {
  title: string
  text: string
  payload: unknown
  /** The page that it opens when the app has been closed meanwhile. */
  address: string
}

const permission = () => ('Notification' in window && isSecureContext ? Notification.permission : 'denied')
export const noticesAllowed = () => permission() === 'granted'
/** Not decided yet. A browser in which they were refused can't be asked again. */
export const noticesOff = () => permission() === 'default'
export const openNoticeSetting = () => Notification.requestPermission()

/** Phones take them from a worker only, which also hears their taps. */
export async function showNotice({ title, text, payload, address }: LocalNotice) {
  await navigator.serviceWorker.register('/notices.js')
  const worker = await navigator.serviceWorker.ready
  await worker.showNotification(title, {
    body: text,
    data: { payload, address },
    icon: '/icon.svg',
    tag: `${title} ${Date.now()}`,
  })
}
export const onTapOutside = (tapped: (payload: unknown) => void) =>
  navigator.serviceWorker?.addEventListener('message', ({ data }) => tapped(data))
