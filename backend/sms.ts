/** Codes sent by SMS. The desk shows them, since no phone rings here. */
import { randomInt } from 'node:crypto'
import { getSendOut, isPhone } from '@/subjects/account/api'
import { desk } from './desk'
import { answerAnyone, refuse } from './wire'

const codes = new Map<string, string>()
export function sendCode(phone: string) {
  if (!isPhone(phone)) refuse('手机号格式不正确')
  codes.delete(phone) // the latest stands first
  codes.set(phone, String(randomInt(100_000, 1_000_000)))
  return '验证码已发送，请注意查收'
}
answerAnyone(getSendOut, ({ fields: { phone } }) => sendCode(phone))
/** Takes a code: it counts once. */
export function useCode(phone: string, code: string) {
  if (!codes.has(phone) || codes.get(phone) !== code) refuse('验证码错误')
  codes.delete(phone)
}

desk('短信验证码', () => [...codes].toReversed().map(([phone, code]) => ({ id: phone, text: `${phone}：${code}` })))
