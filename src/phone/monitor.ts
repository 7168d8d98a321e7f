/** Named events for the monitoring service. Secrets never belong in them. */
import { settings } from '@/settings'

export function report(name: string, ext1: string, ext2 = 'messaging', ext3 = String(settings.SDKAppID)) {
  const event = JSON.stringify({ id: settings.monitorId, name, ext1, ext2, ext3 })
  navigator.sendBeacon?.(settings.monitorHost, event)
}
