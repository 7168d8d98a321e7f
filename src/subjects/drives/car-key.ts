/** What the pages of drives tell others. */
import { onScopeDispose } from 'vue'
import { codeIn, listOf } from '@/subjects/pushes/api'
import { onPush } from '@/phone/push'
import { stored } from '@/phone/storage'

/** "key111" once a shop has accepted a drive: the home tab opens on the cars in service when it shows next. */
export const carKey = stored('carKey', '')

declare module '@/phone/events' {
  interface Events {
    /** An order was made or cancelled: whoever shows them reads anew. */
    refresh: { type?: number }
  }
}

/** Until the page closes: what the shop or the driver has done shows at once. */
export const onDriveNews = (read: () => unknown) =>
  onScopeDispose(onPush(({ payload }) => listOf(codeIn(payload)) === 'drives' && read()))
