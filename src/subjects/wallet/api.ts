/** The user's money at the platform: what came in, what went out, and where it is paid out to. */
import type { Reply } from '@/wire/ask'
import { aes, get, listOf, plain, post, query, rsa } from '@/wire/endpoint'

// ---- The balance

/** In yuan. */
interface BalanceTotals {
  sum: number | string
  /** What can be withdrawn to WeChat, and to Alipay. */
  wx: number | string
  ali: number | string
}
export const totalAll = get('/withdrawal/user-bill/totalAll', rsa<BalanceTotals>())

export interface IncomeRecord {
  id: string
  orderType: number | string
  time: string
  money: number | string
}
/** What each kind of income is called; other kinds have no title. */
export const incomeTitles: Record<string, string> = { 6: '商品退款', 8: '退货商品退款' }
/** The income of a month. */
export const userDateList = get(
  '/withdrawal/user-bill/userDateList',
  query<{ pageSize: number; month: number; year: number }>(),
  listOf(rsa<IncomeRecord>(), 'list'),
)

/** 1 Alipay, 2 WeChat. */
export type PayoutKind = 1 | 2
export const payoutNames = { 1: '支付宝', 2: '微信' }

export interface CashoutRecord {
  id: string
  type: PayoutKind
  /** When it was asked for. */
  sd: string
  amount: number | string
}
export const cashouts = get(
  '/cashout-user/listUser',
  query<{ pageSize: number }>(),
  listOf(aes<CashoutRecord>(), 'list'),
)
export const saveCashout = post(
  '/cashout-user/save',
  rsa<{
    edition: 'user'
    /** The amount. */
    monday: number | string
    password: string
    type: PayoutKind
  }>(),
  plain<{ state: string }>(),
)

// ---- Payout accounts and the withdrawal password

/** Alipay accounts go by their owner's phone number. What isn't bound is null or missing. */
export interface PayoutAccount {
  list?: {
    aliPay?: string | null
    aliName?: string | null
    wechatPay?: string | null
    wechatName?: string | null
    wechatNickName?: string | null
  } | null
  /** "未设置" without one. */
  pwd: string
}
export const noPassword = '未设置'
export const payoutAccount = get('/account-user/selectUser', query<{ type: 'user' }>(), aes<PayoutAccount>())

export const updateAliPay = post(
  '/account-user/updateAliPay',
  rsa<{ alipay: string; aliname: string; type: 'user'; code?: string; sign?: number }>(),
  plain<null>(),
)
/* @__NO_SIDE_EFFECTS__ */
const unbound = (path: string) => post(path, rsa<{ password: string; type: 'user' }>(), plain<null>())
export const unboundAliPay = unbound('/account-user/unboundAliPay')
export const unboundWechatPay = unbound('/account-user/unboundWechatPay')
/** Serves both kinds of accounts. */
export const updRealNameAli = post(
  '/account-user/updRealNameAli',
  rsa<{ name: string; password: string; type: PayoutKind }>(),
  plain<null>(),
)

/** Makes ready where WeChat pays to. */
export const getWechatAcc = get('/account-user/getWechatAcc', rsa<{ state: string }>())
export const updateWechatPay = post(
  '/account-user/updateWechatPay',
  rsa<{ type: 'user'; wechatImage: string; wechatName: string; wechatNickName: string }>(),
  plain<null>(),
)

export const insertPassword = post(
  '/cash-pwd-user/insert',
  rsa<{ code: string; password: string; phone: string; sign: number }>(),
  plain<{ state: string }>(),
)
/** `pwd` is the old one. */
export const updatePassword = post('/cash-pwd-user/update', rsa<{ password: string; pwd: string }>(), plain<null>())
export const forgetPassword = post(
  '/cash-pwd-user/forget',
  plain<{ password: string; phone: string; code: string }>(),
  plain<{ state: string }>(),
)

/** Sends a code to the phone of whoever is signed in. */
export const getStoreSendOut = get('/sms/getStoreSendOut', plain<string | null>())
export const updateToThePublic = post(
  '/account/updateToThePublic',
  plain<{
    code: string
    toThePublicAccount: string
    toThePublicBankOf: string
    toThePublicName: string
    type: 'user'
  }>(),
  plain<null>(),
)

/** What is said of money that was asked for. Without an answer it may be on its way all the same: the records tell. */
export function outcome(reply: Reply<unknown>, done: string, records = '提现记录') {
  if (reply.ok) return done
  return reply.code || !reply.message ? reply.message : `没有收到结果，请先查看${records}`
}

/** What is wrong with an amount to be withdrawn; undefined when nothing is. */
export function amountFault(typed: number | string, available: number | string) {
  const text = String(typed).trim()
  if (Number(text) > Number(available)) return '提现金额超出余额'
  if (!/^(\d+\.?\d*|\.\d+)$/.test(text)) return '请输入提现金额'
  return Number(text) ? undefined : '提现金额不能为0'
}
