/** The chain that makes a session ready. */
import { tourist, touristVerification, userDeviceSave, userThan } from '@/subjects/account/api'
import { isVisitor } from '@/subjects/account/gate'
import { reloadUser } from '@/subjects/account/user'
import { renewSignatures, userSig } from '@/subjects/chat/signatures'
import { within } from '@/kit/busy'
import { toast } from '@/phone/feedback'
import { report } from '@/phone/monitor'
import { isOnline } from '@/phone/network'
import { clientId } from '@/phone/push'
import { call } from '@/wire/ask'
import { updatekey } from '@/wire/request'
import { keepSession, logininfo, loginid, token } from '@/wire/session'

async function askForVisitor(cid: string) {
  const known = await call(touristVerification, { cid })
  return known.ok && known.message === '成功' ? call(tourist, { cid, again: false }) : known
}
/** Signs in as a visitor; false after a refusal, whose message was shown, or when no answer comes. */
export async function visitorLogin() {
  const reply = await within(15_000, askForVisitor(clientId()))
  if (!reply) return false
  if (reply.ok && reply.data) {
    keepSession(reply.data)
    return true
  }
  toast(reply.ok ? '登录失败，请重试' : reply.message)
  return false
}

/** Ties this phone's pushes to the account, unless they are. */
export async function upnews() {
  const cid = clientId()
  const reply = await call(userThan)
  if (!reply.ok || reply.data?.token === cid) return
  await call(userDeviceSave, { token: cid, loginId: logininfo.get()?.loginId ?? '', edition: 0 })
}

let again: ReturnType<typeof setTimeout> | undefined
let patience = 2000
/** Soon at first, then every half minute. The signature may have been what was wrong. */
function tryAgain() {
  clearTimeout(again)
  again = setTimeout(() => {
    if (!isOnline()) return tryAgain()
    if (!token.get()) return // the next login begins anew
    renewSignatures()
    void IMlogin()
  }, patience)
}
/** Reads the user's record, and signs a member in to the messaging service. Without that no chat opens. */
export async function IMlogin() {
  clearTimeout(again)
  try {
    const record = await reloadUser()
    if (!record) throw new Error('no user record')
    if (isVisitor(record)) return
    report('platform', 'platform-APP')
    const { signIn } = await import('@/subjects/chat/client') // no visitor needs it
    const signature = await userSig()
    if (!signature) throw new Error('no signature')
    await signIn(loginid.get(), signature, clientId())
    patience = 2000
    report('login', 'login-success')
  } catch (error) {
    report('login', `login-failed#error:${error}`)
    tryAgain()
    patience = Math.min(patience * 2, 30_000)
  }
}

/** Signatures, user record and keys; true when the keys are there, which is all that the next page waits for. */
export function goon(keys?: Promise<boolean>) {
  if (!isOnline()) {
    toast('请检查网络连接')
    return Promise.resolve(false)
  }
  renewSignatures()
  void IMlogin()
  return keys ?? updatekey()
}
