/** Members only. */
import type { UserRecord } from './api'
import { comesSoon, useBusy } from '@/kit/busy'
import { sayHere } from '@/phone/feedback'
import { push } from '@/phone/pages'
import { reloadUser, user } from './user'

/** The user's record as last read; fetched when there is none. */
export const currentUser = async () => user.value ?? (await reloadUser())
export const isVisitor = (record: UserRecord | undefined) => record?.identity === 0

/**
 * The gate before a member's action: `if (await $openBind()) return`. True for a visitor, whom it leads to the login,
 * and when nobody can tell.
 */
export async function $openBind() {
  const say = sayHere()
  let record = user.value
  if (!record && !(await comesSoon(reloadUser().then(found => (record = found))))) return true
  if (!record) say('网络不给力，请稍后再试')
  if (!record) return true
  if (!isVisitor(record)) return false
  void push('/pages/login/index')
  return true
}

/** A member's action for a button: visitors are led to the login, and a second tap meanwhile does nothing. */
export const forMembers = <A extends unknown[]>(action: (...args: A) => unknown) =>
  useBusy(async (...args: A) => {
    if (!(await $openBind())) await action(...args)
  }).run
