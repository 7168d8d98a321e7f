/** What friends have shared: a share text or a shop link on the clipboard becomes a card over the home. */
import { ref, shallowRef } from 'vue'
import { readShareText, sharedThing, shareInfo, storeInfo, type ShareData } from '../../../api/shares'
import { useBusy } from '../../../common/busy'
import { peekClipboard, writeClipboard } from '../../../phone/device'
import { onHide, onShow, usePage } from '../../../phone/pages'
import { call } from '../../../wire/ask'
import type { HomePopups } from './usePopups'

export function useShare({ offer }: HomePopups) {
  const shareData = shallowRef<ShareData>()
  const shearPlateShow = ref(false)
  function show(shared: ShareData | undefined) {
    if (!shared) return
    shareData.value = shared
    offer('share', () => (shearPlateShow.value = true))
  }
  async function getClipboard(shareId: string) {
    const reply = await call(shareInfo, { shareId })
    if (reply.ok) show(sharedThing(reply.data))
  }
  async function getShearPlateStore(storeId: string) {
    const reply = await call(storeInfo, storeId)
    if (reply.ok) show({ ...reply.data, shareType: 6 })
  }

  /** False for a text that names nothing shared. */
  function follow(text: string) {
    const { shareId, storeId } = readShareText(text)
    if (shareId) void getClipboard(shareId)
    if (storeId) void getShearPlateStore(storeId)
    return !!(shareId || storeId)
  }
  const { run: check } = useBusy(async () => {
    if (follow(await peekClipboard())) await writeClipboard('') // one text gives one card
  })
  if (usePage().isOnTop()) void check()
  onShow(check)
  onHide(() => (shearPlateShow.value = false))
  return { shareData, shearPlateShow, follow }
}
