/** Appeals for plates that can't be bound. The office grants them, which takes the plate out of other garages. */
import { appealInfo, appealScene, listAppeals, saveAppeal, type PlateAppeal } from '@/subjects/appeals/api'
import { desk } from '../desk'
import { demo, newId, type Member } from '../members'
import { drawn } from '../pictures'
import { answer, pageOf, refuse } from '../wire'
import { moment } from '../world/times'
import { scenes } from './banners'
import { freePlate, plateForm } from './cars'

/**
 * `past` refers to these by position, so a new reason belongs at the end, or the seeded appeals
 * change theirs.
 */
const reasons = [
  '车牌已被他人绑定',
  '二手车过户，原车主未解绑',
  '更换手机号，原账号无法登录',
  '行驶证无法识别',
  '其他原因',
]
// Makes the list available to `typeInfo`, which answers by a scene's name.
scenes.set(appealScene, reasons)

interface Kept extends PlateAppeal {
  by: Member
}
const identity = drawn('paper', '居民身份证', demo.nickname)
/**
 * The flag is 1 for granted and -1 for rejected; 0, still waiting, comes from new appeals. The
 * third has no feedback, as a grant needs none.
 */
const past: [reason: number, flag: number, describes: string, feedback?: string][] = [
  [1, 1, '三月买的二手车，原车主一直没有解绑。', '资料齐全，已为您解绑。'],
  [0, -1, '添加车辆时提示车牌已被绑定。', '行驶证照片反光，看不清所有人，请重新拍摄后再提交。'],
  [3, 1, '新能源车的行驶证总是识别失败。'],
  [4, -1, '车是公司的，由我在用。', '请使用企业用户认证添加单位车辆。'],
]
/** The latest first. */
const appeals: Kept[] = [
  ...['川A6T02Q', '川A3M91T', '川AF71066', '川G20K58', '川A55D7N', '川AQ8831'],
  ...['川B7L026', '川AD90215', '川A1R46C', '川C83H19', '川A704XJ', '川G6E552'],
].map((car, k) => {
  // Twelve plates go round four outcomes, so each outcome occurs three times.
  const [reason, flag, describes, feedback] = past[k % past.length]!
  // Older with each plate, which keeps the latest first: nine days for the first, 46 days and 97
  // minutes for the second. The office decides 1573 minutes later, a little over a day.
  const minutes = -1440 * (k * 37 + 9) - k * 97
  return {
    by: demo,
    id: newId(),
    car,
    carimage: drawn('licence', car),
    describes,
    idCardFrontImg: identity,
    idCardBackImg: identity,
    name: demo.nickname,
    phone: demo.phone!,
    reason: reasons[reason]!,
    flag,
    time: moment(minutes, '+'),
    inputerTime: moment(minutes + 1573, '+'),
    feedback,
  }
})
/**
 * Blanks the owner, so that the Member record doesn't travel with the appeal.
 */
const shown = (appeal: Kept): PlateAppeal => ({ ...appeal, by: undefined }) as PlateAppeal
const own = (who: Member) => appeals.filter(({ by }) => by === who)

answer(saveAppeal, ({ user, fields }) => {
  const { car, carimage, describes, idCardBackImg, idCardFrontImg, name, phone, reason } = fields
  // Picks the fields by name, so a request can't bring its own `flag` or `by`. Whatever is listed
  // here is also required by the check for empty values below.
  const said = { car, carimage, describes, idCardBackImg, idCardFrontImg, name, phone, reason }
  if (!user.phone) refuse('请先登录')
  if (Object.values(said).some(value => !value)) refuse('请填写完整的信息')
  if (!plateForm.test(car)) refuse('请填写正确的车牌号码')
  // Only a waiting appeal blocks another for the same plate; after a decision the member may
  // appeal again.
  if (own(user).some(other => other.car === car && !other.flag)) refuse('该车牌的申诉正在审核中，请耐心等待')
  appeals.unshift({ ...said, by: user, id: newId(), flag: 0, time: moment(0, '+') })
  return null
})
answer(listAppeals, ({ user, fields: { pageSize } }) => pageOf(own(user), pageSize).map(shown))
answer(appealInfo, ({ user, fields: { id } }) =>
  shown(own(user).find(appeal => appeal.id === id) ?? refuse('没有找到该申诉')),
)

/**
 * Changes the kept appeal in place, so the member's list shows the outcome at once. A grant
 * without feedback sets it to undefined.
 */
function review(appeal: Kept, flag: 1 | -1, feedback?: string) {
  Object.assign(appeal, { flag, feedback, inputerTime: moment(0, '+') })
  if (flag > 0) freePlate(appeal.car, appeal.by)
}
// Waiting appeals have flag 0; either step sets another value, which takes the entry off the desk.
desk('车牌申诉', () =>
  appeals
    .filter(({ flag }) => !flag)
    .map(appeal => ({
      id: appeal.id,
      text: `${appeal.name} ${appeal.car} ${appeal.reason}：${appeal.describes}`,
      steps: {
        通过: () => review(appeal, 1),
        驳回: () => review(appeal, -1, '行驶证照片不清晰，请重新拍摄后再提交。'),
      },
    })),
)
