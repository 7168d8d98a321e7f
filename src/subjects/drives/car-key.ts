/** What the pages of drives tell others. */
import { stored } from '@/phone/storage'

/** "key111": the home tab opens on them when it shows next. */
export const carKey = stored('carKey', '')

declare module '@/phone/events' {
  interface Events {
    /** An order was cancelled: the lists read theirs anew. */
    refresh: { type?: number }
  }
}
