/** Web pages that the app shows: what their address tells them, and what they may post back. */
import { isTrusted } from '@/phone/web'
import type { PayTicket } from '@/subjects/payment/api'
import { settings } from '@/settings'
import { withQuery, type Fields } from '@/wire/request'
import { token } from '@/wire/session'

declare module '@/phone/events' {
  interface Events {
    /** A page about the rights package reports that the user joined it (1), or added a right to it (2). */
    append: { msg: string; type: number }
  }
}

/** Makes each opening an address of its own: no page comes from a store. */
export const sid = () => Math.floor(Date.now() / 1000) * 1000
/** A page of the platform's own host. Values may stand behind its "#". */
export const hosted = (path: string, values?: Fields) => withQuery(settings.webHost + path, values)
/** Somebody's link with the values that its page wants. Only pages of the platform's own hosts learn the session. */
export const withSession = (link: string, values?: Fields) =>
  withQuery(link, isTrusted(link) ? { userToken: token.get(), ...values } : values)

/** What pages post. Each page of the app listens to some of it. */
export interface WebPageMessage {
  type?: number | string
  /** With the type "IM": whom to chat with. */
  message?: string | number
  /** A picture as a data address; or which page is meant. */
  url?: string
  /** 1: the address beside it is to be shared. */
  extendType?: number
  extendUrl?: string
  /** With the type "toPay". */
  payInfo?: { payType: string; payment: PayTicket['payment'] }
  shopId?: number | string
}
