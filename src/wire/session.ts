/** Who is signed in. */
import { ref } from 'vue'
import { onChangedElsewhere, stored } from '@/phone/storage'

/** Answer of every sign-in, a visitor's too. */
export interface LoginRecord {
  tokenValue: string
  loginId: string
}

export const token = stored('token', '')
export const login_id = stored('login_id', '')
/** The login id with the mark of a car owner: also the account at the messaging service. */
export const loginid = stored('loginid', '')
export const logininfo = stored<LoginRecord | null>('logininfo', null)
/** As typed at the last login. */
export const userPhone = stored('userPhone', '')

/** The user's record as JSON text, as it last arrived. What is drawn from it follows its changes. */
const storedLine = stored('userInfoLine', '')
const line = ref(storedLine.get())
export const userInfoLine: typeof storedLine = {
  get: () => line.value,
  set(text) {
    line.value = text
    storedLine.set(text)
  },
  remove() {
    line.value = ''
    storedLine.remove()
  },
}

export function keepSession(record: LoginRecord) {
  logininfo.set(record)
  token.set(record.tokenValue)
  login_id.set(record.loginId)
  loginid.set(record.loginId + '_0')
  userInfoLine.remove()
}
/** The ids stay: they tell whose phone this was. */
export function forgetSession() {
  token.remove()
  logininfo.remove()
  userInfoLine.remove()
}
/** Another tab has signed somebody else in. */
export const onOtherMember = (heard: () => unknown) => onChangedElsewhere('login_id', heard)

const endCodes = ['B0001', 'B0002', 'B0003', 'B0004', 'B0005']
export const isSessionEnd = (code: unknown) => endCodes.includes(String(code))

/** Told of the session's end: the token that the refused request was sent under, and the server's words if any. */
type EndListener = (sentToken: string, message?: string) => unknown
let listener: EndListener = () => {}
export const onSessionEnd = (heard: EndListener) => void (listener = heard)
export const sessionEnded: EndListener = (sentToken, message) => listener(sentToken, message)
