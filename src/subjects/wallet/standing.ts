/** What was sent without an answer may hold all the same: these tell, as `sendsOnce` asks for it. */
import { payoutAccount, updatePassword } from './api'
import { call, seek } from '@/wire/ask'

export async function isBound(alipay: string, aliname: string) {
  const found = await seek(payoutAccount, { type: 'user' })
  return found && (found.list?.aliPay === alipay && found.list.aliName === aliname.trim() ? [null] : [])
}
/** Only a password itself can tell: the one that holds can be changed to itself. */
export async function isPassword(password: string) {
  const reply = await call(updatePassword, { pwd: password, password })
  return reply.ok ? [null] : reply.code ? [] : undefined
}
