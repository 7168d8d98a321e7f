/** What only a circle's owner may do. */
import { toast } from '@/phone/feedback'
import { push } from '@/phone/pages'
import { loginid } from '@/wire/session'
import type { Circle } from './api'

export const isOwner = (userId: string | undefined) => !!userId && userId === loginid.get()
export const editCircle = ({ circleId, userId }: Circle) =>
  isOwner(userId)
    ? push('/pages/square/foundGroup/foundGroup', { state: 1, id: circleId })
    : toast('你不是该圈圈主，无法修改圈信息')
