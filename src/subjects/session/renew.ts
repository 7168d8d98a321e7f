/** Keys and signatures run out after a while: they are fetched anew in time. */
import { isOnline } from '@/phone/network'
import { dialogs, relaunch, top } from '@/phone/pages'
import { token } from '@/wire/session'
import { goon } from './enter'

const lifetime = 3_000_000
let renewed = Date.now()

/** On an idle tab the entry page shows once more; whoever is at work isn't disturbed. */
function renew() {
  if (document.hidden || !isOnline() || Date.now() - renewed < lifetime) return
  renewed = Date.now()
  const page = top()
  if (page?.row.tab && !page.popups.length && !dialogs.length) void relaunch('/pages/ad/init')
  else if (token.get()) void goon().then(done => done || (renewed = 0)) // in a minute again
}
/** Timers rest while a phone sleeps, so the clock tells when it is time, also on return to the app. */
export function keepRenewed() {
  setInterval(renew, 60_000)
  document.addEventListener('visibilitychange', renew)
}
