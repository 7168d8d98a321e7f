/**
 * The payment apps. In a browser a sheet over the app plays them: it takes the screen as the real app would, so the
 * page below is hidden until the user returns.
 */
import { shallowRef } from 'vue'
import { coverApp } from './pages'

type PayApp = '支付宝' | '微信'
interface PayVisit {
  app: PayApp
  /** Where the payment is looked up and made. */
  address: string
}
/** How the user comes back, as far as the phone can tell: the app may not know the payment (any more). */
type PayResult = 'paid' | 'left' | 'unknown'
export const payVisit = shallowRef<PayVisit>()

export const isInstalled = (_app: PayApp) => true

let returned: (result: PayResult) => void = () => {}
/** Settles when the user comes back. */
export const visitPayApp = (visit: PayVisit) =>
  new Promise<PayResult>(done => {
    returned = done
    payVisit.value = visit
  })
/** The payment app has come to the front. */
export const payAppOpened = () => coverApp('payment', true)
export function leavePayApp(result: PayResult = 'left') {
  payVisit.value = undefined
  returned(result)
  coverApp('payment', false)
}

function prepaid(order: string) {
  try {
    return `p=${encodeURIComponent((JSON.parse(order) as { prepayid: string }).prepayid)}`
  } catch {
    return ''
  }
}
/**
 * The phone's own payment call: an order text for Alipay, the fields of a prepaid order as JSON text for WeChat.
 * Undefined when there is no order in it.
 */
export async function requestPayment(app: PayApp, order: string) {
  const bill = app === '微信' ? prepaid(order) : order
  return bill ? (await visitPayApp({ app, address: `/pay?${bill}` })) === 'paid' : undefined
}
