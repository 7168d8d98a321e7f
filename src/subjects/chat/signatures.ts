/**
 * The signatures of the messaging service. They live in memory only, are never logged, and whoever needs one waits
 * for the fetch under way.
 */
import { getUserSig } from '@/subjects/account/api'
import { call } from '@/wire/ask'
import { loginid } from '@/wire/session'

const fetched = new Map<string, Promise<string>>()
async function fetchSignature(userid: string) {
  const reply = await call(getUserSig, { userid })
  if (!reply.ok || !reply.data) fetched.delete(userid) // the next caller asks again
  return reply.ok ? reply.data : ''
}
const signatureOf = (userid: string, renew = false) => {
  if (renew || !fetched.has(userid)) fetched.set(userid, fetchSignature(userid))
  return fetched.get(userid)!
}

/** "" when there is none to be had. */
export const userSig = () => signatureOf(loginid.get())
export const allUserSig = () => signatureOf('administrator')
export function renewSignatures() {
  void signatureOf(loginid.get(), true)
  void signatureOf('administrator', true)
}
