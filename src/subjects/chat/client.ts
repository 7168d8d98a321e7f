/** The client of the messaging service: signing in and out. */
import { settings } from '@/settings'
import { onLine } from '@/phone/push'

let last: Promise<unknown> = Promise.resolve()
/** A sign-in waits for the sign-out before it. */
function inTurn<T>(work: () => Promise<T>) {
  const next = last.then(work)
  last = next.catch(() => {})
  return next
}
async function post(path: string, body: object) {
  const response = await fetch(settings.imAdminHost + path, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ SDKAppID: settings.SDKAppID, ...body }),
  })
  const { ActionStatus, ErrorInfo } = (await response.json()) as { ActionStatus: string; ErrorInfo?: string }
  if (ActionStatus !== 'OK') throw new Error(ErrorInfo ?? 'refused')
}

/** Who is signed in, as each call says. */
let account: { userID: string; userSig: string } | undefined
export const signIn = (userID: string, userSig: string, device: string) =>
  inTurn(async () => {
    await post('/client/login', { userID, userSig, device })
    account = { userID, userSig }
  })
export const signOut = () =>
  inTurn(async () => {
    const leaving = account
    account = undefined
    if (leaving) await post('/client/logout', leaving).catch(() => {})
  })
/** What others see of the user in chats. A failure changes nothing. */
export const updateMyProfile = (profile: { nick?: string; avatar?: string }) =>
  inTurn(async () => {
    if (account) await post('/client/profile', { ...account, ...profile }).catch(() => {})
  })

/** The account was signed in on another device. */
export const onKickedOut = (listener: () => void) => onLine('kickedOut', listener)
