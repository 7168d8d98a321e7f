/** The record of whoever uses the app. */
import { computed, ref, watch } from 'vue'
import { userInfo, type UserRecord } from './api'
import { call } from '@/wire/ask'
import { token, userInfoLine } from '@/wire/session'

export const user = computed(() => {
  const line = userInfoLine.get()
  return line ? (JSON.parse(line) as UserRecord) : undefined
})

const failed = ref(false)
/** There is no record to show, and the last try to read it failed. */
export const userFailed = computed(() => failed.value && !user.value)

let asked = 0
let shown = 0
/** Reads the record anew; when that fails it stays as it was. */
export async function reloadUser() {
  const asking = token.get()
  const mine = ++asked
  failed.value = false
  const reply = await call(userInfo)
  if (token.get() !== asking) return undefined // someone else has signed in meanwhile
  if (mine < shown) return user.value // a later answer has come before: this one may be older than a change
  failed.value = !reply.ok || !reply.data
  if (!reply.ok || !reply.data) return undefined
  shown = mine
  userInfoLine.set(JSON.stringify(reply.data))
  return reply.data
}

/** What a page has read as a visitor's is read again once a member has logged in over it. */
export function onOtherUser(reload: () => unknown) {
  let reader = user.value?.id
  watch(
    () => user.value?.id,
    id => {
      if (!id || id === reader) return
      if (reader) reload()
      reader = id
    },
  )
}
