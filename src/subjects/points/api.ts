/** Points: earned by using the app, counted in grades, exchanged for money. */
import { aes, get, listOf, plain, post, query } from '@/wire/endpoint'

/** The app's side of a request. */
type Own = { identity: 0 }

// ---- What earns points

/** By the code under which the reward page knows them: what was done, and its points. */
export const rewards = [
  ['已完成汽车绑定', 50],
  ['产生消费', 1],
  ['发布文章/话题/问答', 10],
  ['评价文章/话题', 2],
  ['转发文章/话题', 5],
  ['创建车友圈', 20],
  ['对商家/技师评价', 10],
  ['产生消费', 20],
  ['签到成功', 10],
  ['对商家/技师评价', 10],
  ['对技师评价', 10],
  ['回答问题', 2],
  ['发布问答', 2],
] as const satisfies [text: string, points: number][]

// ---- Grades

export const grades = [
  { name: '小白司机', short: '小白', from: 0 },
  { name: '新手司机', short: '新手', from: 51 },
  { name: '进阶司机', short: '进阶', from: 201 },
  { name: '好司机', short: '好司机', from: 501 },
  { name: '老司机', short: '老司机', from: 1001 },
  { name: '高级司机', short: '高级', from: 2001 },
  { name: '资深司机', short: '资深', from: 5001 },
  { name: '骨灰级司机', short: '骨灰级', from: 10_001 },
]
/** How far the bar reaches, in steps from one grade's mark to the next; the grade is the back end's word. */
export function gradeSteps(grade: number, integralHistory: number) {
  const [present, next] = [grades[grade - 1], grades[grade]]
  if (!present || !next) return grades.length - 1
  return grade - 1 + Math.max((integralHistory - present.from) / (next.from - present.from), 0)
}
/** Points still missing to the next grade; nothing on the last one. */
export const upgradeCredit = (grade: number, integralHistory: number) =>
  grades[grade] && grades[grade].from - integralHistory

export interface PointsRecord {
  grade: number
  /** Can be spent. */
  integral: number
  /** All that were ever earned. */
  integralHistory: number
  spendIntegral: number
  expireIntegral: number
}
export const pointsInfo = get('/integral/user-integral/info', query<Own>(), plain<Partial<PointsRecord>>())

// ---- Signing in each day

export interface SignIns {
  /** Days of this month. */
  count: number
  /** Days in a row. */
  continuity: number
  /** This month's days, as "2025-03-02". */
  entries: Record<string, unknown>
}
export const signIns = get('/SignIn/check-in', query<Own>(), plain<Partial<SignIns> | null>())
export const signIn = post('/SignIn/check-in', query<Own>(), plain<null>())

// ---- Tasks

export interface PointsTask {
  taskName: string
  describes: string
  integral: number
  /** Done. */
  state: boolean
  /** Where it leads. */
  type: number
}
export const tasks = get(
  '/integral/user-integral-task/list',
  query<Own & { count: number; pageSize: number }>(),
  listOf(plain<PointsTask>()),
)

// ---- Records

export interface PointsMovement {
  title: string
  time: string
  /** 0 earned, 1 spent. */
  type: number
  integral: number
}
export interface PointsMonth {
  month: string
  /** Earned in it. */
  obtain: number
  list: PointsMovement[]
}
export const recordsByMonth = get(
  '/integral/user-integral-record/listUser',
  query<Own & { pageSize: number }>(),
  listOf(plain<PointsMonth>()),
)
/** Only what was earned (type 0) or spent (1). */
export const recordsOfType = get(
  '/integral/user-integral-record/queryIntegralRecord',
  query<Own & { pageSize: number; type: 0 | 1 }>(),
  listOf(plain<PointsMovement>(), 'records'),
)

/** Goods taken for points. */
interface MarketExchange {
  time: string
  title: string
  logo: string
  price: number
}
interface MonthPage<T> {
  data: { records: T[] | null; pages: number }
  countAll: number | null
}
/** The month of the given day, as eight digits. */
export const recordsOfMonth = get(
  '/integral/user-integral-record/queryIntegralRecordDate',
  query<{ pageSize: number; time: string; type?: 0 | 1 }>(),
  plain<MonthPage<PointsMovement>>(),
)
/** Here the day is written with "-". */
export const exchangesOfMonth = get(
  '/integral/user-integral-exchange/queryUserIntegralExchangeDate',
  query<{ pageSize: number; time: string }>(),
  plain<MonthPage<MarketExchange>>(),
)

// ---- Points for money

export interface PointsBalance {
  integral: number
  /** Can be withdrawn, in yuan. */
  money: number
  /** Yuan for a point, and the page with the rules. */
  rate: { rate: number; rule: string }
}
export const pointsBalance = get('/integral/user-integral-balance/info', plain<PointsBalance>())

/** Points are exchanged by tens. */
export const maxIntegral = (integral: number) => Math.max(Math.floor(integral / 10) * 10, 0)
/** What points give, with two decimals; empty below a hundredth. */
export function exchangeMoney(integral: number | '', rate: number) {
  const money = Number(integral) * rate
  return money >= 0.01 ? money.toFixed(2) : ''
}
/** What is typed of an amount, to the hundredth and no higher than what there is. */
export function moneyWithin(typed: string, most: number) {
  const [money = ''] = /^\d*\.?\d{0,2}/.exec(typed) ?? []
  return Number(money) > most ? String(most) : money
}
export const exchangePoints = post(
  '/integral/user-integral-balance-exchange/save',
  aes<{ integral: number }>(),
  plain<null>(),
)
export const withdrawPoints = post(
  '/integral/user-integral-balance-withdraw/save',
  plain<{ monday: string; type: 1; edition: 'user' }>(),
  plain<null>(),
)

export interface ExchangeRecord {
  type: string
  integral: number
  money: number
  time: string
}
export interface WithdrawalRecord {
  money: number
  time: string
  state: number
}
export const withdrawalStates: Record<string, string> = { 0: '提现未到账！', 1: '提现成功！', [-1]: '提现失败!' }
/* @__NO_SIDE_EFFECTS__ */
const records = <T>(path: string) => get(path, query<{ pageSize: number }>(), listOf(plain<T>(), 'records'))
export const exchangeRecords = records<ExchangeRecord>('/integral/user-integral-balance-exchange/listUser')
export const withdrawalRecords = records<WithdrawalRecord>('/integral/user-integral-balance-withdraw/listUser')
