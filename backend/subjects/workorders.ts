/** Work orders: what shops do to the users' cars, moved on step by step at the desk. */
import {
  deleteOrderUser,
  newsOptime,
  serviceOptime,
  serviceStates,
  takeOptime,
  updatePending,
  userAllSubstituteList,
  userOrderList,
  type WorkOrder,
} from '@/subjects/workorders/api'
import { carsOf } from './cars'
import { desk } from '../desk'
import { demo, describeUser, members, type Member } from '../members'
import { drawn } from '../pictures'
import { push } from '../push'
import { shops, type Shop } from '../world/shops'
import { staffOf } from '../world/staff'
import { moment } from '../world/times'
import { answer, pageOf, refuse } from '../wire'

export interface Work {
  owner: Member
  order: WorkOrder
  /** A finished car waits at the shop until its owner collects it. */
  collected: boolean
  /** The owner has taken the order out of the lists. */
  deleted: boolean
}
/** The newest first. */
export const works: Work[] = []
const worksOf = (who: Member) => works.filter(work => work.owner === who && !work.deleted)
export const inService = ({ order }: Work) => order.state !== undefined
const waits = (work: Work) => !inService(work) && !work.collected
export const workOf = (who: Member, orderId: string) =>
  worksOf(who).find(({ order }) => order.orderId === orderId) ?? refuse('没有找到这个订单')

// ---- The way of an order

/** Tells the owner's phone, whose home tab reads its cars anew; the code says which list the notice opens. */
function tell({ owner, order }: Work, text: string, code?: number) {
  if (code) push(owner, 125, order.storeName, text)
  push(owner, code ?? 123, order.storeName, `${order.carPlate} ${text}`)
}
/** For each state, what ends it, and what changes with that. States 1, 5 and 7 are ended by the owner. */
const ways: [step: string, end: (work: Work) => void][] = [
  [
    '车检完成',
    work => {
      Object.assign(work.order, { cPayable: 50, predictTime: moment(26 * 60, 'T') })
      tell(work, '车检已完成，请确认', 102)
    },
  ],
  ['车主确认车检', () => {}],
  [
    '材料添加完成',
    work => {
      work.order.project ||= '全合成机油小保养'
      Object.assign(work.order, technician(work.order.storeId))
      tell(work, '材料已添加')
    },
  ],
  ['材料出库完成', work => tell(work, '材料已出库')],
  [
    '费用添加完成',
    work => {
      work.order.payable ||= 268
      tell(work, '施工项目和费用已列出，请确认', 102)
    },
  ],
  ['车主确认施工', work => Object.assign(work.order, { operationId: 2 })],
  ['施工完成', work => tell(work, '已完成施工，请支付', 104)],
  [
    '车主付款',
    ({ order }) => Object.assign(order, { paid: order.paid || order.payable + order.cPayable, fulfilTime: moment() }),
  ],
]
/** Ends the order's present state. */
export function advance(work: Work) {
  const { order } = work
  const state = order.state!
  // The next state stands when the owner's phone asks.
  if (state < ways.length - 1) order.state = state + 1
  else delete order.state
  ways[state]![1](work)
}

const technician = (storeId: string) => {
  const [worker] = staffOf(storeId)
  const { worId, name } = worker!
  return { workerId: worId, workerName: name, workerPhone: '13600136011', workerImage: drawn('person', name) }
}
let lastNumber = 40
type Car = Pick<WorkOrder, 'carPlate' | 'carModel' | 'carLogo' | 'carOwner'>
/** A car comes in; the shop has people. */
export function openOrder(owner: Member, car: Car, { store }: Shop, more: Partial<WorkOrder> = {}) {
  const [first, second = first!] = staffOf(store.id)
  const work: Work = {
    owner,
    collected: false,
    deleted: false,
    order: {
      orderId: `${moment().slice(0, 10).replaceAll('-', '')}${++lastNumber}`,
      state: 0,
      storeId: store.id,
      storeName: store.name,
      storePhone: store.contactMobile,
      storeImage: store.plaque.split(',')[0]!,
      ...car,
      enterTime: moment(),
      predictTime: '',
      payable: 0,
      cPayable: 0,
      paid: 0,
      workerId: 'null',
      workerName: second.name,
      workerPhone: '13600136010',
      carcheckId: second.worId,
      carcheckName: second.name,
      confirm: 0,
      pickOut: store.pickOut,
      ...more,
    },
  }
  if (!(work.order.state! <= 2)) Object.assign(work.order, technician(store.id))
  works.unshift(work)
  return work
}

// ---- What the app asks

answer(userOrderList, ({ user, fields: { pageSize } }) => {
  const mine = worksOf(user)
  const open = mine.filter(inService).map(({ order }) => order)
  return {
    list: pageOf(open, pageSize),
    total: open.length,
    waitForTotal: mine.filter(waits).length,
    shuttleBusTotal: 0,
  }
})
answer(userAllSubstituteList, ({ user, fields: { pageSize } }) => ({
  list: pageOf(
    worksOf(user)
      .filter(waits)
      .map(({ order }) => order),
    pageSize,
  ),
}))
answer(updatePending, ({ user, fields: orderId }) => {
  const work = workOf(user, orderId)
  if (!waits(work)) refuse('车辆还不能提取')
  work.collected = true
  work.order.leaveTime = moment()
  return null
})
answer(deleteOrderUser, ({ user, fields: orderId }) => {
  const work = workOf(user, orderId)
  if ((work.order.state ?? 0) > 5) refuse('车辆正在施工，不能删除')
  work.deleted = true
  return null
})
for (const mark of [serviceOptime, takeOptime, newsOptime]) answer(mark, () => null)

describeUser(who => {
  const mine = worksOf(who)
  const count = (...states: (number | undefined)[]) => mine.filter(({ order }) => states.includes(order.state)).length
  return {
    beforeConstruction: count(0, 2, 3, 4),
    toBeOkSize: count(1, 5),
    construction: count(6),
    toPaidSize: count(7),
    stayCom: count(undefined),
    orderSize: count(undefined),
  }
})

// ---- The desk

desk('车辆进店', () =>
  members.flatMap(who =>
    carsOf(who)
      .filter(({ car }) => !worksOf(who).some(work => inService(work) && work.order.carPlate === car))
      .map(({ car, caro, logo, owner }) => ({
        id: car,
        text: `${who.nickname} ${car} ${caro}`,
        steps: {
          开单车检: () =>
            tell(
              openOrder(who, { carPlate: car, carModel: caro, carLogo: logo, carOwner: owner }, shops[0]!),
              '已进店',
            ),
        },
      })),
  ),
)
desk('维保工单', () =>
  works
    .filter(work => inService(work) && !work.deleted)
    .map(work => {
      const { orderId, state, storeName, carPlate, project } = work.order
      const [step] = ways[state!]!
      const next = () => {
        advance(work)
        // Played for the owner, whose phone doesn't know yet
        if (step.startsWith('车主')) tell(work, step.replace('车主', '已'))
      }
      return {
        id: orderId,
        text: `${storeName} ${carPlate} ${project || '车检'}：${serviceStates[state!]![0]}`,
        steps: { [step]: next },
      }
    }),
)

// ---- The demo member's orders: each kind of state, at several shops, also for cars of the family

const shopNamed = (name: string) => shops.find(({ store }) => store.name === name)!
const [saloon, electric] = carsOf(demo).map(({ car, caro, logo, owner }) => ({
  carPlate: car,
  carModel: caro,
  carLogo: logo,
  carOwner: owner,
})) as [Car, Car]
const family = (carPlate: string, brand: string, model: string): Car => ({
  carPlate,
  carModel: `${brand} ${model}`,
  carLogo: drawn('brand', brand),
  carOwner: '林建国',
})
const van = family('川A3M91T', '别克', 'GL8 2.0T 2019款')
const small = family('川AF88120', '比亚迪', '海豚 401KM 2023款')
const old = family('川A6T02Q', '日产', '轩逸 1.6L 2015款')

openOrder(demo, old, shopNamed('百川轮胎中心'), {
  cPayable: 50,
  state: undefined,
  project: '四轮定位',
  enterTime: moment(-2 * 1440),
  fulfilTime: moment(-1440),
  payable: 128,
  paid: 178,
})
openOrder(demo, small, shopNamed('青禾汽车服务'), {
  cPayable: 50,
  state: 7,
  project: '空调系统清洗',
  enterTime: moment(-300),
  predictTime: moment(-20, 'T'),
  payable: 128,
})
openOrder(demo, van, shopNamed('橙子养车生活馆'), {
  cPayable: 50,
  state: 6,
  project: '前轮刹车片更换,内饰深度清洁',
  enterTime: moment(-200),
  predictTime: moment(95, 'T'),
  payable: 718,
  operationId: 2,
})
openOrder(demo, electric, shopNamed('老陈汽修'), {
  state: 1,
  enterTime: moment(-40),
  predictTime: moment(26 * 60, 'T'),
  cPayable: 50,
})
openOrder(demo, saloon, shopNamed('云杉美车养护中心'), {
  cPayable: 50,
  state: 5,
  project: '全合成机油小保养',
  enterTime: moment(-65),
  predictTime: moment(180, 'T'),
  payable: 1268.5,
})
