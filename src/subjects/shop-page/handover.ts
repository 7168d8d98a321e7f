/** What the shop page leaves for the pages that it opens. */
import type { ServiceTitle, StoreInfo } from './api'
import { stored } from '@/phone/storage'

/** The shop, with its hours as "08:30"; for its comments page. */
export const thisshopinfo = stored<StoreInfo | null>('thisshopinfo', null)
/** Tabs of the shop's catalogue of services. */
export const fuwutitle = stored<ServiceTitle[]>('fuwutitle', [])
/** For an appointment: opening and closing time as "08:30", and what can be booked, if the shop says. */
export const shopstime = stored('shopstime', '')
export const shopetime = stored('shopetime', '')
export const shopsubscribe = stored<string[]>('shopsubscribe', [])
