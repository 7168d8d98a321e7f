import { stored } from '@/phone/storage'

/** Web pages of the agreements, by their ids. */
export const agreements: Record<string, string> = {
  0: '/treaty/register/userZC.html',
  1: '/treaty/privacy/userXY_User.html',
  2: '/treaty/ZF.html',
  3: '/treaty/complaint.html',
  4: '/protocol/roll/',
}
/** Confirmed after reading, once and for all on this device: the user agreement and the privacy policy. */
export const confirmed = {
  0: stored('readProtocol_register', false),
  1: stored('readProtocol_login', false),
}
