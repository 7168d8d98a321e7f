/** What the phone says of itself. */
import { settings } from '@/settings'
import { alert } from './feedback'

export const model = () => navigator.userAgent
export const platform = (): 'ios' | 'android' =>
  /iphone|ipad|ipod|mac os/i.test(navigator.userAgent) ? 'ios' : 'android'
/** The installed version of the app. */
export const version = settings.version
/** Upright only, where the phone lets the app decide. */
export function lockPortrait() {
  const orientation = screen.orientation as ScreenOrientation & { lock?: (to: string) => Promise<void> }
  orientation?.lock?.('portrait-primary').catch(() => {}) // browsers allow it in full screen only
}
/** Ends the app. A browser only lets the user do that. */
export function quit() {
  window.close()
  return alert('浏览器不能代您退出，请直接关闭本页面')
}
