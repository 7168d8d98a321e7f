/** Versions of the app: their texts on the download host, and the pages that a phone is sent to for them. */
import { versionHistory } from '@/subjects/me/api'
import { settings } from '@/settings'
import { desk } from '../desk'
import { file, webPage } from '../hosts'
import { answer } from '../wire'
import { moment } from '../world/times'

const next = '1.1.0'
/**
 * Equal to the version in the settings as long as nothing new is out. The iOS text and the desk
 * both tell an update by that comparison.
 */
let published = settings.version
let forced = false
const notes = '首页打开更快\n扫一扫支持从相册选择\n修复预约时段偶尔不显示的问题'

// Given as a function, so the text follows what the desk has published. A forced update reads
// 1.1.0&1& and then the notes.
file('download', '/user/edition.txt', () => `${published}&${Number(forced)}&${notes}`)
file('download', '/user/editionIOS.txt', () => `${published}&${published !== settings.version}`)
export const downloadPage = webPage(
  `下载${settings.appName}`,
  `<p>网页版不用安装，重新打开就是最新版本。</p><p>演示环境没有安装包，正式环境会在这里提供下载。</p>`,
)
for (const page of ['app', 'store']) file('download', `/user/${page}.html`, downloadPage)

/**
 * Here history carries the version and versionNumber the text, as in the entry for a new version
 * below. The entries date from 33, 74, 115 and 156 days ago.
 */
const past = [
  [settings.version, '施工进度可以实时查看。\n接送车可以在手机上预约。\n修复部分机型无法上传图片的问题。'],
  ['0.9.2', '新增车友圈。\n地图上可以直接导航到店。'],
  ['0.9.0', '新增积分和每日签到。\n门店列表可以按评分排序。'],
  ['0.8.5', '首次开放预约到店和在线支付。'],
].map(([history = '', versionNumber = ''], k) => ({ history, versionNumber, time: moment(-(k * 41 + 33) * 1440) }))
answer(versionHistory, () =>
  published === next ? [{ history: next, versionNumber: notes, time: moment() }, ...past] : past,
)

/**
 * Withdrawing leaves out the second argument, which also lifts a forced update.
 */
const publish = (version: string, must = false) => {
  published = version
  forced = must
}
desk('应用版本', () => [
  {
    id: 'app',
    text: `已发布 ${published}${forced ? '，必须更新' : ''}`,
    steps:
      published === settings.version
        ? { 发布新版本: () => publish(next), 发布必须更新的版本: () => publish(next, true) }
        : { 撤回新版本: () => publish(settings.version) },
  },
])
