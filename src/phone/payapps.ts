/**
 * The payment apps. In a browser a sheet over the app plays them: it takes the screen as the real app would, so the
 * page below is hidden until the user returns.
 */
import { nextTick, shallowRef } from 'vue'
import type { PayType } from '../api/payment'
import { coverApp } from './pages'

export interface PayVisit {
  app: PayType
  /** Where the payment is looked up and made. */
  address: string
}
export const payVisit = shallowRef<PayVisit>()

export const isInstalled = (_app: PayType) => true

export async function visitPayApp(visit: PayVisit) {
  payVisit.value = undefined // a sheet that failed to load is fetched anew
  await nextTick()
  payVisit.value = visit
}
/** The payment app has come to the front. */
export const payAppOpened = () => coverApp('payment', true)
export function leavePayApp() {
  payVisit.value = undefined
  coverApp('payment', false)
}
