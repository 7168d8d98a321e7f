/** Passwords leave the phone only under the key that the back end keeps for the phone number. */
import { getPhonePublicKey, logins, noPhoneKey, type Sealed } from './api'
import { sendsOnce } from '@/kit/once'
import { call, type Reply } from '@/wire/ask'
import { addTest, Test } from '@/wire/codecs'
import type { Endpoint } from '@/wire/endpoint'

/** Sends a payload for a phone number. */
export async function sendSealed<R>(
  endpoint: Endpoint<Sealed, R>,
  phone: string,
  payload: object,
  seal = addTest,
): Promise<Reply<R>> {
  const key = await call(getPhonePublicKey, { phone })
  if (!key.ok) return key
  const unsent = (message: string) => ({ ok: false as const, code: 'unsent', message, data: null })
  if (key.data === noPhoneKey) return unsent(noPhoneKey)
  let results: string
  try {
    results = seal(JSON.stringify(payload), key.data)
  } catch {
    return unsent('服务暂时不可用，请稍后再试') // an error page came in the key's place
  }
  return call(endpoint, { phone, results })
}
export const logIn = (phone: string, password: string) => sendSealed(logins, phone, { password, type: 1 }, Test)

const once = sendsOnce()
/** Sends what lets a phone number log in with a password. After a lost answer a login tells whether it does. */
export const changeLogin = (phone: string, password: string, send: () => Promise<Reply<null>>) =>
  once(`${phone} ${password}`, send, async () => {
    const reply = await logIn(phone, password)
    if (reply.ok) return [null]
    return reply.code ? [] : undefined
  })
