/** The user's package and its prices, as the pages that sell it show them. */
import { equityPrices, equityUser } from './api'
import { onOtherUser } from '@/subjects/account/user'
import { useLoaded } from '@/kit/loaded'
import { on } from '@/phone/events'
import { ask, seek } from '@/wire/ask'

declare module '@/phone/events' {
  interface Events {
    /** The package was bought or renewed, maybe on the page above. */
    equityPaid: void
  }
}

export function useEquity() {
  const status = useLoaded(() => ask(equityUser))
  const prices = useLoaded(() => seek(equityPrices))
  const load = () => Promise.all([status.load(), prices.load()])
  void load()
  on('equityPaid', status.load)
  onOtherUser(status.load)
  return { status, prices, load }
}
