/** What the phone says of itself. */
import { settings } from '../settings'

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
