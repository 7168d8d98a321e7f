/** What a hosted page may have the app do. */
import type { WebPageMessage } from './hosted'
import { saveFile, share } from '@/phone/device'
import { toast } from '@/phone/feedback'
import { webAddress } from '@/phone/web'
import { settings } from '@/settings'
import { token } from '@/wire/session'

/** Takes a picture as a data address. */
export async function savePicture(url: string) {
  const picture = Object.assign(new Image(), { src: url.startsWith('data:image/') ? url : '' })
  const whole = await picture.decode().then(
    () => true,
    () => false,
  )
  const saved = whole && (await saveFile(url, `${Date.now()}.png`))
  toast(saved ? '图片保存成功' : '图片保存失败')
}
export async function shareAddress({ extendUrl = '' }: WebPageMessage) {
  // Pages share their own address, in which the app has told them the session
  const link = webAddress(extendUrl).replaceAll(token.get(), '')
  const thumbnail = `${settings.imageHost}/appimg/20220414/1.png`
  if (link) await share({ title: '分享好友', summary: '我给你分享了一个好友！！！！', link, thumbnail })
}
