/** Members only. */
import { userInfo, type UserRecord } from '../api/account'
import { push } from '../phone/pages'
import { call } from '../wire/ask'
import { userInfoLine } from '../wire/session'

/** The user's record as last read; fetched when there is none. */
export async function currentUser(): Promise<UserRecord | undefined> {
  const line = userInfoLine.get()
  if (line) return JSON.parse(line) as UserRecord
  const reply = await call(userInfo)
  if (!reply.ok) return undefined
  userInfoLine.set(JSON.stringify(reply.data))
  return reply.data
}
export const isVisitor = (user: UserRecord | undefined) => user?.identity === 0

/**
 * The gate before a member's action: `if (await $openBind()) return`. True for a visitor, whom it leads to the login,
 * and when nobody can tell.
 */
export async function $openBind() {
  const user = await currentUser()
  if (!user) return true
  if (!isVisitor(user)) return false
  void push('/pages/login/index')
  return true
}
