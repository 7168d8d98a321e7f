/** Work orders: what shops do to the users' cars, moved on step by step at the desk. */
import {
  addItemAffirm,
  addedToConfirm,
  affirmAdded,
  amountDue,
  backFinance,
  buildWor,
  confirmItem,
  deleteOrderUser,
  disputeAdded,
  findOrders,
  fixCarCheckOrder,
  getOrderId,
  orderId,
  pendingOrders,
  refuseAdded,
  searchPending,
  serviceOptime,
  serviceStates,
  subOrders,
  takeOptime,
  updatePending,
  userAllSubstituteList,
  userFulfilList,
  userList,
  userOrderId,
  userOrderList,
  userStateOrderList,
  type WorkCheckReport,
  type WorkOrder,
  type WorkSteps,
} from '@/subjects/workorders/api'
import type { PayType } from '@/subjects/payment/api'
import { add } from '@/kit/amounts'
import { carByPlate, carsOf } from './cars'
import type { Claim } from './coupons'
import { desk, type DeskRow } from '../desk'
import { demo, describeUser, members, newId, other, type Member } from '../members'
import { closePayments, paidBefore } from '../payments'
import { drawn } from '../pictures'
import { push } from '../push'
import { shops, type Shop } from '../world/shops'
import { staffOf } from '../world/staff'
import { moment } from '../world/times'
import { doneWords, doneWork, extraSteps, foundLater, priced, reportFor, stepsFor } from '../world/workshop'
import { answer, pageOf, refuse, seed } from '../wire'

/** What the shop has added: 5 waits for the owner, 4 was sent back, 6 is agreed. */
interface Added {
  id: string
  state: 4 | 5 | 6
  steps: WorkSteps
  enterTime: string
}
export interface Work {
  owner: Member
  order: WorkOrder
  checks?: WorkCheckReport
  steps?: WorkSteps
  /** What the shop takes off the price by itself. */
  off: number
  added: Added[]
  /** Chosen for the payment, and spent with it. */
  coupons: Claim[]
  /** What has happened, the oldest first. */
  news: { time: string; news: string }[]
  /** What the owner has said against the shop's last offer. */
  doubts?: string
  /** The payment can wait. */
  onHold: boolean
  /** A finished car waits at the shop until its owner collects it. */
  collected: boolean
  evaluated: boolean
  /** The owner has taken the order out of the lists. */
  deleted: boolean
}
/** The newest first. */
export const works: Work[] = []
export const worksOf = (who: Member) => works.filter(work => work.owner === who && !work.deleted)
export const inService = ({ order }: Work) => order.state !== undefined
const atShop = (work: Work) => inService(work) && !work.onHold
const waits = (work: Work) => !inService(work) && !work.collected
export const workOf = (who: Member, orderId: string) =>
  worksOf(who).find(({ order }) => order.orderId === orderId) ?? refuse('没有找到这个订单')

const asked = ({ added }: Work) => added.filter(({ state }) => state === 5)
/** As the lists have it. */
function rowOf(work: Work): WorkOrder {
  const { order, checks, steps } = work
  const open = asked(work)
  return {
    ...order,
    subOrderId: open[0]?.id ?? '0',
    confirm: open.length,
    checks: checks ? JSON.stringify(checks) : null,
    steps: steps ? JSON.stringify(steps) : null,
  }
}
const recordOf = (work: Work) => {
  const { checks = null, steps = null, carcheckName } = rowOf(work)
  const [, , finance, stock] = staffOf(work.order.storeId)
  return {
    checks,
    steps,
    carcheckName,
    financeName: steps ? finance?.name : undefined,
    materialName: steps ? stock?.name : undefined,
  }
}

// ---- The way of an order

/** Minutes from now at which things happen; the demo world was made in the past. */
let when = 0
const now = (minutes = 0, between?: string) => moment(when + minutes, between)

/** Tells the owner's phone, whose home tab reads its cars anew; the code says which list the notice opens. */
function tell({ owner, order }: Work, text: string, code?: number) {
  if (code) push(owner, 125, order.storeName, text)
  push(owner, code ?? 123, order.storeName, `${order.carPlate} ${text}`)
}
const note = (work: Work, news: string) => void work.news.push({ time: now(0, 'T'), news })

/** The prices follow the lines. */
function setSteps(work: Work, steps: WorkSteps) {
  work.steps = steps
  work.order.payable = add(steps.payable, -work.off)
}
const technician = (storeId: string) => {
  const [worker] = staffOf(storeId)
  const { worId, name } = worker!
  return { workerId: worId, workerName: name, workerPhone: '13600136011', workerImage: drawn('person', name) }
}
function finishLines(work: Work, most = Infinity) {
  const open = work.steps!.stepItem.filter(({ carBuildTime }) => !carBuildTime).slice(0, most)
  for (const item of open)
    Object.assign(item, {
      carBuildTime: now(),
      carBuildText: doneWords,
      carBuildImage: doneWork,
      outMaterial: '出库完成',
    })
}

interface Way {
  /** What ends the state; the owner ends 1, 5 and 7. */
  step: string
  /** What the owner reads then. */
  news: string
  code?: number
  end?: (work: Work) => void
}
const ways: Way[] = [
  {
    step: '车检完成',
    news: '车检已完成，请确认',
    code: 102,
    end(work) {
      work.checks ??= reportFor(0)
      Object.assign(work.order, { cPayable: 50, predictTime: now(26 * 60, 'T') })
    },
  },
  { step: '车主确认车检', news: '车主已确认车检' },
  {
    step: '材料添加完成',
    news: '材料已添加',
    end(work) {
      work.order.project ||= '全车保养'
      Object.assign(work.order, technician(work.order.storeId))
      setSteps(work, stepsFor(work.order.project))
    },
  },
  { step: '材料出库完成', news: '材料已出库' },
  {
    step: '费用添加完成',
    news: '施工项目和费用已列出，请确认',
    code: 102,
    end(work) {
      if (!work.doubts) return
      // The owner has objected: the first labour fee goes.
      const { stepItem } = work.steps!
      const dear = stepItem.find(({ manHourCost }) => manHourCost > 0)
      if (dear) dear.manHourCost = 0
      setSteps(work, priced(stepItem))
      work.doubts = undefined
    },
  },
  {
    step: '车主确认施工',
    news: '车主已确认施工',
    end: ({ order }) => void (order.operationId = Math.min(staffOf(order.storeId).length, 2)),
  },
  {
    step: '施工完成',
    news: '已完成施工，请支付',
    code: 104,
    end(work) {
      finishLines(work)
      work.added = work.added.filter(({ state }) => state === 6) // nobody has agreed to the others
    },
  },
  {
    step: '车主付款',
    news: '车主已付款，订单完成',
    end(work) {
      const { order } = work
      const times = { fulfilTime: now(), leaveTime: now() }
      const nextMileage = (order.mileage ?? 0) + 10_000
      Object.assign(order, { originalPayable: amountDue(order), paid: toPay(work), nextMileage, ...times })
      work.onHold = false
      if (order.payType) return
      // Played at the desk, or long ago
      order.payType = 1
      paidBefore(work.owner, now(), billOf(work, order.paid, '支付宝'))
    },
  },
]
/** What a payment says of an order. */
export const billOf = ({ order }: Work, amount: number, payType: PayType) => ({
  orders: [{ id: order.orderId, storeName: order.storeName, amount }],
  orderType: 1,
  subject: `${order.storeName} ${order.project || '车检'}`,
  payType,
})
/** What is left to pay after the coupons chosen. */
export const toPay = ({ order, coupons }: Work) => (coupons.length ? order.paid : amountDue(order))
/** Ends the order's present state. */
function advance(work: Work, tells = true) {
  const { order } = work
  const { news, code, end } = ways[order.state!]!
  // The next state stands when the owner's phone asks.
  if (order.state! < ways.length - 1) order.state!++
  else delete order.state
  end?.(work)
  note(work, news)
  if (tells) tell(work, news, code)
}

/** The money has arrived. */
export function finish(work: Work, payment: Partial<WorkOrder>) {
  work.order.payType = payment.payType
  if (work.order.state === 7) advance(work, false)
  Object.assign(work.order, payment)
}

let lastNumber = 40
type Car = Pick<WorkOrder, 'carPlate' | 'carModel' | 'carLogo' | 'carOwner'> & Partial<WorkOrder>
/** A car comes in; the shop has people. */
function openOrder(owner: Member, car: Car, { store }: Shop, more: Partial<WorkOrder> = {}) {
  const [first, second = first!] = staffOf(store.id)
  const work: Work = {
    owner,
    off: 0,
    added: [],
    coupons: [],
    news: [],
    onHold: false,
    collected: false,
    evaluated: false,
    deleted: false,
    order: {
      orderId: `${now().slice(0, 10).replaceAll('-', '')}${String(++lastNumber).padStart(4, '0')}`,
      state: 0,
      storeId: store.id,
      storeName: store.name,
      storePhone: store.contactMobile,
      storeImage: store.plaque.split(',')[0]!,
      mileage: Number(carByPlate(owner, car.carPlate)?.mileage) || 48_210,
      oilAmount: 5,
      userRemarks: '',
      ...car,
      enterTime: now(),
      predictTime: '',
      payable: 0,
      cPayable: 0,
      paid: 0,
      workerId: 'null',
      workerName: second.name,
      workerPhone: '13600136010',
      carcheckId: second.worId,
      carcheckName: second.name,
      pickOut: store.pickOut,
      ...more,
    },
  }
  note(work, '车辆已进店，开始车检')
  works.unshift(work)
  return work
}

// ---- Lists

const rows = (all: Work[], page: number | string) => pageOf(all, page).map(rowOf)

answer(userOrderList, ({ user, fields: { pageSize } }) => {
  const mine = worksOf(user)
  const open = mine.filter(atShop)
  return {
    list: rows(open, pageSize),
    total: open.length,
    waitForTotal: mine.filter(waits).length,
    shuttleBusTotal: 0,
  }
})
answer(userAllSubstituteList, ({ user, fields: { pageSize } }) => ({
  list: rows(worksOf(user).filter(waits), pageSize),
}))
answer(userStateOrderList, ({ user, fields: { pageSize, state } }) => {
  const states = state.split(',').map(Number)
  return rows(
    worksOf(user).filter(work => atShop(work) && states.includes(work.order.state!)),
    pageSize,
  )
})
/** A row speaks of what was added, and waits for the owner as an order does. */
answer(addedToConfirm, ({ user, fields: { pageSize } }) => {
  const found = worksOf(user).flatMap(work =>
    asked(work).map(({ steps, enterTime }) => ({
      ...rowOf(work),
      state: 5,
      subOrderId: '0',
      payable: steps.payable,
      enterTime,
    })),
  )
  return pageOf(found, pageSize)
})
const toEvaluate = (who: Member) => worksOf(who).filter(work => !inService(work) && !work.evaluated)
const finished = (who: Member) => worksOf(who).filter(work => !inService(work))
answer(userList, ({ user, fields: { pageSize } }) => rows(toEvaluate(user), pageSize))
answer(userFulfilList, ({ user, fields: { pageSize } }) => {
  const all = finished(user)
  return { list: rows(all, pageSize), total: all.length }
})

/** Plates are often typed in small letters. */
function holds(text: string) {
  const sought = text.trim().toUpperCase()
  return ({ order }: Work) => order.orderId.includes(sought) || order.carPlate.includes(sought)
}
const onHold = (who: Member) => worksOf(who).filter(work => work.onHold)
const pending = (work: Work) => ({ orderPre: rowOf(work) })
const heldPerPage = 2
answer(pendingOrders, ({ user, fields: { pageSize } }) => {
  const all = onHold(user)
  return {
    dtos: {
      records: pageOf(all, pageSize, heldPerPage).map(pending),
      total: all.length,
      pages: Math.ceil(all.length / heldPerPage),
    },
    all: all.reduce((sum, { order }) => add(sum, amountDue(order)), 0),
  }
})
answer(searchPending, ({ user, body }) => onHold(user).filter(holds(body)).map(pending))

const buttons: Record<number, string> = { 1: '车检确定', 5: '施工确定', 6: '施工中' }
answer(findOrders, ({ user, fields: { orderId: text } }) =>
  worksOf(user)
    .filter(work => holds(text)(work) || work.order.project?.includes(text))
    .map(({ order }) => ({
      ...order,
      id: order.orderId,
      carPlateImg: order.carLogo,
      originalPayable: order.originalPayable ?? amountDue(order),
      define_status: buttons[order.state!] ?? '订单确定',
    })),
)

// ---- One order

const pieces = ({ orderId, project }: WorkOrder) =>
  (project || '车检').split(',').map((name, k) => ({
    id: `${orderId}${k}`,
    type: /洗|清洁/.test(name) ? '美容' : '保养',
    name,
    image: drawn('service', name),
  }))
answer(orderId, ({ user, fields, body }) => {
  if (typeof fields !== 'object') {
    const work = workOf(user, body)
    return { list: [{ ...rowOf(work), itemInfo: pieces(work.order) }] }
  }
  return { list: rows(finished(user).filter(holds(fields.orderId)), fields.pageSize) }
})
answer(userOrderId, ({ user, body }) => {
  const work = workOf(user, body)
  const { cPayable, ...order } = rowOf(work)
  return { list: [{ ...order, ...recordOf(work), cpayable: cPayable }] }
})
answer(getOrderId, ({ user, fields }) => {
  const work = workOf(user, fields.orderId)
  return { order: rowOf(work), detail: recordOf(work) }
})
answer(subOrders, ({ user, body }) =>
  workOf(user, body)
    .added.filter(({ state }) => state >= 5)
    .map(({ id, state, steps, enterTime }) => ({
      id,
      state,
      steps: JSON.stringify(steps),
      payable: steps.payable,
      enterTime,
    })),
)
const posts = ['主修技师', '协助技师', '质检员']
answer(buildWor, ({ user, body }) => {
  const { storeId, operationId } = workOf(user, body).order
  return staffOf(storeId)
    .slice(0, operationId)
    .map(({ name }, k) => ({ image: drawn('person', name), name, task: posts[k]! }))
})

// ---- What the owner does

function waiting(who: Member, id: string, state: number) {
  const work = workOf(who, id)
  if (work.order.state !== state) refuse('订单已确认或状态有变化，请返回后重新打开')
  return work
}
answer(fixCarCheckOrder, ({ user, body }) => {
  advance(waiting(user, body, 1), false)
  return null
})
answer(addItemAffirm, ({ user, body }) => {
  advance(waiting(user, body, 5), false)
  return null
})
answer(confirmItem, ({ user, fields: { item, orderId } }) => {
  const work = waiting(user, orderId, 5)
  const { stepItem } = work.steps!
  const chosen = item.map(({ index, materialId }) => {
    const found = stepItem[index]
    return found?.materialId === materialId ? found : refuse('施工项目已更新，请返回后重新打开')
  })
  if (!chosen.length) refuse('请选择施工项目')
  setSteps(work, priced(chosen))
  advance(work, false)
  return null
})
/** The reasons as a sentence. */
const reasons = (backText: string) => (JSON.parse(backText) as string[]).join('，') || '未说明理由'
answer(backFinance, ({ user, fields: { orderId, backText } }) => {
  const work = waiting(user, orderId, 5)
  work.doubts = reasons(backText)
  work.order.state = 4
  note(work, '车主存疑，费用重新核对中')
  return null
})

function addedOf(who: Member, { orderId, subId }: { orderId: string; subId: string }) {
  const work = workOf(who, orderId)
  const added = asked(work).find(({ id }) => id === subId) ?? refuse('新增项目已处理或有变化，请返回后重新打开')
  return { work, added }
}
answer(affirmAdded, ({ user, fields }) => {
  const { work, added } = addedOf(user, fields)
  added.state = 6
  const { stepItem, findProblem } = work.steps!
  // It is done and paid with the rest.
  setSteps(work, priced([...stepItem, ...added.steps.stepItem], findProblem))
  note(work, '车主已同意新增项目')
  return null
})
answer(refuseAdded, ({ user, fields }) => {
  const { work, added } = addedOf(user, fields)
  work.added.splice(work.added.indexOf(added), 1)
  note(work, '车主已拒绝新增项目')
  return null
})
answer(disputeAdded, ({ user, fields }) => {
  const { work, added } = addedOf(user, fields)
  added.state = 4
  work.doubts = reasons(fields.backText)
  note(work, '车主对新增项目存疑')
  return null
})

answer(updatePending, ({ user, body }) => {
  const work = workOf(user, body)
  if (!waits(work)) refuse('车辆还不能提取')
  work.collected = true
  return null
})
answer(deleteOrderUser, ({ user, body }) => {
  const work = workOf(user, body)
  if ((work.order.state ?? 0) > 5) refuse('车辆正在施工，不能删除')
  work.deleted = true
  return null
})
for (const mark of [serviceOptime, takeOptime]) answer(mark, () => null)

describeUser(who => {
  const mine = worksOf(who).filter(atShop)
  const count = (...states: number[]) => mine.filter(({ order }) => states.includes(order.state!)).length
  return {
    beforeConstruction: count(0, 2, 3, 4),
    toBeOkSize: count(1, 5) + mine.flatMap(asked).length,
    construction: count(6),
    toPaidSize: count(7),
    stayCom: toEvaluate(who).length,
    orderSize: finished(who).length,
    hangSize: onHold(who).length,
  }
})

// ---- The desk

/** Items that turn out to be needed; the owner is asked. */
function addItems(work: Work) {
  const { stepItem } = work.steps!
  work.added.push({ id: newId(), state: 5, steps: extraSteps(work.added.length), enterTime: now(0, 'T') })
  setSteps(work, priced(stepItem, [foundLater]))
  offerAdded(work)
}
function offerAdded(work: Work) {
  note(work, '施工中发现新增项目，请确认')
  tell(work, '有新增项目，请确认', 102)
}
function cheaper(work: Work) {
  for (const added of work.added.filter(({ state }) => state === 4)) {
    const [item] = added.steps.stepItem
    item!.materialPrice = Math.round(item!.materialPrice * 0.9)
    Object.assign(added, { state: 5, steps: priced(added.steps.stepItem) })
  }
  work.doubts = undefined
  offerAdded(work)
}
function hold(work: Work) {
  Object.assign(work, { onHold: true, collected: true })
  tell(work, '已挂单，请在挂单列表中支付')
}

desk('车辆进店', () =>
  members.flatMap(who =>
    carsOf(who)
      .filter(({ car }) => !worksOf(who).some(work => atShop(work) && work.order.carPlate === car))
      .map(({ car, caro, logo, owner, vin }) => ({
        id: car,
        text: `${who.nickname} ${car} ${caro}`,
        steps: {
          开单车检: () =>
            tell(
              openOrder(
                who,
                {
                  carPlate: car,
                  carModel: caro,
                  carLogo: logo,
                  carOwner: owner,
                  vinId: vin,
                  userRemarks: '右后门异响，麻烦一起看看',
                },
                shops[0]!,
              ),
              '已进店',
            ),
        },
      })),
  ),
)
desk('维保工单', () =>
  works
    .filter(work => atShop(work) && !work.deleted)
    .map((work): DeskRow => {
      const { orderId, state, storeName, carPlate, project } = work.order
      const { step } = ways[state!]!
      const steps: DeskRow['steps'] = { [step]: () => advance(work) }
      if (state === 6) {
        steps.完成一项 = () => {
          finishLines(work, 1)
          tell(work, '施工有新的进展')
        }
        if (work.added.some(added => added.state === 4)) steps.降价重报新增项 = () => cheaper(work)
        else steps.新增项目 = () => addItems(work)
      }
      if (state === 7) {
        steps.挂单 = () => hold(work)
        steps.到店付款 = () => {
          closePayments(work.order.orderId)
          work.order.payType = 4
          advance(work)
        }
      }
      const doubts = work.doubts ? `\n车主存疑：${work.doubts}` : ''
      return {
        id: orderId,
        text: `${storeName} ${carPlate} ${project || '车检'}：${serviceStates[state!]![0]}${doubts}`,
        steps,
      }
    }),
)

// ---- The demo world's orders: each kind of state, at several shops, also for cars of the family

/** Plays an order up to a state, or to its end, between two moments; both in minutes before now. */
export function playOrder(
  owner: Member,
  car: Car,
  shop: Shop,
  {
    from,
    to,
    until = ways.length,
    off = 0,
    report = 0,
    ...more
  }: { from: number; to: number; until?: number; off?: number; report?: number } & Partial<WorkOrder>,
) {
  when = -from
  const work = openOrder(owner, car, shop, more)
  Object.assign(work, { off, checks: until ? reportFor(report) : undefined })
  for (let done = 1; done <= until; done++) {
    when = -from + ((from - to) * done) / until
    advance(work, false)
  }
  when = 0
  return work
}

seed(() => {
  const shopNamed = (name: string) => shops.find(({ store }) => store.name === name)!
  const [saloon, electric] = carsOf(demo).map(({ car, caro, logo, owner, vin }) => ({
    carPlate: car,
    carModel: caro,
    carLogo: logo,
    carOwner: owner,
    vinId: vin,
  })) as [Car, Car]
  const family = (carPlate: string, brand: string, model: string, carOwner = '林建国'): Car => ({
    carPlate,
    carModel: `${brand} ${model}`,
    carLogo: drawn('brand', brand),
    carOwner,
  })
  const day = 1440

  const old = family('川A6T02Q', '日产', '轩逸 1.6L 2015款')
  for (const [k, [place, project]] of (
    [
      ['青禾汽车服务', '空调系统清洗'],
      ['橙子养车生活馆', '内饰深度清洁'],
      ['百川轮胎中心', '四轮定位'],
    ] as const
  ).entries())
    hold(
      playOrder(demo, old, shopNamed(place), {
        from: (20 - k) * day,
        to: (20 - k) * day - 200,
        until: 7,
        project,
      }),
    )
  playOrder(demo, old, shopNamed('百川轮胎中心'), { from: 2 * day, to: day, project: '四轮定位', off: 20 })
  playOrder(demo, family('川AF88120', '比亚迪', '海豚 401KM 2023款'), shopNamed('青禾汽车服务'), {
    from: 300,
    to: 20,
    until: 7,
    project: '空调系统清洗',
    off: 20,
    report: 2,
  })
  const van = playOrder(demo, family('川A3M91T', '别克', 'GL8 2.0T 2019款'), shopNamed('橙子养车生活馆'), {
    from: 200,
    to: 60,
    until: 6,
    project: '前轮刹车片更换,内饰深度清洁',
  })
  van.order.predictTime = moment(95, 'T')
  finishLines(van, 1)
  addItems(van)
  playOrder(demo, electric, shopNamed('老陈汽修'), { from: 40, to: 15, until: 1, report: 1 })
  const first = playOrder(demo, saloon, shopNamed('云杉美车养护中心'), {
    from: 65,
    to: 5,
    until: 5,
    project: '全车保养',
    userRemarks: '右后门异响，麻烦一起看看',
  })
  first.order.predictTime = moment(180, 'T')

  // The other member's cars stand at the states between
  const his = (plate: string, model: string) => family(plate, '大众', model, other.nickname)
  for (const [plate, model, until] of [
    ['川A5K77B', '高尔夫 1.4T 2018款', 0],
    ['川A9P20D', '途观 2.0T 2020款', 2],
    ['川A2C63H', '迈腾 1.8T 2017款', 3],
    ['川A7V18M', '宝来 1.5L 2022款', 4],
  ] as const)
    playOrder(other, his(plate, model), shops[0]!, { from: 180, to: 20, until })
  const free = { from: 90, to: 10, until: 7, project: '免费安全检测' }
  playOrder(other, his('川A1D52R', '速腾 1.4T 2019款'), shops[0]!, free).order.cPayable = 0
})
