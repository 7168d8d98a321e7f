/** Passwords leave the phone only under the key that the back end keeps for the phone number. */
import { getPhonePublicKey, noPhoneKey, type Sealed } from './api'
import { toast } from '@/phone/feedback'
import { call, type Reply } from '@/wire/ask'
import { addTest } from '@/wire/codecs'
import type { Endpoint } from '@/wire/endpoint'

/** Sends a payload for a phone number; undefined after a refusal or failure, whose message was shown. */
export async function sendSealed<R>(endpoint: Endpoint<Sealed, R>, phone: string, payload: object, seal = addTest) {
  const key = await call(getPhonePublicKey, { phone })
  if (!key.ok) return void toast(key.message)
  if (key.data === noPhoneKey) return void toast(noPhoneKey)
  let results: string
  try {
    results = seal(JSON.stringify(payload), key.data)
  } catch {
    return void toast('服务暂时不可用，请稍后再试') // an error page came in the key's place
  }
  const reply: Reply<R> = await call(endpoint, { phone, results })
  if (reply.ok) return reply
  return void toast(reply.message)
}
