/** The ways out of a session. */
import { pause, toast } from '@/phone/feedback'
import { relaunch, top } from '@/phone/pages'
import { logout } from '@/wire/logout'
import { forgetSession, token } from '@/wire/session'

/** Nobody reaches this phone in the chat any more. */
export const leaveChat = () => void import('@/subjects/chat/client').then(({ signOut }) => signOut()).catch(() => {})

/** The session is over by the user's own wish: back to the login. */
export function leaveSession() {
  forgetSession()
  return relaunch('/pages/login/index')
}
/** Ends it for the messaging service and for pushes to this device as well. */
export function signOff() {
  leaveChat()
  void logout()
  return leaveSession()
}

let ending = false
/**
 * The server has ended the session that a request was sent under: out to the login page, once. A late answer to an
 * older session changes nothing.
 */
export async function sessionEnded(sentToken: string, message?: string) {
  if (ending || sentToken !== token.get()) return
  // Whoever is logging in or registering needs no old session: it is dropped, and the request goes out again without it.
  if (top()?.name.startsWith('login/')) return token.remove()
  ending = true
  toast(message ?? '登录失效，请重新登录')
  if (!message) leaveChat()
  void logout()
  try {
    await pause(message ? 500 : 300)
    await leaveSession()
  } finally {
    ending = false
  }
}
