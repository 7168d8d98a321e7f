/** The users' garages: five cars at most, one of them the default one, and no plate in two garages. */
import {
  deleteCar,
  insertCar,
  insertVin,
  mostCars,
  ocrVehicleBaidu,
  saveCarType,
  selectUser,
  selectUserCar,
  updateCar,
  updateTag,
  type Licence,
  type UserCar,
} from '@/subjects/cars/api'
import { desk } from '../desk'
import { demo, describeUser, members, newId, type Member } from '../members'
import { drawn } from '../pictures'
import { credit } from './points'
import { shops } from '../world/shops'
import { moment } from '../world/times'
import { answer, refuse } from '../wire'

/**
 * Keyed by the member object itself. Adding or removing a car stores a new array, while changes to
 * a car are made on the car object, which the lists handed out by `carsOf` share.
 */
const garages = new Map<Member, UserCar[]>()
/** The user's cars, the newest last. */
export const carsOf = (who: Member) => garages.get(who) ?? []
/**
 * Undefined for an empty garage. Otherwise one car has tag 1: the first car added gets it,
 * `updateTag` moves it and `takeOut` passes it on.
 */
const defaultCar = (who: Member) => carsOf(who).find(car => car.tag === 1)
export const carByPlate = (who: Member, plate: string) => carsOf(who).find(car => car.car === plate)

// The default car's details become part of what is told of a user; without a car nothing is added.
describeUser(who => {
  const car = defaultCar(who)
  return car ? { car: car.car, caro: car.caro, logo: car.logo, owner: car.owner } : {}
})

/**
 * For handlers that need the car to exist: they go on with the result unchecked, as a plate
 * outside the user's own garage is refused here.
 */
function mine(who: Member, plate: string) {
  return carByPlate(who, plate) ?? refuse('车库里没有这辆车')
}
/**
 * One Chinese character, one capital letter, then five or six capitals, digits or Chinese
 * characters. That admits both lengths in the demo garage, 川A8K62P with seven and 川AD20618 with
 * eight; small letters fail.
 */
export const plateForm = /^[\u4e00-\u9fff][A-Z][A-Z0-9\u4e00-\u9fff]{5,6}$/
/** Refuses what is no plate, and a plate that another user holds. */
function checkPlate(who: Member, plate: string) {
  if (!plateForm.test(plate)) refuse('请填写正确的车牌号码')
  // The user's own garage is searched as well, so a car can't be added twice; just the message
  // differs.
  for (const [owner, cars] of garages)
    if (cars.some(car => car.car === plate))
      refuse(owner === who ? '该车辆已在您的车库中' : '该车牌已被其他用户绑定，可点击右上角“问题申诉”')
}
/** A distance in whole kilometres; it may be left out. */
function distance(text: string | number | undefined) {
  if (text === undefined || text === '') return ''
  // Up to seven digits pass and become a number, so "36800" gives 36800, while "12.5" and "-3" are
  // refused.
  return /^\d{1,7}$/.test(String(text)) ? Number(text) : refuse('里程只能填写数字')
}

// The whole garage fits on the first page, so later pages are empty; otherwise an app that loads
// on would get the same cars again. The sort works on a copy and is stable: the default car comes
// first, the others keep the order in which they were added.
answer(selectUser, ({ user, fields: { pageSize } }) =>
  Number(pageSize) > 1 ? [] : carsOf(user).toSorted((a, b) => b.tag - a.tag),
)
answer(selectUserCar, ({ user, fields: plate }) => carsOf(user).filter(car => car.car === plate))
answer(insertCar, ({ user, fields }) => {
  const cars = carsOf(user)
  if (!user.phone) refuse('请先登录')
  // The text spells the limit out in words, so it has to change together with `mostCars`.
  if (cars.length >= mostCars) refuse(`最多只能添加五个车辆`)
  checkPlate(user, fields.car)
  if (fields.vin.length !== 17) refuse('请输入正确的车架号')
  // `fields` is spread first so that the values set below it win over anything sent under the same
  // names. The first car of a garage becomes the default one.
  const car: UserCar = {
    ...fields,
    id: newId(),
    vinAdd: 0,
    mileage: distance(fields.mileage),
    curmileage: distance(fields.curmileage),
    tag: cars.length ? 0 : 1,
    dissent: 0,
  }
  garages.set(user, [...cars, car])
  // Comes after the car is stored, so a refused car earns nothing.
  credit(user, 0, { once: true })
  return null
})
answer(updateCar, ({ user, fields }) => {
  // `plate` is the number the car has now and finds it; `carNew` is the one it shall have.
  const { car: plate, carNew, carimage, vinimage, brand, owner, engine, vin, username } = fields
  const car = mine(user, plate)
  // An unchanged plate skips the check, which would find this very car and refuse it.
  if (carNew !== plate) checkPlate(user, carNew)
  // Both distances are worked out before the car is touched, so a refusal leaves it as it was.
  const [mileage, curmileage] = [distance(fields.mileage), distance(fields.curmileage)]
  Object.assign(car, { car: carNew, carimage, vinimage, owner, engine, vin, username, mileage, curmileage })
  // An empty brand keeps the old one, unlike the fields above, which are overwritten even with
  // empty values.
  if (brand) car.brand = brand
  return null
})
answer(updateTag, ({ user, fields: plate }) => {
  // Looked up before the loop, so an unknown plate is refused while the old default still stands.
  const chosen = mine(user, plate)
  for (const car of carsOf(user)) car.tag = car === chosen ? 1 : 0
  return { state: '设置成功' }
})
function takeOut(who: Member, gone: UserCar) {
  const left = carsOf(who).filter(car => car !== gone)
  // A garage with cars must keep a default one, so the oldest car left takes over. Removing
  // 川A8K62P from the demo garage makes 川AD20618 the default.
  if (gone.tag && left[0]) left[0].tag = 1
  garages.set(who, left)
}
answer(deleteCar, ({ user, fields: plate }) => {
  takeOut(user, mine(user, plate))
  return { state: '删除成功' }
})
/** Takes a plate out of every garage but its owner's. */
export function freePlate(plate: string, owner: Member) {
  // `takeOut` sets a key that the map already has, which adds no entry to the map being walked.
  for (const [who, cars] of garages) {
    const car = cars.find(one => one.car === plate)
    if (car && who !== owner) takeOut(who, car)
  }
}
answer(insertVin, ({ user, fields: { car: plate, vin, vinimage } }) => {
  const car = mine(user, plate)
  // The one change is used up at the end of this handler, where `vinAdd` becomes 1. A number of
  // the wrong length is refused before that and doesn't cost the user the change.
  if (car.vinAdd) refuse('车架号只能修改一次，如需修改请到附近门店')
  if (vin.length !== 17) refuse('请输入长度为17位的车架号')
  Object.assign(car, { vin, vinimage, vinAdd: 1 })
  return null
})

// ---- Licence recognition

let readable = true
let read = 0
/** Each photo shows another car, so that a whole garage can be filled. */
function readLicence(owner: string): Licence {
  const n = ++read
  const signs = '0123456789ABCDEFGHJKLMNPQRSTUVWXYZ'
  // Mixes the reading's number, the salt and the place into an index below 34. For the first
  // reading with salt 5, place 0 gives 6 * 3 * 31 = 558, and 558 % 34 = 14, an E; the four signs
  // are E3SF. The same reading gives the same text each time.
  const some = (count: number, salt: number) =>
    Array.from({ length: count }, (_, k) => signs[((n + salt) * (k + 3) * 31 + n * k * 7) % signs.length]).join('')
  // The parts are sized to pass the checks of this file: the first plate is 川AE3SF1, which fits
  // `plateForm`, and LSV with 14 signs makes a 17-character number. The month stays between 1 and
  // 9, so the fixed zero before it holds; the first date is 2017-02-18.
  return {
    number: `川A${some(4, 5)}${n % 10}`,
    owner,
    engine: some(8, 11),
    vin: `LSV${some(14, 23)}`,
    register_date: `${2016 + (n % 9)}-0${1 + (n % 9)}-18`,
  }
}
answer(ocrVehicleBaidu, ({ user, fields: { imagePath } }) => {
  if (!readable || !imagePath) refuse('未识别到行驶证')
  // The app gets the licence as JSON text, not as an object. The user's nickname stands as the
  // owner.
  return JSON.stringify(readLicence(user.nickname))
})
desk('行驶证识别', () => [
  {
    id: 'mode',
    text: readable ? '照片清晰，可以识别' : '照片模糊，无法识别',
    steps: readable ? { 改为模糊: () => (readable = false) } : { 改为清晰: () => (readable = true) },
  },
])

// ---- Declared car types

const declared: { id: string; text: string }[] = []
// Brand and series must hold more than blanks; the engine size may be empty.
answer(saveCarType, ({ user, fields: { carType, carSeries, carOutput } }) => {
  if (!carType.trim() || !carSeries.trim()) refuse('请填写品牌和车系')
  declared.push({ id: newId(), text: `${user.nickname}：${carType} ${carSeries} ${carOutput}` })
  return null
})
desk('车型申报', () =>
  declared.map(row => ({ ...row, steps: { 已收录: () => void declared.splice(declared.indexOf(row), 1) } })),
)

// ---- What shops and the platform say of a car

function remind(car: UserCar) {
  const { store } = shops[0]!
  // Written onto the car itself, so the next listing of the garage shows it. Once `nextText` is
  // set, the desk no longer offers this step.
  Object.assign(car, {
    nextText: '全合成机油 5W-30 4L、机油滤清器、空调滤芯',
    nextStoreName: store.name,
    latitude: store.latitude,
    longitude: store.longitude,
    nextTime: 6,
    nextTimeS: moment(180 * 1440, 'T'),
    nextImage: [drawn('service', '保养'), drawn('product', '空调滤芯')].join(','),
  })
}
/**
 * Dissent 0 clears the objection, and the default reason wipes the old text along with it.
 */
const dispute = (car: UserCar, dissent: number, dissentReason = '') => Object.assign(car, { dissent, dissentReason })
desk('车库', () =>
  members.flatMap(who =>
    carsOf(who).map(car => ({
      id: car.id,
      text: `${who.nickname} ${car.car} ${car.caro}${car.tag ? '，常用车' : ''}`,
      steps: {
        提醒保养: car.nextText ? undefined : () => remind(car),
        ...(car.dissent
          ? { 解除异常: () => dispute(car, 0) }
          : { 车架号异常: () => dispute(car, 2, '车架号与行驶证不一致，请到附近门店核对。') }),
      },
    })),
  ),
)

/**
 * `car` is spread last and so overrides the defaults. The licence picture takes the second word of
 * `caro`, 朗逸 in "大众 朗逸 1.5L 2021款", so that text needs its spaces.
 */
const demoCar = (
  car: Pick<UserCar, 'car' | 'caro' | 'brand' | 'engine' | 'vin' | 'tag'> & Partial<UserCar>,
): UserCar => ({
  id: newId(),
  carimage: drawn('licence', car.car, `${car.owner ?? demo.nickname} ${car.caro.split(' ')[1]}`),
  vinimage: '',
  logo: drawn('brand', car.brand),
  owner: demo.nickname,
  vinAdd: 0,
  mileage: '',
  curmileage: '',
  dissent: 0,
  ...car,
})
// Stored directly, past the checks of `insertCar`, so the rules must be kept by hand: valid
// plates, no plate twice and tag 1 on one car.
garages.set(demo, [
  demoCar({
    car: '川A8K62P',
    caro: '大众 朗逸 1.5L 2021款',
    brand: '大众',
    engine: 'DMB046218',
    vin: 'LSVAB2187M2046218',
    tag: 1,
    mileage: 36800,
    curmileage: 10000,
    kuan: '舒适版',
    pailiang: '1.5L',
    moshi: '自动',
  }),
  demoCar({
    car: '川AD20618',
    caro: '丰田 bZ4X 615KM 2024款',
    brand: '丰田',
    engine: 'TZ210XS6A',
    vin: 'LFMKN5AF8R0020618',
    tag: 0,
    mileage: 8200,
    curmileage: 5000,
    kuan: '长续航版',
    pailiang: '615KM',
    moshi: '纯电',
    vinAdd: 1,
  }),
  // It waits at a shop: its owner may have it brought back.
  demoCar({
    car: '川A6T02Q',
    caro: '日产 轩逸 1.6L 2015款',
    brand: '日产',
    owner: '林建国',
    engine: 'HR16204417',
    vin: 'LGBH52E05FY204417',
    tag: 0,
    mileage: 96400,
    curmileage: 5000,
  }),
])
// Must follow the filling of the garage, as it takes the first car there.
remind(carsOf(demo)[0]!)
