/** Circles of car owners. */
import { isPhone } from '@/subjects/account/api'
import {
  browseNotice,
  circleCarTypes,
  circleDetails,
  circleMembers,
  circleNotices,
  circlesNear,
  circlesOfCarType,
  deleteNotice,
  dissolveCircle,
  joinCircle,
  joinedCircles,
  leaveCircle,
  ownCircles,
  recommendedCircles,
  saveCircle,
  saveNotice,
  searchCircles,
  updateCircle,
  updatePartnerCity,
  type ListedCircle,
} from '@/subjects/circles/api'
import { desk } from '../desk'
import { newId, type Member } from '../members'
import { answer, pageOf, refuse } from '../wire'
import { circleOf, circles, isIn, notice, type KeptCircle, type KeptNotice } from '../world/circles'
import { faceOf, some } from '../world/posts'
import { moment } from '../world/times'
import { accountOf } from './chat'
import { earn } from './posts'

/**
 * Takes `members` and `notices` out of the spread, so the app gets counts, faces and the latest
 * notice but not the whole lists.
 */
function shownCircle({ members, notices, ...circle }: KeptCircle, to: Member): ListedCircle {
  const faces = members.map(({ account }) => faceOf(account).image).filter(Boolean)
  const [latest] = notices
  const reader = accountOf(to)
  // The founder alone sees the full phone number; for others 12345678901 becomes 123****8901.
  // `focusStatus` is 0 for those who are in the circle and 1 for the rest.
  return {
    ...circle,
    userPhone: circle.userId === reader ? circle.userPhone : circle.userPhone.replace(/(\d{3})\d{4}/, '$1****'),
    focusStatus: members.some(({ account }) => account === reader) ? 0 : 1,
    member: members.length,
    size: members.length,
    memberImage: faces.join(','),
    memberPartImage: faces.slice(0, 5),
    notice: latest ? { content: latest.content, image: latest.images.join(','), ...writerOf(latest) } : null,
  }
}
const writerOf = ({ by }: KeptNotice) => ({ userName: faceOf(by).name, avatar: faceOf(by).image })
/**
 * Cuts the page first, so faces are looked up just for the circles shown.
 */
const page = (user: Member, found: KeptCircle[], pageSize: string) =>
  pageOf(found, pageSize).map(circle => shownCircle(circle, user))

answer(circleDetails, ({ user, fields: { circleId } }) => {
  // An unknown circle gives an empty list here, while the handlers that use `find` refuse it.
  const circle = circleOf(String(circleId))
  return circle ? [shownCircle(circle, user)] : []
})

/** The liveliest first. */
const ranked = (user: Member, found: KeptCircle[], pageSize: string) => {
  // Sorts a copy: `circles` itself keeps the newest first.
  const liveliest = found.toSorted((a, b) => b.members.length - a.members.length)
  return page(user, liveliest, pageSize).map(circle => ({
    circleId: circle.circleId,
    memberSize: circle.member,
    circle,
  }))
}
/**
 * The user's city may be longer than the circle's: "成都市" matches a circle in "成都". An empty city
 * matches all. `searchCircles` compares the other way round, asking whether the circle's city
 * contains the typed one.
 */
const near = (city: string) => (circle: KeptCircle) => !city || city.startsWith(circle.circleCity)
answer(recommendedCircles, ({ user, fields: { pageSize } }) => ranked(user, circles, pageSize))
answer(circlesNear, ({ user, fields: { city, type, pageSize } }) =>
  ranked(
    user,
    circles.filter(near(city)).filter(circle => !type || circle.type === type),
    pageSize,
  ),
)
answer(circlesOfCarType, ({ user, fields: { city, type, pageSize } }) =>
  ranked(
    user,
    circles.filter(near(city)).filter(({ carType }) => carType === type),
    pageSize,
  ),
)
// Each car type once, without the catch-all 其他.
answer(circleCarTypes, () =>
  [...new Set(circles.map(({ carType }) => carType))].filter(type => type !== '其他').map(carType => ({ carType })),
)

// The user's own circles are left out, as `ownCircles` lists them; a founder is a member too and
// would otherwise find them in both.
answer(joinedCircles, ({ user, fields: { pageSize } }) =>
  page(
    user,
    circles.filter(circle => isIn(circle, accountOf(user)) && circle.userId !== accountOf(user)),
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

// ---- Founded, changed and dissolved by their owners

const find = (circleId: string) => circleOf(String(circleId)) ?? refuse('该车友圈已解散')
/**
 * Returns the circle so that callers can change it straight away. A missing circle and a wrong
 * owner are refused with different texts.
 */
function ownedBy(user: Member, circleId: string, refusal: string) {
  const circle = find(circleId)
  return circle.userId === accountOf(user) ? circle : refuse(refusal)
}
type Face = Pick<
  KeptCircle,
  'circleName' | 'circleIntroduce' | 'circleCity' | 'circleImage' | 'exhibitionImage' | 'carType'
>
/** What can be changed later. */
function faceFrom({ circleName, circleIntroduce, circleCity, circleImage, exhibitionImage, carType }: Face, id = '') {
  if (!circleName || !circleIntroduce || !circleCity || !circleImage) refuse('内容未填写完整')
  // Names are unique. On a change the circle's own id is passed, so keeping the name isn't taken
  // for a clash; a new circle passes none and is compared with all.
  if (circles.some(other => other.circleName === circleName && other.circleId !== id)) refuse('已有同名的车友圈')
  // Picks the fields one by one, so an update can't reach the founder, the type or the members,
  // whatever is sent.
  return { circleName, circleIntroduce, circleCity, circleImage, exhibitionImage, carType }
}
answer(saveCircle, ({ user, fields }) => {
  if (!user.phone) refuse('请先登录')
  const { type, userName, userPhone } = fields
  if (!type || !userName || !isPhone(userPhone)) refuse('内容未填写完整')
  const userId = accountOf(user)
  const time = moment()
  // `faceFrom` runs while the new object is being built, so a refusal there adds no circle. The
  // founder is the first member, with the founding time as theirs.
  circles.unshift({
    ...faceFrom(fields),
    circleId: newId(),
    userId,
    type,
    userName,
    userPhone,
    time,
    activityLevel: 0,
    members: [{ account: userId, since: time }],
    notices: [],
  })
  return earn(user, 'circle')
})
answer(updateCircle, ({ user, fields }) => {
  const circle = ownedBy(user, fields.circleId, '你不是该圈圈主，无法修改圈信息')
  Object.assign(circle, faceFrom(fields, circle.circleId))
  return null
})
answer(dissolveCircle, ({ user, fields: { circleId } }) => {
  // `ownedBy` returns an object out of `circles` or refuses, so `indexOf` finds it.
  circles.splice(circles.indexOf(ownedBy(user, circleId, '你不是该圈圈主，无法解散该圈')), 1)
  return null
})

// ---- Members

const most = 500
answer(joinCircle, ({ user, fields: { circleId } }) => {
  if (!user.phone) refuse('请先登录')
  const { members } = find(circleId)
  if (isIn(find(circleId), accountOf(user))) refuse('您已加入该车友圈')
  // The founder counts towards the 500.
  if (members.length >= most) refuse('该车友圈人数已满')
  members.push({ account: accountOf(user), since: moment() })
  return null
})
answer(leaveCircle, ({ user, fields: { circleId } }) => {
  const { members, userId } = find(circleId)
  // A circle must keep its owner, who alone can change or dissolve it.
  if (userId === accountOf(user)) refuse('圈主不能退出，可以解散该圈')
  const at = members.findIndex(({ account }) => account === accountOf(user))
  if (at < 0) refuse('您还没有加入该车友圈')
  members.splice(at, 1)
  return null
})
answer(circleMembers, ({ fields: { circleId, pageSize } }) => {
  const { members, userId } = find(circleId)
  // The owner is tested before `admin`, so an owner marked as admin still shows as 1; admins are
  // 2, all others 3.
  return pageOf(members, pageSize).map(({ account, since, admin }) => ({
    memberId: account,
    memberName: faceOf(account).name,
    memberImage: faceOf(account).image,
    identity: account === userId ? 1 : admin ? 2 : 3,
    time: since,
  }))
})

// ---- Announcements

answer(circleNotices, ({ user, fields: { circleId, pageSize } }) =>
  pageOf(find(circleId).notices, pageSize).map(one => ({
    ...writerOf(one),
    noticeId: one.id,
    circleId,
    content: one.content,
    image: one.images.join(','),
    time: one.time,
    browseSize: one.readers.size,
    browseId: one.readers.has(accountOf(user)) ? 1 : null,
  })),
)
answer(browseNotice, ({ user, fields: { circleId, noticeId } }) => {
  // A circle that is gone is refused, a notice that is gone is passed over in silence. Readers are
  // a set, so opening a notice again doesn't raise `browseSize`.
  find(circleId)
    .notices.find(({ id }) => id === noticeId)
    ?.readers.add(accountOf(user))
  return null
})
answer(deleteNotice, ({ user, fields: { circleId, noticeId } }) => {
  const circle = ownedBy(user, circleId, '只有圈主可以移除公告')
  // Removing a notice that no longer exists changes nothing and still succeeds.
  circle.notices = circle.notices.filter(({ id }) => id !== noticeId)
  return null
})
answer(saveNotice, ({ user, fields: { circleId, content, image } }) => {
  const { notices, userId } = ownedBy(user, circleId, '只有圈主可以发布公告')
  if (!content) refuse('公告内容不能为空')
  // Put in front, because `shownCircle` takes the first notice as the latest. Images past the
  // third are dropped without a word.
  notices.unshift(notice(userId, content, image.slice(0, 3)))
  return null
})

// Refused for everyone, whatever is sent.
answer(updatePartnerCity, () => refuse('您还不是平台合伙人'))

// ---- Other car owners

desk('车友圈', () =>
  circles.map(circle => {
    // The first candidate who isn't in the circle yet, which keeps members unique. When all are
    // in, the step for joining is undefined.
    const newcomer = some(99, 0).find(account => !isIn(circle, account))
    return {
      id: circle.circleId,
      text: `${circle.circleName}，圈主${faceOf(circle.userId).name}，${circle.members.length}位车友`,
      steps: {
        有车友加入: newcomer ? () => circle.members.push({ account: newcomer, since: moment() }) : undefined,
        圈主发公告: () => circle.notices.unshift(notice(circle.userId, '这周末老地方见，八点出发。')),
      },
    }
  }),
)
