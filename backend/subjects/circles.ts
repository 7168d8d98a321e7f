/** Circles of car owners. */
import { circleDetails, joinedCircles, ownCircles, searchCircles, type ListedCircle } from '@/subjects/circles/api'
import type { Member } from '../members'
import { answer, pageOf } from '../wire'
import { circleOf, circles, type KeptCircle } from '../world/circles'
import { faceOf } from '../world/posts'
import { accountOf } from './chat'

export function shownCircle({ members, ...circle }: KeptCircle, to: Member): ListedCircle {
  const faces = members.map(account => faceOf(account).image).filter(Boolean)
  return {
    ...circle,
    focusStatus: members.includes(accountOf(to)) ? 0 : 1,
    member: members.length,
    size: members.length,
    memberImage: faces.join(','),
    memberPartImage: faces.slice(0, 5),
    notice: null,
  }
}
const page = (user: Member, found: KeptCircle[], pageSize: string) =>
  pageOf(found, pageSize).map(circle => shownCircle(circle, user))

answer(circleDetails, ({ user, fields: { circleId } }) => {
  const circle = circleOf(String(circleId))
  return circle ? [shownCircle(circle, user)] : []
})
answer(joinedCircles, ({ user, fields: { pageSize } }) =>
  page(
    user,
    circles.filter(({ members, userId }) => members.includes(accountOf(user)) && userId !== accountOf(user)),
    pageSize,
  ),
)
answer(ownCircles, ({ user, fields: { pageSize } }) =>
  page(
    user,
    circles.filter(({ userId }) => userId === accountOf(user)),
    pageSize,
  ),
)
answer(searchCircles, ({ user, fields: { where, city, pageSize } }) =>
  page(
    user,
    circles.filter(({ circleName, circleCity }) => circleName.includes(where) && (!city || circleCity.includes(city))),
    pageSize,
  ),
)
