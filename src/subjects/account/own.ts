import { stored, type Stored } from '@/phone/storage'
import { user } from './user'

/**
 * A place on this phone for what the present user writes. Each member has their own; what a visitor has written stays
 * with the phone, until a member takes it over.
 */
export function ownPlace<T>(key: string, absent: T): Stored<T> {
  const phone = stored(key, absent)
  if (!user.value?.identity) return phone // a visitor, or nobody knows yet
  const own = stored(`${key}_${user.value.id}`, absent)
  if (phone.get() && !own.get()) {
    own.set(phone.get())
    phone.remove()
  }
  return own
}
