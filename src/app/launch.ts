/** What happens when the app starts and comes to the front. */
import { shallowReactive } from 'vue'
import { pause, toast } from '@/phone/feedback'
import { report } from '@/phone/monitor'
import { isOnline } from '@/phone/network'
import { prepare, push, start, top } from '@/phone/pages'
import { notify, onNoticeTap, onPush, startPushes } from '@/phone/push'
import { lockPortrait } from '@/phone/system'
import { userceshow } from '@/subjects/home/guide'
import { codeIn, listAddress } from '@/subjects/pushes/api'
import { goon, IMlogin, visitorLogin } from '@/subjects/session/enter'
import { sessionEnded } from '@/subjects/session/leave'
import { keepRenewed } from '@/subjects/session/renew'
import { findPages } from '@/routes'
import { resumeLogout } from '@/wire/logout'
import { onOtherMember, onSessionEnd, token } from '@/wire/session'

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

/** Once nothing has been scrolled for a second: what runs then may hold up a slow phone for a few frames. */
function whenCalm(run: () => void) {
  let timer: ReturnType<typeof setTimeout>
  const again = () => {
    clearTimeout(timer)
    timer = setTimeout(() => {
      removeEventListener('scroll', again, true)
      run()
    }, 1000)
  }
  addEventListener('scroll', again, { capture: true, passive: true })
  again()
}

/** Code that must come, though a phone may start without a network. */
const surely = <T>(load: () => Promise<T>): Promise<T> => load().catch(async () => (await pause(10_000), surely(load)))

export function launch() {
  if (location.pathname.length > 1) void findPages().catch(() => {}) // a page opened by its address
  onSessionEnd(sessionEnded)
  userceshow.set(true)
  void start('/pages/ad/init', untilReady)
  keepRenewed()
  onOtherMember(() => location.replace('/'))
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden && !isOnline()) toast('请检查网络连接')
  })
  // What the first screen doesn't need
  setTimeout(() => {
    void findPages().catch(() => {}) // the first tap tries again
    lockPortrait()
    resumeLogout()
    report('onLaunch', 'onLaunch-success')
    if (matchMedia('(any-pointer: fine)').matches)
      void surely(() => import('./mouse')).then(({ dragStrips }) => dragStrips())
    void surely(() => import('@/subjects/chat/client')).then(({ onKickedOut, onWanted }) => {
      onKickedOut(() => {
        toast('您的账号现可能在其他设备上登录')
        if (top()?.name !== 'login/index') void push('/pages/login/index')
      })
      onWanted(() => token.get() && IMlogin())
    })
    void surely(() => import('@/subjects/pushes/effects')).then(({ gopush, sendvoice }) => {
      onPush(message => {
        const code = codeIn(message.payload)
        if (!code) return
        notify({ title: message.title, text: message.content, payload: code, address: listAddress(code) })
        sendvoice(code)
      })
      onNoticeTap(gopush)
      startPushes()
    })
  }, 1500)
  // Most taps on the first screens open a shop: its page's code comes while one still looks around.
  setTimeout(() => whenCalm(() => prepare('/pages/shop/shopdetail')), 3000)
}
