/** The user's record, the device's push registration and the marks that follow every push. */
import { onUnmounted } from 'vue'
import { userDeviceSave, userThan } from '../../../api/account'
import { getIMnum } from '../../../common/chat'
import { removeBadge } from '../../../common/pushes'
import { reloadUser } from '../../../common/user'
import { updateMyProfile } from '../../../phone/messaging'
import { onShow } from '../../../phone/pages'
import { clientId, onPush, pushCode } from '../../../phone/push'
import { call } from '../../../wire/ask'
import { logininfo } from '../../../wire/session'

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

/** The listener hears the code of each push, after the record was asked for. */
export function useHomeUser(pushed: (code: string) => unknown) {
  void upnews()
  removeBadge()
  onShow(() => {
    void getuserinfo()
    void getIMnum()
  })
  onUnmounted(
    onPush(message => {
      void upnews()
      void getIMnum()
      void getuserinfo()
      pushed(pushCode(message))
    }),
  )
}
