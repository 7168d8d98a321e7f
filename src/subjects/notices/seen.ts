import { noticeOptime } from './api'
import { emit } from '@/phone/events'
import { seek } from '@/wire/ask'

declare module '@/phone/events' {
  interface Events {
    /** The back end no longer counts notices as new: who shows how many there are has asked too early. */
    noticesSeen: object
  }
}

export async function markSeen() {
  await seek(noticeOptime)
  emit('noticesSeen', {})
}
