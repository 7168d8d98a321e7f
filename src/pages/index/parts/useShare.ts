/** What friends have shared: a share text or a shop link on the clipboard becomes a card over the home. */
import { ref, shallowRef } from 'vue'
import { readShareText, sharedThing, shareInfo, storeInfo, type ShareData } from '@/subjects/shares/api'
import { useBusy } from '@/kit/busy'
import { peekClipboard, writeClipboard } from '@/phone/device'
import { onHide, onShow, usePage } from '@/phone/pages'
import { call, type Reply } from '@/wire/ask'
import type { HomePopups } from './usePopups'

const gone = '分享已失效'

export function useShare({ offer }: HomePopups) {
  const shareData = shallowRef<ShareData>()
  const shearPlateShow = ref(false)
  /** "" once the card is due, else why there is none. */
  function show({ code, message }: Reply<unknown>, shared: ShareData | undefined) {
    if (!shared) return code ? gone : message
    shareData.value = shared
    offer('share', () => (shearPlateShow.value = true))
    return ''
  }
  async function getClipboard(shareId: string) {
    const reply = await call(shareInfo, { shareId })
    return show(reply, reply.ok ? sharedThing(reply.data) : undefined)
  }
  async function getShearPlateStore(storeId: string) {
    const reply = await call(storeInfo, storeId)
    return show(reply, reply.ok ? { ...reply.data, shareType: 6 } : undefined)
  }

  /** False for a text that names nothing shared. `failed` hears why something can't be shown. */
  function follow(text: string, failed: (why: string) => unknown) {
    const { shareId, storeId } = readShareText(text)
    const found = [shareId && getClipboard(shareId), storeId && getShearPlateStore(storeId)].filter(Boolean)
    void Promise.all(found).then(reasons => {
      const why = reasons.find(Boolean)
      if (why) failed(why)
    })
    return found.length > 0
  }
  /** Taken from the clipboard, but no answer came: the next show asks again. */
  let owed = ''
  const { run: check } = useBusy(async () => {
    const copied = await peekClipboard()
    const take = (text: string) => follow(text, why => (owed = why === gone ? '' : text))
    const last = owed
    owed = ''
    if (take(copied))
      await writeClipboard('') // one text gives one card
    else take(last)
  })
  if (usePage().isOnTop()) void check()
  onShow(check)
  onHide(() => (shearPlateShow.value = false))
  return { shareData, shearPlateShow, follow }
}
