/** The user's record, the device's push registration and the marks that follow every push. */
import { onUnmounted } from 'vue'
import { userDeviceSave, userThan } from '@/subjects/account/api'
import { getIMnum } from '@/subjects/chat/open'
import { codeIn } from '@/subjects/pushes/api'
import { removeBadge } from '@/subjects/pushes/effects'
import { reloadUser } from '@/subjects/account/user'
import { updateMyProfile } from '@/subjects/chat/client'
import { clientId, onPush } from '@/phone/push'
import { call } from '@/wire/ask'
import { logininfo } from '@/wire/session'

/** Ties this phone's pushes to the account, unless they are. */
async function upnews() {
  const token = clientId()
  const reply = await call(userThan)
  if (!reply.ok || reply.data?.token === token) return
  await call(userDeviceSave, { token, loginId: logininfo.get()?.loginId ?? '', edition: 0 })
}

async function getuserinfo() {
  const record = await reloadUser()
  if (record && record.identity !== 0) void updateMyProfile({ nick: record.nickname, avatar: record.avatar })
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
