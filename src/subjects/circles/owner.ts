/** What only a circle's owner may do. */
import { toast } from '@/phone/feedback'
import { push } from '@/phone/pages'
import { loginid } from '@/wire/session'
import type { Circle } from './api'
import { giveCircle } from './given'

export const isOwner = (userId: string | undefined) => !!userId && userId === loginid.get()
export const editCircle = (circle: Circle) =>
  isOwner(circle.userId)
    ? push('/pages/square/foundGroup/foundGroup', { state: 1, list: giveCircle(circle) })
    : toast('你不是该圈圈主，无法修改圈信息')
