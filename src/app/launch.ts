/** What happens when the app starts and comes to the front, and the chain that makes a session ready. */
import { shallowReactive } from 'vue'
import { tourist, touristVerification } from '@/subjects/account/api'
import { isVisitor } from '@/subjects/account/gate'
import { reloadUser } from '@/subjects/account/user'
import { toast } from '@/phone/feedback'
import * as messaging from '@/subjects/chat/client'
import { report } from '@/phone/monitor'
import { isOnline } from '@/phone/network'
import { dialogs, prepare, push, relaunch, start, top } from '@/phone/pages'
import { clientId, notify, onNoticeTap, onPush, pushCode, startPushes } from '@/phone/push'
import { stored } from '@/phone/storage'
import { lockPortrait } from '@/phone/system'
import { call } from '@/wire/ask'
import { updatekey } from '@/wire/request'
import { keepSession, loginid, token } from '@/wire/session'
import { renewSignatures, userSig } from '@/subjects/chat/signatures'

/** "not" once the start guide has been left. */
export const firststart = stored('firststart', '')

/** The home tab shows the way to the manual until it has been seen in this run. */
export const userceshow = stored('userceshow', true)

/** Signs in as a visitor; false after a refusal, whose message was shown. */
export async function visitorLogin() {
  const cid = clientId()
  const known = await call(touristVerification, { cid })
  const reply = known.ok && known.message === '成功' ? await call(tourist, { cid, again: false }) : known
  if (reply.ok && reply.data) {
    keepSession(reply.data)
    return true
  }
  toast(reply.ok ? '登录失败，请重试' : reply.message)
  return false
}

/** Reads the user's record, and signs a member in to the messaging service. */
export async function IMlogin() {
  const record = await reloadUser()
  if (!record || isVisitor(record)) return
  report('platform', 'platform-APP')
  try {
    await messaging.signIn(loginid.get(), await userSig(), clientId())
    report('login', 'login-success')
  } catch (error) {
    report('login', `login-failed#error:${error}`)
  }
}

/** Signatures, user record and keys; true when the keys are there, which is all that the next page waits for. */
export function goon(keys?: Promise<boolean>) {
  if (!isOnline()) {
    toast('请检查网络连接')
    return Promise.resolve(false)
  }
  renewSignatures()
  void IMlogin()
  return keys ?? updatekey()
}

const sessionReady = async () => (!!token.get() || (await visitorLogin())) && goon()

/** Shown while an address opened directly can't get its session. */
export const starting = shallowReactive<{ failed: boolean; retry: () => void }>({ failed: false, retry: () => {} })
async function untilReady() {
  while (!(await sessionReady())) {
    starting.failed = true
    await new Promise<void>(done => (starting.retry = done))
    starting.failed = false
  }
}

const renewEvery = 3_000_000
/** Keys and signatures run out. On an idle tab the entry page shows once more; whoever is at work isn't disturbed. */
function renew() {
  const page = top()
  if (page?.row.tab && !page.popups.length && !dialogs.length) void relaunch('/pages/ad/init')
  else if (token.get()) void goon()
}

export function launch() {
  userceshow.set(true)
  void start('/pages/ad/init', untilReady)
  setInterval(renew, renewEvery)
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden && !isOnline()) toast('请检查网络连接')
  })
  // What the first screen doesn't need
  setTimeout(() => {
    lockPortrait()
    report('onLaunch', 'onLaunch-success')
    messaging.onKickedOut(() => {
      toast('您的账号现可能在其他设备上登录')
      void push('/pages/login/index')
    })
    void import('@/subjects/pushes/effects').then(({ gopush, sendvoice }) => {
      onPush(message => {
        const code = pushCode(message)
        if (!code) return
        notify({ title: message.title, text: message.content, payload: code })
        sendvoice(code)
      })
      onNoticeTap(gopush)
      startPushes()
    })
  }, 1500)
  // Most taps on the first screens open a shop: its page's code comes while one still looks around.
  setTimeout(() => void prepare('/pages/shop/shopdetail').catch(() => {}), 4000)
}
