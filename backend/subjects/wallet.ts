/** The wallet: refunds for goods come in, withdrawals go out to a member's payout accounts. */
import {
  cashouts as cashoutList,
  forgetPassword,
  getStoreSendOut,
  getWechatAcc,
  insertPassword,
  noPassword,
  payoutAccount,
  payoutNames,
  saveCashout,
  totalAll,
  unboundAliPay,
  unboundWechatPay,
  updateAliPay,
  updatePassword,
  updateToThePublic,
  updateWechatPay,
  updRealNameAli,
  userDateList,
  type CashoutRecord,
  type IncomeRecord,
  type PayoutAccount,
  type PayoutKind,
} from '@/subjects/wallet/api'
import { isPhone } from '@/subjects/account/api'
import { add } from '@/kit/amounts'
import { desk } from '../desk'
import { newId, other, type Member } from '../members'
import { payments } from '../payments'
import { push } from '../push'
import { sendCode, useCode } from '../sms'
import { moment } from '../world/times'
import { answer, pageOf, refuse, seed } from '../wire'

// ---- Payout accounts and the withdrawal password

type Account = NonNullable<PayoutAccount['list']> & { password?: string }
/**
 * Keeps the password next to the payout details, so whatever is sent to a client has to leave it
 * out first.
 */
const accounts = new Map<Member, Account>()
/**
 * Makes an empty account at first use and stores it, so changes to the result last. Members
 * without a phone are refused here, which covers each request that goes through this function.
 */
export function accountOf(who: Member) {
  if (!who.phone) refuse('请先登录')
  const account = accounts.get(who) ?? {}
  accounts.set(who, account)
  return account
}
/** The account, for who knows its password. */
function unlocked(who: Member, password: string) {
  // A password that was never set gets its own message, so that the member knows to set one rather
  // than try again.
  const account = accountOf(who)
  if (!account.password) refuse('请先设置提现密码')
  if (account.password !== password) refuse('提现密码错误')
  return account
}
/**
 * Checks only the form, exactly six digits. That the member may change it must be settled before
 * the call, by `unlocked` or `confirmed`.
 */
function newPassword(who: Member, password: string) {
  if (!/^\d{6}$/.test(password)) refuse('请输入6位数字的提现密码')
  accountOf(who).password = password
}
/** The code must have gone to the phone that the member logs in with. */
function confirmed(who: Member, phone: string, code: string) {
  if (phone !== who.phone) refuse('请输入登录手机号')
  useCode(phone, code)
}

answer(payoutAccount, ({ user }) => {
  // Takes the password out of what is sent; the client learns only whether there is one.
  const { password, ...list } = accountOf(user)
  return { list, pwd: password ? '已设置' : noPassword }
})
answer(updateAliPay, ({ user, fields: { alipay, aliname, code } }) => {
  if (!isPhone(alipay)) refuse('请输入正确的手机号')
  if (!aliname.trim()) refuse('请输入真实姓名')
  if (code !== undefined) useCode(alipay, code)
  Object.assign(accountOf(user), { aliPay: alipay, aliName: aliname.trim() })
  return null
})
answer(getWechatAcc, ({ user }) => ({ state: `/payout/${user.id}` }))
answer(updateWechatPay, ({ user, fields: { wechatName, wechatNickName } }) => {
  if (!wechatName.trim()) refuse('请输入绑定用户真实姓名')
  Object.assign(accountOf(user), { wechatPay: `wx_${user.id}`, wechatName: wechatName.trim(), wechatNickName })
  return null
})
/**
 * The password is checked before anything is deleted. Removing the fields makes `saveCashout`
 * treat the account as unbound.
 */
const without = (who: Member, password: string, ...fields: (keyof Account)[]) => {
  const account = unlocked(who, password)
  for (const field of fields) delete account[field]
  return null
}
answer(unboundAliPay, ({ user, fields: { password } }) => without(user, password, 'aliPay', 'aliName'))
answer(unboundWechatPay, ({ user, fields: { password } }) =>
  without(user, password, 'wechatPay', 'wechatName', 'wechatNickName'),
)
answer(updRealNameAli, ({ user, fields: { name, password, type } }) => {
  unlocked(user, password)[type === 1 ? 'aliName' : 'wechatName'] = name.trim()
  return null
})
answer(insertPassword, ({ user, fields: { phone, code, password } }) => {
  // Comes before the code is looked at: a member who already has a password must use the change or
  // the forgotten-password request.
  if (accountOf(user).password) refuse('您已设置过提现密码')
  confirmed(user, phone, code)
  newPassword(user, password)
  return { state: '设置成功' }
})
// `pwd` is the old password and `password` the new one. Swapping them would test the wrong value.
answer(updatePassword, ({ user, fields: { password, pwd } }) => {
  unlocked(user, pwd)
  newPassword(user, password)
  return null
})
// The code sent to the login phone takes the place of the old password, so `unlocked` isn't called
// here.
answer(forgetPassword, ({ user, fields: { phone, code, password } }) => {
  confirmed(user, phone, code)
  newPassword(user, password)
  return { state: '修改成功' }
})
answer(getStoreSendOut, ({ user }) => sendCode(user.phone ?? refuse('请先登录')))
answer(updateToThePublic, ({ user, fields }) => {
  const { code, toThePublicAccount, toThePublicBankOf, toThePublicName } = fields
  if (!toThePublicName || !toThePublicBankOf || !/^\d{8,19}$/.test(toThePublicAccount)) refuse('请填写完整的账户信息')
  useCode(user.phone!, code)
  return null
})

// ---- What came in and went out

/** What was given back for goods, by the payment app that it was paid with; the latest first. */
const incomeOf = (who: Member): { kind: PayoutKind; record: IncomeRecord & { money: number } }[] =>
  payments
    .filter(({ owner, orderType }) => owner === who && orderType === 5)
    .flatMap(({ id, payType, refunds }) =>
      refunds.map(({ amount, time, returned }, k) => ({
        kind: payType === '微信' ? (2 as const) : (1 as const),
        record: { id: `${id}-${k}`, orderType: returned ? 8 : 6, time, money: amount },
      })),
    )
    .toSorted((a, b) => (a.record.time < b.record.time ? 1 : -1))

interface Cashout extends CashoutRecord {
  /**
   * Needed to find the member's own rows and to notify them; `cashoutList` leaves it out of its
   * answer.
   */
  owner: Member
  amount: number
  /**
   * Only decides whether the shop desk still shows the request. The balance is reduced either way.
   */
  paid: boolean
}
/** The newest first. */
const cashouts: Cashout[] = []
const ofUser = (who: Member) => cashouts.filter(({ owner }) => owner === who)
/**
 * The balance isn't stored but worked out from refunds less withdrawals, separately for each
 * payment app. Refunds of 50 and 30.5 with one withdrawal of 20 leave 60.5. Unpaid withdrawals
 * count as well, so the same money can't be asked for twice.
 */
function left(who: Member, kind: PayoutKind) {
  const earned = incomeOf(who).reduce((sum, income) => (income.kind === kind ? add(sum, income.record.money) : sum), 0)
  return ofUser(who).reduce((sum, { type, amount }) => (type === kind ? add(sum, -amount) : sum), earned)
}

answer(totalAll, ({ user }) => {
  const [ali, wx] = [left(user, 1), left(user, 2)]
  return { sum: add(ali, wx).toFixed(2), ali: ali.toFixed(2), wx: wx.toFixed(2) }
})
answer(userDateList, ({ user, fields: { pageSize, year, month } }) => {
  // The month is padded to match the stored times: year 2024 and month 3 look for "2024-03".
  // Without padding, month 1 would also match October to December.
  const rows = incomeOf(user)
    .map(({ record }) => record)
    .filter(({ time }) => time.startsWith(`${year}-${month.padStart(2, '0')}`))
  return pageOf(rows, pageSize, 20)
})
// Names the fields to send, which keeps `owner` and `paid` on this side.
answer(cashoutList, ({ user, fields: { pageSize } }) =>
  pageOf(ofUser(user), pageSize, 20).map(({ id, type, sd, amount }) => ({ id, type, sd, amount })),
)

answer(saveCashout, ({ user, fields: { monday, password, type } }) => {
  const account = unlocked(user, password)
  // Type 1 needs a bound Alipay account, the other type a WeChat one; the money leaves through the
  // app it came back to.
  if (!(type === 1 ? account.aliPay : account.wechatPay)) refuse(`请先绑定提现${payoutNames[type]}`)
  const amount = Number(monday)
  // Written as a negation so that NaN, from text that isn't a number, is refused too.
  if (!(amount >= 1)) refuse('提现金额最低为1元')
  // Tests the text as typed, because the number alone wouldn't show its form: "12.345" fails on
  // its third decimal and "1e3" on its letter.
  if (!/^\d*\.?\d{0,2}$/.test(String(monday))) refuse('提现金额最多两位小数')
  if (amount > left(user, type)) refuse('提现金额超出余额')
  const sd = moment()
  // The first ten characters of the time are the date, so a third request on the same day is
  // refused. Requests still waiting count; failed ones have been removed and don't.
  if (ofUser(user).filter(row => row.sd.startsWith(sd.slice(0, 10))).length >= 2) refuse('每天最多提现两次，请明天再来')
  cashouts.unshift({ id: newId(), owner: user, type, sd, amount, paid: false })
  return { state: '提现申请已提交' }
})

desk('余额提现', () =>
  cashouts
    .filter(({ paid }) => !paid)
    .map(cashout => {
      const { id, owner, type, amount } = cashout
      // The amount is put in front of each message, so the steps pass only what follows it.
      const tell = (words: string) => push(owner, 100, '余额提现', `￥${amount}${words}`)
      return {
        id,
        text: `${owner.nickname} ￥${amount}，${payoutNames[type]}`,
        steps: {
          打款() {
            cashout.paid = true
            tell(`已打款到您的${payoutNames[type]}`)
          },
          打款失败() {
            // Deleting the record is what gives the money back, since `left` subtracts only the
            // withdrawals that are still listed. It also frees one of the day's two requests.
            cashouts.splice(cashouts.indexOf(cashout), 1)
            tell('打款失败，已退回余额')
          },
        },
      }
    }),
)

// The second member has long had both accounts, and withdrawn from time to time
seed(() => {
  const name = '周骁'
  // Goes through `accountOf`, so this member must have a phone, and fills the stored account in
  // place.
  Object.assign(accountOf(other), {
    ...{ aliPay: other.phone, aliName: name, password: '246810' },
    ...{ wechatPay: `wx_${other.id}`, wechatName: name, wechatNickName: '骁骑' },
  })
  // Counts down so that the oldest goes in first and the newest ends at the front: k = 12 lies 56
  // days back, k = 1 lies 12. Odd ones use type 1, even ones type 2, and amounts run from 20 to
  // 35; k = 3 gives 20 + 15 = 35. As `paid` is true, none of them waits at the desk.
  for (let k = 12; k > 0; k--) {
    const type = k % 2 ? 1 : 2
    const sd = moment(-(8 + k * 4) * 1440)
    cashouts.unshift({ id: newId(), owner: other, type, sd, amount: 20 + 5 * (k % 4), paid: true })
  }
})
