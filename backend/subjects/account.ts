/** Sign-in, accounts and the user's record. */
import {
  cancellation,
  changeBindingCode,
  changePassword,
  changePasswordCode,
  contrastCode,
  getPhonePublicKey,
  getUserSig,
  isPhone,
  logins,
  noPhoneKey,
  registers,
  tourist,
  touristVerification,
  userDeviceSave,
  userInfo,
  userThan,
} from '@/subjects/account/api'
import { post, text } from '@/wire/endpoint'
import { aesKey, openLogin, openLongText, phoneKey, rsaKey } from '../codecs'
import {
  addMember,
  addVisitor,
  endSession,
  endSessions,
  members,
  memberWith,
  promoCode,
  removeMember,
  logIn,
  signIn,
  userRecord,
  visitor,
} from '../members'
import { signatureFor } from '../messaging'
import { useCode } from '../sms'
import { answer, answerAnyone, refuse, say } from '../wire'

answerAnyone(post('/getAesKey', text<string>()), () => aesKey)
answerAnyone(post('/getSecretKey', text<string>()), () => rsaKey)

// A known device is signed in at once. An unknown one gets null and no account: that is created
// only by the tourist endpoint.
answerAnyone(touristVerification, ({ fields: { cid } }) => {
  const known = visitor(cid)
  return known ? say('已有账号', signIn(known)) : say('成功', null)
})
// Looks for an existing visitor first, so repeating the call for one device does not add a second
// account.
answerAnyone(tourist, ({ fields: { cid } }) => {
  if (!cid) refuse('设备信息有误')
  return signIn(visitor(cid) ?? addVisitor(cid))
})

answerAnyone(getPhonePublicKey, ({ fields: { phone } }) => (isPhone(phone) ? phoneKey(phone) : noPhoneKey))
// An unknown number and a wrong password give the same message: with no member, the optional chain
// yields undefined, which equals no password string.
answerAnyone(logins, ({ user, fields: { phone, results } }) => {
  const { password } = JSON.parse(openLogin(results, phone)) as { password: string; type: 1 }
  const who = memberWith(phone)
  return who?.password === password ? logIn(who, user) : refuse('手机号或密码错误')
})

/**
 * Both ends are allowed: 6 and 18 characters pass, 5 and 19 are refused.
 */
const checkPassword = (password: string) => {
  if (password.length < 6 || password.length > 18) refuse('密码长度应为6到18位')
}
// The code is not looked up in a table but worked out again for each member with a phone, until
// one matches. A member with id 12 is returned as 12_0.
answerAnyone(contrastCode, ({ fields: { code } }) => {
  const inviter = members.find(member => member.phone && promoCode(member) === code)
  return inviter ? `${inviter.id}_0` : refuse('邀请码不存在')
})
// useCode comes after the other checks because it uses the code up: a taken number or a short
// password is refused while the code can still be tried again. Whatever else the decrypted text
// holds goes to addMember as the invitation.
answerAnyone(registers, ({ fields: { phone, results } }) => {
  const { code, password, ...invitation } = JSON.parse(openLongText(results, phone))
  if (memberWith(phone)) refuse('该手机号已注册')
  checkPassword(password)
  useCode(phone, code)
  addMember(phone, password, invitation)
  return null
})
// The same order as in registration, so a refused password does not cost the user the code. Ending
// the sessions afterwards makes each signed-in phone log in again with the new password.
answerAnyone(changePasswordCode, ({ fields: { phone, results } }) => {
  const { password, smsCode } = JSON.parse(openLongText(results, phone))
  const who = memberWith(phone) ?? refuse('该手机号未注册')
  checkPassword(password)
  useCode(phone, smsCode)
  who.password = password
  endSessions(who)
  return null
})

answer(changePassword, ({ user, fields: { oldPassword, password } }) => {
  if (user.password !== oldPassword) refuse('原密码错误')
  checkPassword(password)
  user.password = password
  endSessions(user)
  return null
})
// The SMS code is checked against the new number, which proves that the user holds it; the
// password proves the account. The number is compared with other members before the code is used
// up.
answer(changeBindingCode, ({ user, fields: { phone, password, smsCode } }) => {
  if (user.password !== password) refuse('登录密码错误')
  if (phone === user.phone) refuse('新手机号不能与原手机号相同')
  if (memberWith(phone)) refuse('该手机号已绑定其他账号')
  useCode(phone, smsCode)
  user.phone = phone
  endSessions(user)
  return null
})
// The whole body is the password here, not a set of fields.
answer(cancellation, ({ user, body: password }) => {
  if (user.password !== password) refuse('密码错误')
  removeMember(user)
  return null
})

answer(getUserSig, ({ fields: { userid }, user }) => {
  if (userid !== 'administrator' && userid !== `${user.id}_0`) refuse('没有权限')
  return signatureFor(userid)
})
answer(userInfo, ({ user }) => userRecord(user))
// The session's token is renamed because the request has a field of the same name, which holds the
// device. Clearing that device from other members first keeps their pushes off this phone.
answer(userDeviceSave, ({ user, token: session, fields: { token } }) => {
  // A phone belongs to the member who signed in last.
  for (const member of members) if (member.phone && member.device === token) member.device = undefined
  // An empty token becomes undefined, so push skips the member and userThan answers null.
  user.device = token || undefined
  if (!token) endSession(session) // the user has logged out
  return null
})
answer(userThan, ({ user }) => (user.device ? { token: user.device } : null))
