/** Cars that shops fetch and bring back, moved on step by step at the desk. */
import {
  acceptWithin,
  aliSignaturePickup,
  driveBill,
  driveTabs,
  giveCar,
  pickUp,
  statesIn,
  type DriveCounts,
  type DriveKind,
  type DriveOrder,
} from '@/subjects/drives/api'
import type { UserCar } from '@/subjects/cars/api'
import type { PayType } from '@/subjects/payment/api'
import { readTime } from '@/wire/times'
import { carsOf } from './cars'
import { desk } from '../desk'
import { demo, describeUser, newId, type Member } from '../members'
import { paidBefore, sell } from '../payments'
import { drawn } from '../pictures'
import { push } from '../push'
import { distanceTo } from './shops'
import { inService, workOf, type Work } from './workorders'
import { shopOf, shops, type Shop } from '../world/shops'
import { staffOf } from '../world/staff'
import { moment } from '../world/times'
import { answer, pageOf, refuse, seed } from '../wire'

/**
 * The order alone goes to the app, through info and list. What stands beside it here stays with
 * the desk and the payment code, so a field meant for the app belongs in the order.
 */
interface Drive {
  kind: DriveKind
  owner: Member
  order: DriveOrder
  /** For the driver. */
  note: string
  /**
   * The time the owner asked for, kept as the app sent it. The desk shows only a slice of it.
   */
  makeTime: string
  /** What the shop did to a car before it is brought back. */
  work?: Work
  /** Paid on the way: the amount that the finished order shows again. */
  paid?: number
  /**
   * Set by settle when money comes in. A drive without it has no bill, and driveBill answers as if
   * it weren't there.
   */
  paymentTime?: string
}
/** The newest first. */
const drives: Drive[] = []

// ---- Prices

/** Kilometres that drivers go. */
const range = 15
/** Partners of the platform drive for nothing. */
const priceOf = ({ store }: Shop, km: number) => (store.cooperate === 2 ? 0 : Math.round(15 + 3.5 * km))
/**
 * Refuses an unknown shop or a place beyond the range, so a result means that both are in order.
 * Exactly 15 km still passes. At 4 km the cost is 15 + 14 = 29, at 15 km 67.5 is rounded to 68,
 * and a partner's is 0 at either distance.
 */
function estimate(storeId: string, latitude: number, longitude: number, word: string) {
  const shop = shopOf(storeId) ?? refuse('没有找到这家门店')
  const distance = distanceTo(shop, { lat1: String(latitude), lon1: String(longitude) }) / 1000
  if (distance > range) refuse(`该位置超出门店的${word}范围`, { distance: range })
  return { cost: priceOf(shop, distance), distance }
}

// ---- The way of an order

/** Tells the owner's phone; most codes open the list when their notice is tapped. */
const tell = ({ owner, order }: Drive, code: string, words: string) =>
  push(owner, code, order.storeName, `${order.carPlate} ${words}`)

/** An order that comes to nothing leaves the car where it was. */
function end({ order, work }: Drive, reason: string) {
  // Ended orders stay in the list with state -1, and the tabs are looked up for them too, so the
  // steps of a kind need an entry under -1.
  Object.assign(order, { state: -1, reason })
  // Booking the way back set this to 0. Without the reset, the owner couldn't book again for the
  // same work order.
  if (work) work.order.pickOut = 1
}
const isOpen = ({ kind, order }: Drive) => ['待接受', '进行中', '待支付'].includes(kind.steps[order.state]!.tab)
/** One order at a time for a car; an unpaid one doesn't hold the next one up. */
const isMoving = ({ steps }: DriveKind, { state }: DriveOrder) => ['待接受', '进行中'].includes(steps[state]!.tab)
/** All orders; time has answered for a shop that named no driver. */
function all() {
  // No timer runs for this. Overdue requests are ended when somebody next reads the list, so code
  // that depends on the state has to come through here and not read drives directly. An ended one
  // is no longer in state 0 and is passed over the next time.
  for (const drive of drives)
    if (drive.order.state === 0 && readTime(drive.order.createTime) + acceptWithin <= Date.now())
      end(drive, '门店未在规定时间内接单，订单已自动取消')
  return drives
}

/**
 * Takes the last of the shop's staff, or a stock name if it has none. The code is derived from the
 * order's id and lies between 1000 and 9999: an id ending in 1234 gives 45658, which leaves 658
 * after division by 9000, so the code is 1658.
 */
function assign({ order }: Drive, time = moment()) {
  const team = staffOf(order.storeId)
  const { name = '王师傅' } = team.at(-1) ?? {}
  Object.assign(order, {
    state: 1,
    staffName: name,
    staffPhone: `1360013602${team.length}`,
    staffImage: drawn('person', name),
    receivingCode: String(1000 + ((Number(order.id.slice(-4)) * 37) % 9000)),
    operationTime: time,
  })
}
/**
 * Made once as JSON text and shared by the orders whose car has been checked.
 */
const checks = JSON.stringify({ image: ['轮胎', '车内', '车外'].map(part => drawn('photo', part)) })
/** At the end of the way, unless there is nothing left to pay. */
function arrive({ kind, order, paid, work }: Drive, time = moment()) {
  // The unpaid state must come directly before the first finished one: an order with 29 still due
  // stops at last - 1, and settle then moves it on by one. An order that costs nothing, or was
  // paid on the way, goes straight to last.
  const last = statesIn(kind, '已完成')[0]!
  const due = paid === undefined && order.payable > 0
  Object.assign(order, { state: due ? last - 1 : last, endTime: time, move: drawn('map', '路线') })
  // settle emptied this amount when it was paid early. The finished order shows it again.
  if (paid !== undefined) order.payable = paid
  // From here on, save refuses another way back for this work order.
  if (work) work.collected = true
}
/** What a payment says of a drive. */
const billOf = ({ kind, order }: Drive, payType: PayType) => ({
  orders: [{ id: order.id, storeName: order.storeName, amount: order.payable }],
  orderType: 7,
  subject: `${order.storeName} ${kind.word}服务`,
  payType,
})
/**
 * Payment has two cases. After arrival the order just moves on to finished and keeps its amount.
 * Before arrival the state stays with the driver's progress, and the amount moves from payable to
 * paid: 29 and nothing become 0 and 29, until arrive puts the 29 back.
 */
function settle(drive: Drive) {
  const { kind, order } = drive
  drive.paymentTime = moment()
  if (kind.steps[order.state]!.tab === '待支付') return void order.state++
  // Paid before the car has arrived: nothing is left to pay.
  drive.paid = order.payable
  // Has to follow the line above, or paid would keep 0.
  order.payable = 0
}

/**
 * The button at the desk, the push code, the words after the plate and the change to the order. A
 * step's place in its list is the state that it starts from, so a step put in or taken out shifts
 * the states of those behind it.
 */
type Step = [name: string, code: string, words: string, change: (drive: Drive) => void]
/**
 * For steps that move the state and nothing else. assign and arrive set the state themselves.
 */
const next = ({ order }: Drive) => void order.state++
/** What the shop and its driver do next, by the order's state. */
const ways = new Map<DriveKind, Step[]>([
  [
    pickUp,
    [
      ['指派司机', '111', '已指派接车人员', assign],
      ['司机出发', '112', '接车人员已出发', next],
      [
        '核对接车码并车检',
        '113',
        '已接到您的爱车',
        drive => {
          // A fetched car is taken over here, on leaving state 2. On the way back the same time is
          // noted at departure, on leaving state 1. past keeps to the same two limits.
          next(drive)
          Object.assign(drive.order, { getIntoTime: moment(), checks })
        },
      ],
      ['开往门店', '120', '正在开往门店', next],
      ['到达门店', '120', '已到达门店', arrive],
    ],
  ],
  [
    giveCar,
    [
      ['指派司机', '119', '已指派送车人员', assign],
      [
        '司机出发',
        '117',
        '送车人员已出发',
        drive => {
          next(drive)
          drive.order.getIntoTime = moment()
        },
      ],
      ['核对送车码', '120', '正在交接', next],
      ['交车', '118', '已送达', arrive],
    ],
  ],
])

/**
 * Offers the one step that fits the state now. The desk passes in open orders only, so one without
 * a step in ways is waiting for its owner's money.
 */
function stepsOf(drive: Drive) {
  const { kind, order } = drive
  const step = ways.get(kind)![order.state]
  if (!step)
    return {
      // Stands in for the owner at the desk: the payment is recorded first, then settle finishes
      // the order as it does for a payment from the app.
      车主付款: () => {
        paidBefore(drive.owner, moment(), billOf(drive, '支付宝'))
        settle(drive)
      },
    }
  const [name, code, words, change] = step
  return {
    [name]: () => {
      change(drive)
      tell(drive, code, words)
    },
    ...(order.state === 0 && {
      // Only a request that nobody has accepted can be turned down. It ends like a cancelled one,
      // so a car waiting at the shop can be booked again.
      拒绝: () => {
        end(drive, `今天${kind.word}人员已排满，请换个时间再约`)
        tell(drive, '120', `${kind.word}申请未被接受`)
      },
    }),
  }
}
for (const kind of [pickUp, giveCar])
  desk(kind.word, () =>
    all()
      .filter(drive => drive.kind === kind && isOpen(drive))
      .map(drive => {
        const { id, storeName, carPlate, userName, address, payable, receivingCode } = drive.order
        // The note may be empty and the code is missing until a driver is assigned. The filter
        // below drops both, so no stray commas appear.
        const facts = [
          `${drive.makeTime.slice(5, 16)} ${address}`,
          drive.note,
          receivingCode && `交接码 ${receivingCode}`,
        ]
        return {
          id,
          text: `${storeName}，${userName} ${carPlate}，￥${payable}\n${facts.filter(Boolean).join('，')}`,
          steps: stepsOf(drive),
        }
      }),
  )

// ---- What the app asks

interface Wish {
  storeId: string
  address: string
  latitude: number
  longitude: number
  /**
   * Both callers pass the cost that estimate has just returned, never a price from the app.
   */
  payable: number
  makeTime: string
  note?: string
  work?: Work
}
/**
 * Checks nothing itself. The shop is taken for granted, so a caller must have run estimate for it
 * first. The order starts in state 0 and goes to the front, which keeps the list newest first.
 */
function open(kind: DriveKind, owner: Member, car: Pick<UserCar, 'car' | 'caro' | 'logo' | 'owner'>, wish: Wish) {
  const { storeId, address, latitude, longitude, payable, makeTime, note = '', work } = wish
  const { name, location } = shopOf(storeId)!.store
  // Shop and car details are copied, so the order keeps the plate and name it was made with even
  // if the garage changes later.
  const order: DriveOrder = {
    id: newId(),
    state: 0,
    storeId,
    storeName: name,
    storeAdds: location,
    userName: car.owner,
    carPlate: car.car,
    carModel: car.caro,
    carLogo: car.logo,
    address,
    latitude,
    longitude,
    payable,
    createTime: moment(),
  }
  const drive: Drive = { kind, owner, order, note, makeTime, work }
  drives.unshift(drive)
  return drive
}

// Both kinds get the same set of calls, each bound to its own kind: an id of the other kind isn't
// found here, even if it belongs to the same member.
for (const kind of [pickUp, giveCar]) {
  const { word, calls } = kind
  const mine = (who: Member) => all().filter(drive => drive.owner === who && drive.kind === kind)
  const find = (who: Member, id: string) => mine(who).find(({ order }) => order.id === id) ?? refuse('没有找到这个订单')

  answer(calls.getDeposit, ({ fields: { storeId, latitude, longitude } }) =>
    estimate(storeId, latitude, longitude, word),
  )
  answer(calls.save, ({ user, fields }) => {
    const { storeId, carId, orderId, address, latitude, longitude, makeTime, carDescribe } = fields
    // Worked out anew by the function that also answers getDeposit, so the same shop and place
    // cost what the form showed.
    const { cost } = estimate(storeId, latitude, longitude, word)
    const { store } = shopOf(storeId)!
    if (kind === pickUp && store.pickup !== 1) refuse('该门店暂不提供接车服务')
    const car = carsOf(user).find(({ id }) => id === carId) ?? refuse('车库里没有这辆车')
    // Compared by plate and within this kind only. A finished, ended or unpaid order doesn't stand
    // in the way.
    if (mine(user).some(({ order }) => order.carPlate === car.car && isMoving(kind, order)))
      refuse(`该车辆已有${word}订单，请在${word}订单中查看`)
    // Whoever takes some time over the form still gets the moment at which it was opened.
    if (!(readTime(makeTime) > Date.now() - 3_600_000)) refuse('预约时间已过，请重新选择')
    // Only a way back is tied to a workshop order. For a fetch this stays undefined and both tests
    // below are skipped.
    const work = kind === giveCar ? workOf(user, orderId ?? '') : undefined
    // The car must be done, not yet collected, at this very shop and not already booked for a way
    // back.
    if (work && (inService(work) || work.collected || work.order.storeId !== storeId || !work.order.pickOut))
      refuse('车辆不在门店，无法预约送车')
    // Comes after the last refusal, so that a request turned down above doesn't block the car. end
    // sets it back to 1.
    if (work) work.order.pickOut = 0 // not a second time
    return open(kind, user, car, {
      storeId,
      address,
      latitude,
      longitude,
      payable: cost,
      makeTime,
      note: carDescribe,
      work,
    }).order.id
  })
  answer(calls.info, ({ user, fields: { id } }) => find(user, id).order)
  answer(calls.cancel, ({ user, fields: { id, reason } }) => {
    // find goes through all, so a request that has just run out of time is already ended here and
    // gets the first refusal.
    const drive = find(user, id)
    if (drive.order.state < 0) refuse('订单已结束，无需取消')
    // States 0 to 2 can be cancelled, even with the driver under way.
    if (drive.order.state > 2) refuse('车辆已交接，不能取消')
    end(drive, `车主已取消：${reason}`)
    return null
  })
  answer(calls.list, ({ user, fields: { state, pageSize } }) =>
    pageOf(
      mine(user)
        .filter(({ order }) => state.includes(order.state))
        .map(({ order }) => order),
      pageSize,
    ),
  )
  answer(calls.listSizeWot, ({ user }) => {
    // Ended orders are looked up as well, under state -1.
    const count = (tab: string) => mine(user).filter(({ order }) => kind.steps[order.state]!.tab === tab).length
    return Object.fromEntries(driveTabs.map(([tab, name]) => [name, count(tab)])) as DriveCounts
  })
  describeUser(who => ({ [kind === pickUp ? 'pickUpSize' : 'giveCarSize']: mine(who).filter(isOpen).length }))
}

// One call pays for both kinds, so the order type has to match along with the owner and the id.
answer(aliSignaturePickup, ({ user, fields: { orderId, orderType, type } }) => {
  const drive =
    all().find(({ owner, kind, order }) => owner === user && kind.orderType === orderType && order.id === orderId) ??
    refuse('没有找到这个订单')
  const { kind, order } = drive
  if (!kind.toPay(order)) refuse('订单无需支付')
  return sell(user, {
    ...billOf(drive, type),
    // settle judges the state when it is called. If the car arrives while the payment is still
    // open, the order is finished instead of being marked as paid early.
    paid: () => settle(drive),
  })
})
answer(driveBill, ({ user, fields: id }) => {
  const drive = drives.find(({ owner, order, paymentTime }) => owner === user && order.id === id && paymentTime)
  if (!drive) refuse('没有找到这笔账单')
  const { storeId, storeName } = drive.order
  return { billNo: `D${id}`, buyId: id, storeId, storeName, paymentTime: drive.paymentTime! }
})

// ---- What the demo member has had fetched and brought back so far

const [home, office] = [
  { address: '成都市武侯区天府二街138号蜀都中心二期南门', latitude: 30.5566, longitude: 104.0668 },
  { address: '成都市高新区交子大道177号中海国际中心B座地下停车场入口', latitude: 30.5793, longitude: 104.0611 },
]
const car = (plate: string, brand: string, model: string) => ({
  car: plate,
  caro: `${brand} ${model}`,
  logo: drawn('brand', brand),
  owner: '林建国',
})
const van = car('川A3M91T', '别克', 'GL8 2.0T 2019款')
const small = car('川AF88120', '比亚迪', '海豚 401KM 2023款')

/** An order made some minutes ago, and how far it has come since. */
function past(kind: DriveKind, whose: typeof van, at: number, ago: number, state: number, place = home!) {
  // Times count in minutes from now. With 190 minutes ago, the driver is assigned 186, the car
  // taken over 155, the way ended 125 and the money paid 124 minutes ago.
  const shop = shops[at]!
  const { cost } = estimate(shop.store.id, place.latitude, place.longitude, kind.word)
  const drive = open(kind, demo, whose, {
    ...place,
    storeId: shop.store.id,
    payable: cost,
    makeTime: moment(30 - ago),
    note: kind === pickUp ? '爱车需要保养，请及时来接车谢谢' : '',
  })
  const { order } = drive
  order.createTime = moment(-ago)
  if (state > 0) assign(drive, moment(4 - ago))
  if (state > (kind === giveCar ? 1 : 2)) Object.assign(order, { getIntoTime: moment(35 - ago), checks })
  if (kind.steps[state]!.tab === '已完成' && cost) {
    const paymentTime = moment(66 - ago)
    // Must come before arrive, which would otherwise find the amount unpaid and stop one state
    // short.
    Object.assign(drive, { paid: cost, paymentTime })
    paidBefore(demo, paymentTime, billOf(drive, '微信'))
  }
  if (['待支付', '已完成'].includes(kind.steps[state]!.tab)) arrive(drive, moment(65 - ago))
  // The helpers above set states of their own, so the wanted one is written last. This is also how
  // -1 gets in, to which the caller adds a reason through end.
  order.state = state
  return drive
}
seed(() => {
  const [saloon, electric] = carsOf(demo) as [UserCar, UserCar]
  // Runs from the oldest to the latest, because open puts each order in front. The first is 12 *
  // 40,097 = 481,164 minutes old, about 334 days.
  for (let k = 12; k > 0; k--)
    past(pickUp, k % 3 ? saloon : van, k % 4 ? 0 : 6, k * 40_000 + k * 97, 6, k % 2 ? home : office)
  end(past(pickUp, saloon, 0, 61_000, -1), '今天接车人员已排满，请换个时间再约')
  end(
    past(pickUp, small, 3, 18_400, -1),
    '您的位置正在封路施工，司机无法到达，请把接车位置改到天府二街北侧的临时停车区后重新发起',
  )
  past(pickUp, saloon, 0, 190, 5)
  past(pickUp, van, 6, 45, 3, office)
  past(pickUp, small, 0, 25, 2)
  past(pickUp, electric, 3, 2, 0, office)
  for (let k = 4; k > 0; k--) past(giveCar, k % 2 ? saloon : van, 0, k * 40_000 - 900, 5)
  past(giveCar, van, 9, 130, 4, office)
  past(giveCar, small, 6, 50, 2)
})
