/** The user's package and its prices, as the pages that sell it show them. */
import { equityPrices, equityUser } from './api'
import { onOtherUser } from '@/subjects/account/user'
import { useLoaded } from '@/kit/loaded'
import { onNews } from '@/kit/news'
import { on } from '@/phone/events'
import { onShow } from '@/phone/pages'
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
  onShow(load) // shops use the package up, it ends, and its prices change
  onNews(status.load)
  on('equityPaid', status.load)
  onOtherUser(status.load)
  return { status, prices, load }
}
