/** What friends have shared: a share text or a shop link on the clipboard becomes a card over the home. */
import { ref, shallowRef } from 'vue'
import { readShareText, sharedThing, shareInfo, storeInfo, type ShareData } from '@/subjects/shares/api'
import { useBusy } from '@/kit/busy'
import { peekClipboard, writeClipboard } from '@/phone/device'
import { onHide, onShow, usePage } from '@/phone/pages'
import { call } from '@/wire/ask'
import type { HomePopups } from './usePopups'

export function useShare({ offer }: HomePopups) {
  const shareData = shallowRef<ShareData>()
  const shearPlateShow = ref(false)
  function show(shared: ShareData | undefined) {
    if (!shared) return false
    shareData.value = shared
    offer('share', () => (shearPlateShow.value = true))
    return true
  }
  async function getClipboard(shareId: string) {
    const reply = await call(shareInfo, { shareId })
    return show(reply.ok ? sharedThing(reply.data) : undefined)
  }
  async function getShearPlateStore(storeId: string) {
    const reply = await call(storeInfo, storeId)
    return show(reply.ok ? { ...reply.data, shareType: 6 } : undefined)
  }

  /** False for a text that names nothing shared. `gone` hears of what can't be shown any more. */
  function follow(text: string, gone = () => {}) {
    const { shareId, storeId } = readShareText(text)
    const found = [shareId && getClipboard(shareId), storeId && getShearPlateStore(storeId)].filter(Boolean)
    void Promise.all(found).then(shown => shown.includes(false) && gone())
    return found.length > 0
  }
  const { run: check } = useBusy(async () => {
    if (follow(await peekClipboard())) await writeClipboard('') // one text gives one card
  })
  if (usePage().isOnTop()) void check()
  onShow(check)
  onHide(() => (shearPlateShow.value = false))
  return { shareData, shearPlateShow, follow }
}
