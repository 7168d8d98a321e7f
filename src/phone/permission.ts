/** Whether the user lets the app use a part of the phone. */
import { alert } from './feedback'

export type PermissionName =
  | 'CAMERA'
  | 'EXTERNAL_STORAGE'
  | 'CAMERA_EXTERNAL_STORAGE'
  | 'RECORD_AUDIO'
  | 'ACCESS_FINE_LOCATION'
  | 'POST_NOTIFICATIONS'
const names: { [N in PermissionName]?: string } = {
  RECORD_AUDIO: 'microphone',
  ACCESS_FINE_LOCATION: 'geolocation',
  POST_NOTIFICATIONS: 'notifications',
}

/**
 * 1 unless it was refused; a permission not decided yet is asked for when it is used. Pictures come through the
 * browser's own chooser, which needs none.
 */
export async function premissionCheck(name: PermissionName) {
  if (!names[name]) return 1
  try {
    const { state } = await navigator.permissions.query({ name: names[name] as globalThis.PermissionName })
    return state === 'denied' ? 0 : 1
  } catch {
    return 1 // the browser doesn't tell
  }
}
export const gotoAppPermissionSetting = () => alert('请在浏览器的网站设置中打开所需的权限')
/** The system's screen where the location service is switched on. */
export const gotoLocationSetting = () =>
  alert('请在手机设置中打开定位服务。若地址以 http 开头，浏览器不会提供位置，请改用 https')
