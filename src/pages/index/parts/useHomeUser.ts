/** The user's record, the device's push registration and the marks that follow every push. */
import { onUnmounted } from 'vue'
import { getIMnum } from '@/subjects/chat/open'
import { codeIn } from '@/subjects/pushes/api'
import { removeBadge } from '@/subjects/pushes/effects'
import { reloadUser } from '@/subjects/account/user'
import { upnews } from '@/subjects/session/enter'
import { onPush } from '@/phone/push'

async function getuserinfo() {
  const record = await reloadUser()
  if (!record || record.identity === 0) return
  const profile = { nick: record.nickname, avatar: record.avatar }
  // The home's first screen doesn't need its code
  void import('@/subjects/chat/client').then(({ updateMyProfile }) => updateMyProfile(profile)).catch(() => {})
}

/** What every show and every push brings up to date; the listener hears the code of a push after that. */
export function useHomeUser(pushed: (code: string) => unknown) {
  removeBadge()
  function refresh() {
    void getIMnum()
    void getuserinfo()
  }
  onUnmounted(
    onPush(message => {
      void upnews()
      refresh()
      pushed(codeIn(message.payload))
    }),
  )
  return { upnews, refresh }
}
