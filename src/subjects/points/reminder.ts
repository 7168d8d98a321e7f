/** The daily reminder to sign in, kept on the phone for each member. */
import { stored } from '@/phone/storage'
import { loginid } from '@/wire/session'

/** Whether it is wanted; absent until somebody has decided. */
export const reminderState = () => stored<boolean | undefined>(`${loginid.get()}-reminderState`, undefined)
/** The last day on which it was shown, or no longer needed. */
export const reminderDays = () => stored(`${loginid.get()}-reminderDays`, '')
