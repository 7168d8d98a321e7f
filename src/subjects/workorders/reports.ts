/** Documents about finished orders: made by the back end, then shown or saved as the phone can. */
import { reports } from './api'
import { saveFile } from '@/phone/device'
import { during, toast } from '@/phone/feedback'
import { push, top } from '@/phone/pages'
import { platform } from '@/phone/system'
import { ask } from '@/wire/ask'

export async function openReport(kind: keyof typeof reports, orderIds: string[]) {
  const here = top()
  const address = (await during('生成中', ask(reports[kind], { orderId: orderIds }), true))?.imageList?.[0]
  if (!address || top() !== here) return // the user has gone on meanwhile
  if (platform() === 'android') return push('/pages/webVue/index', { pdfUrl: JSON.stringify(address) })
  toast((await saveFile(address)) ? '文档下载成功！' : '文档下载失败，请稍后再试')
}
