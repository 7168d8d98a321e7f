/** Points of the members. */
import { pointsInfo } from '@/subjects/points/api'
import { demo, other, type Member } from '../members'
import { answer } from '../wire'

interface Account {
  integral: number
  history: number
  spent: number
}
const accounts = new Map<string, Account>([
  [demo.id, { integral: 328, history: 460, spent: 132 }],
  [other.id, { integral: 45, history: 45, spent: 0 }],
])
function accountOf({ id }: Member) {
  const account = accounts.get(id) ?? { integral: 0, history: 0, spent: 0 }
  accounts.set(id, account)
  return account
}
export const pointsOf = (who: Member) => accountOf(who).integral
export function givePoints(who: Member, points: number) {
  const account = accountOf(who)
  account.integral += points
  account.history += points
}
export function takePoints(who: Member, points: number) {
  const account = accountOf(who)
  account.integral -= points
  account.spent += points
}

/** What each grade begins with. */
const grades = [0, 51, 201, 501, 1001, 2001, 5001, 10001]
answer(pointsInfo, ({ user }) => {
  const { integral, history, spent } = accountOf(user)
  const grade = grades.filter(least => least <= history).length
  return { integral, integralHistory: history, grade, spendIntegral: spent, expireIntegral: 0 }
})
