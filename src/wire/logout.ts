/** The way out of a session, for pushes to this device. */
import { pause } from '@/phone/feedback'
import { clientId } from '@/phone/push'
import { stored } from '@/phone/storage'
import { settings } from '@/settings'
import { forgetSession, login_id, token } from './session'

/** Whose log-out hasn't got through yet. */
const leaving = stored<{ ending: string; loginId: string } | null>('leaving', null)
/** The app may have been closed meanwhile. */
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
  async function ask(path: string, request?: RequestInit) {
    const signal = AbortSignal.timeout(60_000)
    const response = await fetch(settings.app_url + path, { headers, signal, ...request })
    if (response.status >= 500) throw new Error(`${path} ${response.status}`) // has told nothing
    return response
  }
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
      await ask('/user-device/save', { method: 'POST', body })
      break
    } catch {
      late = true
      await pause(patience)
    }
  }
  leaving.remove()
  if (token.get() === ending) forgetSession()
}
