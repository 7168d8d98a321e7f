/** Banners by their type, the campaign pages they lead to, and the named lists that the platform keeps. */
import { typeInfo, userBanner, type Banner } from '@/subjects/banners/api'
import { settings } from '@/settings'
import { file, webPage } from '../hosts'
import { drawn } from '../pictures'
import { answer } from '../wire'

const campaign = (path: string, title: string, words: string, points: string[]) =>
  file(
    'web',
    path,
    webPage(
      title,
      `<img src="${drawn('banner', title, words)}" alt=""><p>${words}</p><ul>${points.map(point => `<li>${point}</li>`).join('')}</ul>`,
    ),
  )
campaign('/campaign/autumn.html', '秋季爱车体检', '12项检查，到店免费做', [
  '机油、冷却液、刹车油和玻璃水',
  '刹车片厚度与轮胎花纹',
  '电瓶电压与灯光',
  '检查后当场出具报告，是否施工由您决定',
])
campaign('/campaign/wash.html', '常洗常新', '下单即赠洗车积分', [
  '活动期间每笔养车订单都有积分',
  '积分可以在“我的积分”中兑换',
  '未使用的订单退款后，对应积分收回',
])
campaign('/campaign/tyre.html', '轮胎安心季', '买两条送四轮定位', [
  '限标注“轮胎”的商品',
  '到店安装时一并完成定位',
  '定位报告可在订单中查看',
])

let last = 0
/** `strip` is the low shape, `banner` the high one. */
export const banner = (shape: 'strip' | 'banner', title: string, words: string, url: string): Banner => ({
  id: String(700 + ++last),
  image: drawn(shape, title, words),
  url,
  res: title,
})
const page = (name: string) => `${settings.webHost}/campaign/${name}.html`

/** Each subject adds the types that its pages ask for. */
export const banners = new Map<string, Banner[]>([
  [
    'Home',
    [
      banner('strip', '雨季安全出行', '轮胎雨刮免费检查', page('rain')),
      banner('strip', '新人专享券', '首次到店立减', '/pages/shop/coupon'),
      banner('strip', '邀友同行', '邀请好友一起养车', '../user/extension/share'),
      banner('strip', '附近活动', '看看身边门店在办什么', '/pages/plus/rules?id=2'),
    ],
  ],
  [
    'HomePush',
    [
      banner('banner', '秋季爱车体检', '12项检查，到店免费做', page('autumn')),
      banner('banner', '轮胎安心季', '买两条送四轮定位', page('tyre')),
      banner('banner', '活动中心', '好券好价都在这里', '/pages/active/activecenter/centerindex'),
    ],
  ],
  [
    'Payment',
    [
      banner('strip', '常洗常新', '下单即赠洗车积分', page('wash')),
      banner('strip', '轮胎安心季', '买两条送四轮定位', page('tyre')),
    ],
  ],
])
answer(userBanner, ({ fields: { type } }) => banners.get(type) ?? [])

/** Entries of the lists that pages ask for by a scene's name. */
export const scenes = new Map<string, string[]>([['baidu', ['gcj02']]])
answer(typeInfo, ({ fields: { scene } }) => (scenes.get(scene) ?? []).map((type, k) => ({ id: `${scene}${k}`, type })))
