/** Circles of car owners. */
import {
  circleCarTypes,
  circleDetails,
  circlesNear,
  circlesOfCarType,
  joinedCircles,
  ownCircles,
  recommendedCircles,
  searchCircles,
  type ListedCircle,
} from '@/subjects/circles/api'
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

/** The liveliest first. */
const ranked = (user: Member, found: KeptCircle[], pageSize: string) => {
  const liveliest = found.toSorted((a, b) => b.members.length - a.members.length)
  return {
    list: page(user, liveliest, pageSize).map(circle => ({
      circleId: circle.circleId,
      memberSize: circle.member,
      circle,
    })),
  }
}
const isIn = (city: string) => (circle: KeptCircle) => !city || city.startsWith(circle.circleCity)
answer(recommendedCircles, ({ user, fields: { pageSize } }) => ranked(user, circles, pageSize))
answer(circlesNear, ({ user, fields: { city, type, pageSize } }) =>
  ranked(
    user,
    circles.filter(isIn(city)).filter(circle => !type || circle.type === type),
    pageSize,
  ),
)
answer(circlesOfCarType, ({ user, fields: { city, type, pageSize } }) =>
  ranked(
    user,
    circles.filter(isIn(city)).filter(({ carType }) => carType === type),
    pageSize,
  ),
)
answer(circleCarTypes, () =>
  [...new Set(circles.map(({ carType }) => carType))].filter(type => type !== '其他').map(carType => ({ carType })),
)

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
