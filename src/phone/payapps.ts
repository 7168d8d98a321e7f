/**
 * The payment apps. In a browser a sheet over the app plays them: it takes the screen as the real app would, so the
 * page below is hidden until the user returns.
 */
import { shallowRef } from 'vue'
import type { PayType } from '@/subjects/payment/api'
import { coverApp } from './pages'

export interface PayVisit {
  app: PayType
  /** Where the payment is looked up and made. */
  address: string
}
export const payVisit = shallowRef<PayVisit>()

export const isInstalled = (_app: PayType) => true

export const visitPayApp = (visit: PayVisit) => void (payVisit.value = visit)
/** The payment app has come to the front. */
export const payAppOpened = () => coverApp('payment', true)
export function leavePayApp() {
  payVisit.value = undefined
  coverApp('payment', false)
}
