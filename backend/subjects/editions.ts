/** Versions of the app: their texts on the download host, and the pages that a phone is sent to for them. */
import { settings } from '@/settings'
import { desk } from '../desk'
import { file, webPage } from '../hosts'

const next = '1.1.0'
let published = settings.version
let forced = false
const notes = '首页打开更快\n扫一扫支持从相册选择\n修复预约时段偶尔不显示的问题'

file('download', '/user/edition.txt', () => `${published}&${Number(forced)}&${notes}`)
file('download', '/user/editionIOS.txt', () => `${published}&${published !== settings.version}`)
for (const page of ['app', 'store'])
  file(
    'download',
    `/user/${page}.html`,
    webPage(
      `下载${settings.appName}`,
      `<p>网页版不用安装，重新打开就是最新版本。</p><p>演示环境没有安装包，正式环境会在这里提供下载。</p>`,
    ),
  )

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
