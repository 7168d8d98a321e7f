/** WeChat as what tells who one is, and as the home of mini-programs. In a browser dialogs play it. */
import { alert, confirm } from './feedback'
import { coverApp } from './pages'
import { isInstalled } from './payapps'
import { settings } from '@/settings'

interface WeChatProfile {
  nickname: string
  avatar: string
}
/** Signs in with WeChat and reads the user's profile; undefined when that is refused or can't be done. */
export async function weChatProfile(): Promise<WeChatProfile | undefined> {
  if (!isInstalled('微信')) return undefined
  const text = `${settings.appName}申请获取您的微信昵称和头像`
  if (!(await confirm({ title: '微信', text, yes: '允许', no: '拒绝' }))) return undefined
  // What WeChat calls those who keep their own name to themselves
  return { nickname: '微信用户', avatar: `${settings.imageHost}/drawn/nobody/-.svg` }
}

/** Opens a mini-program over the app; settles when the user comes back from it. */
export async function openMiniProgram(program: { id: string; path: string; name: string }) {
  if (!isInstalled('微信')) return alert('当前环境不支持微信操作!')
  coverApp('wechat', true)
  await alert(`已打开“${program.name}”小程序，请在其中完成授权`, { title: '微信', yes: '返回' })
  return coverApp('wechat', false)
}
