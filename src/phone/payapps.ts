/**
 * The payment apps. In a browser a sheet over the app plays them: it takes the screen as the real app would, so the
 * page below is hidden until the user returns.
 */
import { shallowRef } from 'vue'
import { coverApp } from './pages'

export type PayApp = '支付宝' | '微信'
export interface PayVisit {
  app: PayApp
  /** Where the payment is looked up and made. */
  address: string
}
export const payVisit = shallowRef<PayVisit>()

export const isInstalled = (_app: PayApp) => true

export const visitPayApp = (visit: PayVisit) => void (payVisit.value = visit)
/** The payment app has come to the front. */
export const payAppOpened = () => coverApp('payment', true)
export function leavePayApp() {
  payVisit.value = undefined
  coverApp('payment', false)
}
