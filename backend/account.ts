/** Sign-in of visitors and the user's record. */
import {
  getPhonePublicKey,
  getUserSig,
  isPhone,
  logins,
  noPhoneKey,
  tourist,
  touristVerification,
  userDeviceSave,
  userInfo,
  userThan,
} from '../src/api/account'
import { post, text } from '../src/wire/endpoint'
import { aesKey, openLogin, phoneKey, rsaKey } from './codecs'
import { addVisitor, memberWith, signIn, userRecord, visitor } from './members'
import { signatureFor } from './messaging'
import { answer, answerAnyone, refuse, say } from './wire'

// Both keys are made when codecs loads and stay the same until the server stops, so a client must
// fetch them again after a restart.
answerAnyone(post('/getAesKey', text<string>()), () => aesKey)
answerAnyone(post('/getSecretKey', text<string>()), () => rsaKey)

answerAnyone(touristVerification, ({ fields: { cid } }) => {
  // Only looks: an unknown device gets null here, and no record is made until tourist is called.
  const known = visitor(cid)
  return known ? say('已有账号', signIn(known)) : say('成功', null)
})
answerAnyone(tourist, ({ fields: { cid } }) => {
  if (!cid) refuse('设备信息有误')
  return signIn(visitor(cid) ?? addVisitor(cid))
})

answerAnyone(getPhonePublicKey, ({ fields: { phone } }) => (isPhone(phone) ? phoneKey(phone) : noPhoneKey))
// getPhonePublicKey must have been called for this phone first, because openLogin looks up the
// private key that phoneKey stored then.
answerAnyone(logins, ({ fields: { phone, results } }) => {
  const { password } = JSON.parse(openLogin(results, phone)) as { password: string; type: 1 }
  const who = memberWith(phone)
  return who?.password === password ? signIn(who) : refuse('手机号或密码错误')
})

answer(getUserSig, ({ fields: { userid }, user }) => {
  if (userid !== 'administrator' && userid !== `${user.id}_0`) refuse('没有权限')
  return signatureFor(userid)
})
answer(userInfo, ({ user }) => userRecord(user))
answer(userDeviceSave, ({ user, fields: { token } }) => {
  // An empty token clears the device, and userThan then answers null.
  user.device = token || undefined
  return null
})
answer(userThan, ({ user }) => (user.device ? { token: user.device } : null))
