/** Who is signed in. */
import { ref } from 'vue'
import { pause, toast } from '@/phone/feedback'
import { signOut } from '@/subjects/chat/client'
import { relaunch, top } from '@/phone/pages'
import { stored } from '@/phone/storage'
import { settings } from '@/settings'

/** Answer of every sign-in, a visitor's too. */
export interface LoginRecord {
  tokenValue: string
  loginId: string
}

export const token = stored('token', '')
export const login_id = stored('login_id', '')
/** The login id with the mark of a car owner: also the account at the messaging service. */
export const loginid = stored('loginid', '')
export const logininfo = stored<LoginRecord | null>('logininfo', null)
/** As typed at the last login. */
export const userPhone = stored('userPhone', '')

/** The user's record as JSON text, as it last arrived. What is drawn from it follows its changes. */
const storedLine = stored('userInfoLine', '')
const line = ref(storedLine.get())
export const userInfoLine: typeof storedLine = {
  get: () => line.value,
  set(text) {
    line.value = text
    storedLine.set(text)
  },
  remove() {
    line.value = ''
    storedLine.remove()
  },
}

export function keepSession(record: LoginRecord) {
  logininfo.set(record)
  token.set(record.tokenValue)
  login_id.set(record.loginId)
  loginid.set(record.loginId + '_0')
  userInfoLine.remove()
}

/** Ends pushes to this device, then forgets the session, unless a new one has begun meanwhile. */
export async function logout() {
  const ending = token.get()
  try {
    await fetch(settings.app_url + '/user-device/save', {
      method: 'POST',
      headers: { 'content-type': 'application/json', satoken: ending },
      body: JSON.stringify({ token: '', loginId: login_id.get(), edition: 0 }),
      signal: AbortSignal.timeout(60_000),
    })
  } catch {
    return // the next refused request tries again
  }
  if (token.get() !== ending) return
  token.remove()
  userInfoLine.remove()
}
/** The session is over by the user's own wish: back to the login. */
export function leaveSession() {
  token.remove()
  userInfoLine.remove()
  return relaunch('/pages/login/index')
}
/** Ends it for the messaging service and for pushes to this device as well. */
export function signOff() {
  void signOut()
  void logout()
  return leaveSession()
}

const endCodes = ['B0001', 'B0002', 'B0003', 'B0004', 'B0005']
export const isSessionEnd = (code: unknown) => endCodes.includes(String(code))

let ending = false
/**
 * The server has ended the session that a request was sent under: out to the login page, once. A late answer to an
 * older session changes nothing.
 */
export async function sessionEnded(sentToken: string, message?: string) {
  if (ending || sentToken !== token.get() || top()?.name === 'login/index') return
  ending = true
  toast(message ?? '登录失效，请重新登录')
  if (!message) void signOut()
  const leave = async () => {
    await pause(message ? 500 : 300)
    await relaunch('/pages/login/index')
  }
  // Other requests of the old session may still be refused until it is forgotten.
  await Promise.all([logout(), leave()])
  ending = false
}
