/** Who is signed in. */
import { ref } from 'vue'
import { pause } from '@/phone/feedback'
import { clientId } from '@/phone/push'
import { onChangedElsewhere, stored } from '@/phone/storage'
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
/** The ids stay: they tell whose phone this was. */
export function forgetSession() {
  token.remove()
  logininfo.remove()
  userInfoLine.remove()
}
/** Another tab has signed somebody else in. */
export const onOtherMember = (heard: () => unknown) => onChangedElsewhere('login_id', heard)

/** Who has logged out without a line: it goes on when the app starts again. */
const leaving = stored<{ ending: string; loginId: string } | null>('leaving', null)
export function resumeLogout() {
  const left = leaving.get()
  if (left) void logout(left, true)
}
/** Ends pushes to this device, then forgets the session, unless a new one has begun meanwhile. */
export async function logout(left = { ending: token.get(), loginId: login_id.get() }, late = false) {
  const { ending, loginId } = left
  leaving.set(left)
  const isBack = () => login_id.get() === loginId && ![ending, ''].includes(token.get())
  const headers = { 'content-type': 'application/json', satoken: ending }
  const ask = (path: string, request?: RequestInit) =>
    fetch(settings.app_url + path, { headers, signal: AbortSignal.timeout(60_000), ...request })
  /** The member may have logged in on another phone by then, whose pushes go on. */
  async function isHere() {
    const { data } = (await (await ask('/user-device/userThan')).json()) as { data?: { token: string } | null }
    return data?.token === clientId()
  }
  // Until it has got through, whoever holds the phone next would read what is meant for the member who has left.
  for (let patience = 1000; !isBack(); patience = Math.min(patience * 2, 60_000)) {
    try {
      if (late && !(await isHere())) break
      const body = JSON.stringify({ token: '', loginId, edition: 0 })
      const { status } = await ask('/user-device/save', { method: 'POST', body })
      if (status < 500) break
    } catch {
      // no line
    }
    late = true
    await pause(patience)
  }
  leaving.remove()
  if (token.get() === ending) forgetSession()
}
const endCodes = ['B0001', 'B0002', 'B0003', 'B0004', 'B0005']
export const isSessionEnd = (code: unknown) => endCodes.includes(String(code))

/** Told of the session's end: the token that the refused request was sent under, and the server's words if any. */
type EndListener = (sentToken: string, message?: string) => unknown
let listener: EndListener = () => {}
export const onSessionEnd = (heard: EndListener) => void (listener = heard)
export const sessionEnded: EndListener = (sentToken, message) => listener(sentToken, message)
