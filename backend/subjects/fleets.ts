/** Companies: the office certifies them, then they keep cars and staff. */
import {
  canceManager,
  companyCar,
  deleteCompanyCar,
  deleteStaff,
  listFleet,
  listStaff,
  listStaffCars,
  saveCompanyCar,
  saveStaff,
  saveUnit,
  setManager,
  staffInfo,
  unitInfo,
  updateCompanyCar,
  type CompanyCar,
  type CompanyCarEntry,
  type EnterprisesInfo,
  type StaffMember,
} from '@/subjects/fleets/api'
import { desk } from '../desk'
import { describeUser, members, newId, other, type Member } from '../members'
import { drawn } from '../pictures'
import { useCode } from '../sms'
import { answer, pageOf, refuse, seed } from '../wire'
import { everybody, personOf } from '../world/people'
import { plateForm } from './cars'

/**
 * shown cuts this down to the two inherited fields before it goes to the app, so the manager stays
 * on this side.
 */
interface Kept extends CompanyCarEntry {
  /** The `ids` of the member who looks after it. */
  manager?: string
}
interface Company {
  /**
   * The code is left out because it only serves to check the phone number and is used up in
   * saveUnit.
   */
  info: Omit<EnterprisesInfo, 'code'>
  /** 0 in review, 1 certified, -1 refused. */
  state: 0 | 1 | -1
  reason?: string
  /** Both with the latest first. */
  cars: Kept[]
  /**
   * ids names the place on the staff and userId the person. Cars refer to the former.
   */
  staff: { ids: string; userId: string }[]
}
/**
 * One company for each member. A new application after a refusal replaces the old record.
 */
const companies = new Map<Member, Company>()
describeUser(who => ({ units: companies.get(who)?.state ?? null }))

// ---- Certification

answer(unitInfo, ({ user }) => {
  const company = companies.get(user)
  if (!company) return null
  // The reason is wrapped twice, as JSON text of the form {"reason":[{"reason":"..."}]}. An
  // application without one gives null inside the object, while a member without a company gets
  // null as the whole answer.
  return { reason: company.reason ? JSON.stringify({ reason: [{ reason: company.reason }] }) : null }
})
answer(saveUnit, ({ user, fields }) => {
  const { contactMobile, lcsCode, license, empower, name, code } = fields
  const info = { contactMobile, lcsCode, license, empower, name }
  const before = companies.get(user)
  if (!user.phone) refuse('请先登录')
  // Only a refused company, with state -1, may apply again. 0 and 1 each get their own message.
  if (before && before.state >= 0) refuse(before.state ? '您已是企业用户' : '您的申请正在审核中')
  if (Object.values(info).some(value => !value)) refuse('请填写完整信息')
  // The last of the checks, so a form that is refused above leaves the code untouched.
  useCode(contactMobile, code)
  // Starts from nothing, so the reason for an earlier refusal disappears with the old record.
  companies.set(user, { info, state: 0, cars: [], staff: [] })
  return null
})
desk('企业认证', () =>
  [...companies]
    .filter(([, { state }]) => !state)
    .map(([who, company]) => ({
      id: who.id,
      text: `${who.nickname}：${company.info.name}（${company.info.lcsCode}）`,
      steps: {
        // This opens the calls for cars and staff, which all go through companyOf.
        通过: () => (company.state = 1),
        驳回: () => Object.assign(company, { state: -1, reason: '营业执照照片不清晰，请重新上传' }),
      },
    })),
)

// ---- Cars

function companyOf(who: Member) {
  // The gate for cars and staff: with no company, or one in review or refused, the call ends here.
  const company = companies.get(who)
  return company?.state === 1 ? company : refuse('请先完成企业认证')
}
/**
 * Searches the member's own company only, so the id of somebody else's car is refused like an
 * unknown one.
 */
const carOf = (who: Member, id: string) =>
  companyOf(who).cars.find(({ ids }) => ids === id) ?? refuse('车队里没有这辆车')
const shown = ({ ids, carInfo }: Kept): CompanyCarEntry => ({ ids, carInfo })

/** A change sends the record back as it came, so that it tells its car by itself. */
const entry = (car: CompanyCar, ids = newId()): Kept => ({ ids, carInfo: Object.assign(car, { ids }) })
/**
 * own is the car being changed. It is left out of the search for duplicates, or saving it with its
 * plate unchanged would be refused.
 */
function checkCar(company: Company, { car }: CompanyCar, own?: Kept) {
  if (!plateForm.test(car)) refuse('请填写正确的车牌号码')
  if (company.cars.some(one => one !== own && one.carInfo.car === car)) refuse('该车辆已在您的车库中')
}
answer(listFleet, ({ user, fields: { pageSize } }) => pageOf(companyOf(user).cars, pageSize, 100).map(shown))
answer(companyCar, ({ user, fields: { id } }) => shown(carOf(user, id)))
answer(saveCompanyCar, ({ user, fields }) => {
  const company = companyOf(user)
  checkCar(company, fields)
  // The spread makes a new object, because entry writes the ids into the one it is given.
  company.cars.unshift(entry({ ...fields, dissent: 0 }))
  return null
})
answer(updateCompanyCar, ({ user, fields }) => {
  // The id travels inside the record that entry marked with it, though the type of the fields
  // doesn't mention it.
  const known = carOf(user, (fields as CompanyCar & { ids: string }).ids)
  checkCar(companyOf(user), fields, known)
  // Changed in place, so the car keeps its position and its manager. dissent comes last and goes
  // back to 0 whatever the app sent.
  Object.assign(known.carInfo, fields, { dissent: 0 })
  return null
})
answer(deleteCompanyCar, ({ user, fields: { id } }) => {
  const { cars } = companyOf(user)
  // carOf refuses an unknown car before anything is cut. An index of -1 would take out the last
  // car instead.
  cars.splice(cars.indexOf(carOf(user, id)), 1)
  return null
})

// ---- Staff

function shownStaff({ cars }: Company, { ids, userId }: Company['staff'][number]): StaffMember {
  // A person is sought among the members first and then among the people of the demo world. If
  // neither knows the id, the entry stays in the list under the name for a deleted user.
  const member = members.find(({ id }) => id === userId)
  const [nickname = '已注销用户', avatar = ''] = member
    ? [member.nickname, member.avatar]
    : [personOf(userId)?.name, personOf(userId)?.avatar]
  return { ids, nickname, avatar, size: cars.filter(({ manager }) => manager === ids).length }
}
const staffOf = (who: Member, id: string) =>
  companyOf(who).staff.find(({ ids }) => ids === id) ?? refuse('该人员已移除')

answer(listStaff, ({ user, fields: { pageSize } }) => {
  const company = companyOf(user)
  return pageOf(company.staff, pageSize).map(one => shownStaff(company, one))
})
answer(staffInfo, ({ user, fields: { id } }) => shownStaff(companyOf(user), staffOf(user, id)))
answer(saveStaff, ({ user, fields: { userId } }) => {
  const { staff } = companyOf(user)
  if (userId === user.id) refuse('不能添加自己')
  if (staff.some(one => one.userId === userId)) refuse('该用户已是管理人员')
  // The same two places that shownStaff looks in, so whoever is added can also be shown.
  if (!personOf(userId) && !members.some(({ id }) => id === userId)) refuse('没有找到用户')
  staff.unshift({ ids: newId(), userId })
  return null
})
answer(deleteStaff, ({ user, fields: { id } }) => {
  const { staff, cars } = companyOf(user)
  staff.splice(staff.indexOf(staffOf(user, id)), 1)
  // Cars outlive their manager. Somebody who is added again gets new ids and so doesn't get the
  // old cars back.
  for (const car of cars) if (car.manager === id) car.manager = undefined
  return null
})
answer(listStaffCars, ({ user, fields: { staffId, pageSize } }) =>
  pageOf(
    companyOf(user).cars.filter(({ manager }) => manager === staffId),
    pageSize,
  ).map(shown),
)
answer(setManager, ({ user, fields: { ids, administrator } }) => {
  // staffOf refuses an id that isn't on the staff, so a car can't be given to a stranger.
  carOf(user, ids).manager = staffOf(user, administrator).ids
  return null
})
answer(canceManager, ({ user, fields: { id } }) => {
  carOf(user, id).manager = undefined
  return null
})

// ---- A company that is certified, with a dozen people and seven cars

seed(() => {
  const name = '成都青禾城配有限公司'
  const staff = everybody()
    .filter(({ left }) => !left)
    .slice(0, 12)
    .map(({ id }) => ({ ids: newId(), userId: id }))
  // The manager is a place in the staff list above, turned into that person's ids further down.
  // Cars without one have nobody to look after them.
  const models: [car: string, brand: string, caroInt: string, year: string, manager?: number, dissent?: number][] = [
    ['川AF30187', '五菱', '五菱 荣光 EV 300KM', '2023款', 0],
    ['川AF30192', '五菱', '五菱 荣光 EV 300KM', '2023款', 0],
    ['川A5D71M', '别克', '上汽通用别克 GL8 2.0T 豪华商务旅行版', '2022款', 1],
    ['川AG66205', '比亚迪', '比亚迪 秦PLUS 1.5L', '2024款', 2],
    ['川A9Q04T', '大众', '大众 朗逸 1.5L', '2020款', undefined, 2],
    ['川A1H83B', '丰田', '丰田 卡罗拉 1.2T', '2019款'],
    ['川A72K6F', '日产', '日产 轩逸 1.6L', '2018款'],
  ]
  // Numbers grow with the place in the list: for k = 1 the engine is QH208388 and the mileage
  // 41200. With k at a single digit, each vin has its 17 characters.
  const cars = models.map(([car, brand, caroInt, vehicleAge, manager, dissent = 0], k) => ({
    ...entry({
      ...{ car, brand, caroInt, vehicleAge, dissent, caro: `${caroInt} ${vehicleAge}`, logo: drawn('brand', brand) },
      ...{
        carimage: drawn('licence', car, '青禾城配'),
        owner: '青禾城配',
        engine: `QH${204817 + k * 3571}`,
        username: '',
      },
      ...{
        vin: `LZWADAGA${k}P${4017236 + k * 5119}`,
        vinimage: '',
        mileage: String(31800 + k * 9400),
        curmileage: ['5000', '10000', '7000'][k % 3]!,
      },
    }),
    manager: manager === undefined ? undefined : staff[manager]!.ids,
  }))
  const info = {
    contactMobile: other.phone!,
    lcsCode: '91510104MA6CQH7X2K',
    license: drawn('paper', '营业执照', name),
    empower: drawn('paper', '企业授权书', name),
    name,
  }
  // Certified from the start, without the desk or a code by text message.
  companies.set(other, { info, state: 1, cars, staff })
})
