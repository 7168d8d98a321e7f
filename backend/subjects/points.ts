/** Points: what members earn, spend and exchange for money. */
import { pointsFor } from '@/subjects/payment/api'
import {
  exchangeMoney,
  exchangePoints,
  exchangeRecords,
  exchangesOfMonth,
  grades,
  maxIntegral,
  pointsBalance,
  pointsInfo,
  recordsByMonth,
  recordsOfMonth,
  recordsOfType,
  rewards,
  signIn,
  signIns,
  tasks,
  withdrawalRecords,
  withdrawPoints,
  type ExchangeRecord,
  type PointsMonth,
  type PointsMovement,
  type PointsTask,
  type WithdrawalRecord,
} from '@/subjects/points/api'
import { add } from '@/kit/amounts'
import { settings } from '@/settings'
import { desk } from '../desk'
import { file, webPage } from '../hosts'
import { demo, type Member } from '../members'
import { payments, type Payment } from '../payments'
import { push } from '../push'
import { moment } from '../world/times'
import { answer, pageOf, refuse, seed } from '../wire'
import { accountOf } from './wallet'

interface Change extends PointsMovement {
  /** Takes back an earlier one: nothing was earned or spent then. */
  undoes?: boolean
}
/**
 * Only rewards have a kind. Gifts, bounties and exchanges go without one, so they never count
 * towards a daily limit or a finished task.
 */
interface Movement extends Change {
  owner: Member
  /** What earned it, by its place among the rewards. */
  kind?: number
}
/** All but those that come from payments. */
const movements: Movement[] = []
/**
 * Asked anew each time, so that the day changes while the server runs.
 */
const today = () => moment().slice(0, 10)

/**
 * The place of signing in among the rewards, which gives its points. The title is written in
 * `credit`.
 */
const signingIn = 8
/** Credits a reward, at most so often a day or only once; tells whether it did. */
export function credit(
  owner: Member,
  kind: number,
  { most = Infinity, once = false, integral = rewards[kind]![1] as number, time = moment(0, 'T') } = {},
) {
  // Counts the same reward on the day of `time`, which need not be today, so the seeded past is
  // measured by its own days. With `most` at 3, a fourth one on that day returns false and adds
  // nothing.
  const before = movements.filter(m => m.owner === owner && m.kind === kind && m.time.startsWith(time.slice(0, 10)))
  if (once && hasEarned(owner, kind)) return false
  // Without a phone there is no credit, but no refusal either: writing a post must succeed even
  // where it earns nothing.
  if (!owner.phone || before.length >= most) return false
  const title = kind === signingIn ? '每日签到' : rewards[kind]![0]
  movements.push({ owner, kind, title, time, type: 0, integral })
  return true
}
/**
 * Times are compared as text. The empty default lies before all of them and so means "ever", while
 * a bare date lies before every time of that day, since the longer text sorts later.
 */
const hasEarned = (who: Member, kind: number, since = '') =>
  movements.some(m => m.owner === who && m.kind === kind && m.time >= since)

/** Offered by one member to another. */
export function givePoints(owner: Member, integral: number, title = '回答被采纳', undoes = false) {
  // Nothing is recorded for zero or less. With `undoes` the points return an earlier spending, so
  // `countOf` lowers what was spent and doesn't raise what was earned.
  if (integral > 0) movements.push({ owner, title, time: moment(0, 'T'), type: 0, integral, undoes })
}
export function takePoints(owner: Member, integral: number) {
  // The balance isn't looked at here; whoever offers a bounty has to compare it with `pointsOf`
  // beforehand.
  if (integral > 0) movements.push({ owner, title: '提问悬赏', time: moment(0, 'T'), type: 1, integral })
}

/** A payment earns points, and what is given back of it costs them again. */
function changesOf({ amount, time, refunds }: Payment): Change[] {
  // Each refund costs the difference between the points for what was left before it and after it.
  // Taking the points of the refund itself could go wrong by rounding: if every full yuan earned
  // one point, 0.60 back from 10.50 would cost 10 - 9 = 1, while 0.60 alone is worth 0. This way,
  // all refunds together never cost more than the payment earned.
  let left = amount
  const undone = refunds.map(refund => {
    const before = pointsFor(left)
    left = add(left, -refund.amount)
    const integral = before - pointsFor(left)
    return { title: '订单退款，积分收回', time: refund.time, type: 1, integral, undoes: true }
  })
  return [{ title: rewards[1][0], time: time!, type: 0, integral: pointsFor(amount) }, ...undone]
}
/** The latest first. */
const changesFor = (who: Member): Change[] =>
  [
    ...movements.filter(({ owner }) => owner === who),
    ...payments.filter(({ owner, state }) => owner === who && state === 'confirmed').flatMap(changesOf),
  ]
    .filter(({ integral }) => integral)
    .map(({ title, time, type, integral, undoes }) => ({ title, time: time.replace(' ', 'T'), type, integral, undoes }))
    .toSorted((a, b) => (a.time < b.time ? 1 : -1))
/**
 * Leaves out the mark for undoing, which only the sums need.
 */
const movementsOf = (who: Member): PointsMovement[] =>
  changesFor(who).map(({ title, time, type, integral }) => ({ title, time, type, integral }))

/**
 * Type 0 is earned and type 1 is spent; the amounts themselves are positive in both.
 */
const total = (rows: PointsMovement[], type: number) =>
  rows.reduce((sum, row) => sum + (row.type === type ? row.integral : 0), 0)
/**
 * What was undone leaves both sums, whichever side it was booked on. Say 100 were earned, 20 spent
 * and 30 taken back by a refund: the totals are 100 and 50, so the history is 100 - 0 - 30 = 70,
 * the spending 50 - 0 - 30 = 20, and 50 remain. A returned bounty works the other way round: 20
 * spent and 20 given back leave no trace in either.
 */
function countOf(who: Member) {
  const all = changesFor(who)
  const undone = all.filter(({ undoes }) => undoes)
  const integralHistory = total(all, 0) - total(undone, 0) - total(undone, 1)
  const spendIntegral = total(all, 1) - total(undone, 0) - total(undone, 1)
  // A refund can take back points that were already exchanged. The balance then stops at 0.
  return { integralHistory, spendIntegral, integral: Math.max(integralHistory - spendIntegral, 0) }
}
export const pointsOf = (who: Member) => countOf(who).integral
answer(pointsInfo, ({ user }) => {
  const count = countOf(user)
  // The grade is the number of thresholds reached, and it goes by what was ever earned. Spending
  // points doesn't lower it, but a refund can.
  return { ...count, expireIntegral: 0, grade: grades.filter(({ from }) => from <= count.integralHistory).length }
})

// ---- Signing in

const dayBefore = (day: string, days: number) =>
  new Date(Date.parse(`${day}T00:00Z`) - days * 86_400_000).toISOString().slice(0, 10)
answer(signIns, ({ user }) => {
  // Days of all months are collected, because a run of days may have begun in an earlier month.
  // Only the count and the marked entries are limited to the present one.
  const all = new Set(
    movements.filter(m => m.owner === user && m.kind === signingIn).map(({ time }) => time.slice(0, 10)),
  )
  const days = [...all].filter(day => day.startsWith(today().slice(0, 7)))
  // Today still counts as long as it isn't over
  const last = all.has(today()) ? 0 : 1
  // Walks back day by day until one is missing. Signed in yesterday and the day before but not yet
  // today, the walk starts at 1, finds two days and gives 2; after signing in today it starts at 0
  // and gives 3.
  let continuity = 0
  while (all.has(dayBefore(today(), last + continuity))) continuity++
  return { count: days.length, continuity, entries: Object.fromEntries(days.map(day => [day, 1])) }
})
answer(signIn, ({ user }) => {
  // `credit` also returns false without a phone, so this has to be asked first. After it, false
  // can only mean that today's reward is already there.
  if (!user.phone) refuse('请先登录')
  if (!credit(user, signingIn, { most: 1 })) refuse('今天已经签到过了')
  return null
})

// ---- Tasks

type Task = Omit<PointsTask, 'integral' | 'state'> & { kind: number; once?: boolean }
/**
 * `type` is what the app knows a task by, and `kind` is the reward's place, the same number that
 * is credited when the deed is done. If the two places disagree, a task never shows as done.
 */
const offered: Task[] = [
  { taskName: '发布文章或话题', describes: '把用车的经验写下来，分享给车友', type: 2, kind: 2 },
  { taskName: '添加爱车', describes: '绑定车辆后可随时查看保养进度', type: 5, kind: 0, once: true },
  { taskName: '评价一次维保订单', describes: '告诉其他车主这次保养怎么样', type: 8, kind: 6 },
  { taskName: '评论文章或话题', describes: '看到有用的内容，说说您的看法', type: 3, kind: 3 },
  { taskName: '转发文章或话题', describes: '把好内容带给更多车友', type: 7, kind: 4 },
  { taskName: '回答车友的问题', describes: '您的经验能帮别人少走弯路', type: 1, kind: 11 },
  { taskName: '发布一个问题', describes: '用车遇到疑问，问问大家', type: 4, kind: 12 },
  { taskName: '创建车友圈', describes: '召集同城同车型的车友', type: 6, kind: 5, once: true },
]
// A task that counts once stays done for good, the others start again each day. One deed is enough
// for that, even where the reward can be earned several times a day. `kind` and `once` stay behind
// and don't go out.
answer(tasks, ({ user, fields: { count, pageSize } }) =>
  pageOf(offered, pageSize, Number(count)).map(({ kind, once, ...task }) => ({
    ...task,
    integral: rewards[kind]![1],
    state: hasEarned(user, kind, once ? '' : today()),
  })),
)

// ---- Records

answer(recordsByMonth, ({ user, fields: { pageSize } }) => {
  // The whole list is kept beside the page: the rows come from the page, but a month's sum takes
  // in all of its movements. So a month that continues on the next page shows the same sum on
  // both.
  const all = movementsOf(user)
  const months = new Map<string, PointsMonth>()
  for (const row of pageOf(all, pageSize)) {
    const name = row.time.slice(0, 7)
    const obtain = total(
      all.filter(({ time }) => time.startsWith(name)),
      0,
    )
    // The rows arrive with the latest first, and a map keeps the order of its first entries, so
    // the months come out in that order, too.
    if (!months.has(name)) months.set(name, { month: name.replace('-', '年'), obtain, list: [] })
    months.get(name)!.list.push(row)
  }
  return [...months.values()]
})
/**
 * Without a type both directions are listed.
 */
const ofType = (who: Member, type: string | undefined) =>
  movementsOf(who).filter(row => type === undefined || row.type === Number(type))
answer(recordsOfType, ({ user, fields: { pageSize, type } }) => pageOf(ofType(user, type), pageSize))
answer(recordsOfMonth, ({ user, fields: { pageSize, time, type } }) => {
  // The app asks with digits only, so the dashes are taken out of the dates, and the first six
  // digits, year and month, decide.
  const rows = ofType(user, type)
    .map(row => ({ ...row, time: row.time.slice(0, 10).replaceAll('-', '') }))
    .filter(row => row.time.startsWith(time.slice(0, 6)))
  return { data: { records: pageOf(rows, pageSize), pages: Math.ceil(rows.length / 10) }, countAll: total(rows, 0) }
})
/** The market for points hasn't opened yet. */
answer(exchangesOfMonth, () => ({ data: { records: [], pages: 0 }, countAll: 0 }))

// ---- Points for money

const rate = 0.01
/**
 * Both the address under which the page is served and the link given with the balance, so the two
 * can't drift apart.
 */
const rule = '/points/withdrawal.html'
file(
  'web',
  rule,
  webPage(
    '提现规则',
    `<ul>${[
      '积分按 100 积分兑换 1 元，每次以 10 积分为单位。',
      '兑换所得余额可以提现到本人的支付宝账户，每笔最低 0.1 元。',
      '提现申请提交后，30 天内到账；打款失败的金额会退回可提现余额。',
      '请确认支付宝账户和真实姓名填写正确。',
    ]
      .map(line => `<li>${line}</li>`)
      .join('')}</ul>`,
  ),
)
/**
 * The owner stands beside the record and not in it, so that a record can be sent out as it is.
 */
interface Kept<T> {
  owner: Member
  record: T
}
/** The newest first. */
const exchanges: Kept<ExchangeRecord>[] = []
const withdrawals: (Kept<WithdrawalRecord> & { id: string; account: string })[] = []
const ofUser = <T>(rows: Kept<T>[], who: Member) =>
  rows.filter(({ owner }) => owner === who).map(({ record }) => record)
/**
 * What was exchanged, less what was withdrawn. A request that still waits is already taken off, so
 * the same money can't be asked for twice; a failed one, state -1, no longer counts and is thereby
 * given back. The demo member exchanged 400 points for 4 yuan and withdrew 1 and 0.8, with 0.5
 * failed, which leaves 2.2.
 */
const moneyOf = (who: Member) => {
  const gone = ofUser(withdrawals, who).filter(({ state }) => state !== -1)
  const left = ofUser(exchanges, who).reduce((sum, { money }) => add(sum, money), 0)
  return gone.reduce((sum, { money }) => add(sum, -money), left)
}
answer(pointsBalance, ({ user }) => ({
  integral: countOf(user).integral,
  money: moneyOf(user),
  rate: { rate, rule: settings.webHost + rule },
}))

/**
 * Writes both sides: the movement costs the points, the record brings the money. They must stay
 * together, or one balance would change without the other. Limits are left to the caller, and
 * calls have to come in order of time, because the newest is put in front.
 */
function exchange(owner: Member, integral: number, time = moment()) {
  movements.push({ owner, title: '积分兑换余额', time: time.replace(' ', 'T'), type: 1, integral })
  const money = Number(exchangeMoney(integral, rate))
  exchanges.unshift({ owner, record: { type: '积分兑换', integral, money, time } })
}
answer(exchangePoints, ({ user, fields }) => {
  const integral = Number(fields.integral)
  // Written as "not greater than 0" so that text which is no number is refused as well. 30 passes,
  // 25 doesn't.
  if (!(integral > 0) || integral % 10) refuse('请以10积分为单位兑换')
  if (integral > maxIntegral(countOf(user).integral)) refuse('可用积分不足')
  exchange(user, integral)
  return null
})
// The amount arrives in the field `monday`. The account is asked for first, since it is stored
// with the request and later changes don't reach it.
answer(withdrawPoints, ({ user, fields: { monday } }) => {
  const money = Number(monday)
  const { aliPay } = accountOf(user)
  if (!aliPay) refuse('请绑定支付宝账户')
  // The pattern allows at most two decimals, so 1.255 is refused. It would let a single point or
  // nothing at all pass, and the comparison catches those, because neither reaches 0.1.
  if (!/^\d*\.?\d{0,2}$/.test(String(monday)) || !(money >= 0.1)) refuse('每笔最低提现0.1元')
  if (money > moneyOf(user)) refuse('提现金额超出可提现余额')
  // The number of earlier requests follows the time, so two within the same millisecond still
  // differ.
  const id = `J${Date.now().toString(36)}${withdrawals.length}`
  withdrawals.unshift({ owner: user, id, account: aliPay, record: { money, time: moment(), state: 0 } })
  return null
})
answer(exchangeRecords, ({ user, fields: { pageSize } }) => pageOf(ofUser(exchanges, user), pageSize))
answer(withdrawalRecords, ({ user, fields: { pageSize } }) => pageOf(ofUser(withdrawals, user), pageSize))

desk('积分提现', () =>
  withdrawals
    .filter(({ record }) => !record.state)
    .map(({ id, owner, account, record }) => {
      const { money } = record
      // Changes the very record that the member's list and `moneyOf` read. Nothing has to be
      // booked back after a failure: state -1 alone returns the money, and any state but 0 takes
      // the request off this desk.
      const end = (state: 1 | -1, words: string) => () => {
        record.state = state
        push(owner, 100, '积分提现', words)
      }
      return {
        id,
        text: `${owner.nickname} ￥${money}，支付宝 ${account}`,
        steps: {
          打款: end(1, `￥${money}已到账，请在支付宝中查看`),
          打款失败: end(-1, `￥${money}打款失败，已退回可提现余额`),
        },
      }
    }),
)

// What the demo member has done for points so far; today is still to be signed in
seed(() => {
  const day = 24 * 60
  // Starts with yesterday, so that today can still be signed in. Days 5, 12, 19 and so on are left
  // out, which makes the present run 4 days long. Minutes and seconds lie between 10 and 59 and so
  // need no leading zero.
  for (let k = 1; k < 75; k++)
    if (k % 7 !== 5)
      credit(demo, signingIn, {
        time: `${moment(-k * day).slice(0, 10)}T07:${10 + ((k * 17) % 50)}:${10 + ((k * 7) % 50)}`,
      })
  credit(demo, 0, { time: moment(-200 * day, 'T') })
  // Days ago and the reward's place. All lie before today, so the daily tasks still stand open,
  // and the two comments of the same day show as two entries.
  for (const [days, kind] of [
    [3, 2],
    [8, 3],
    [8, 3],
    [15, 6],
    [26, 4],
    [33, 2],
    [49, 6],
  ] as const)
    credit(demo, kind, { time: moment(-days * day - days * 7, 'T') })
  // Counts down from the oldest, 66 days ago, to the newest, 6 days ago, because `exchange` puts
  // each in front. The withdrawals below go from old to new for the same reason.
  for (let k = 11; k; k--) exchange(demo, 20 + (k % 4) * 10, moment(-k * 6 * day - k * 11))
  for (const [days, money, state] of [
    [52, 1, 1],
    [31, 0.5, -1],
    [12, 0.8, 1],
  ] as const)
    withdrawals.unshift({
      owner: demo,
      id: `J${days}`,
      account: demo.phone!,
      record: { money, time: moment(-days * day), state },
    })
})
