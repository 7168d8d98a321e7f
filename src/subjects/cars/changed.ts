/** A car was bound, changed or taken out, maybe by a page that was left meanwhile. */
import { reloadUser } from '@/subjects/account/user'
import { emit } from '@/phone/events'

declare module '@/phone/events' {
  interface Events {
    carsChanged: void
  }
}

/** Whoever shows cars reads them anew, and so does the user's record, which names the default one. */
export function carsChanged() {
  emit('carsChanged', undefined)
  return reloadUser()
}
