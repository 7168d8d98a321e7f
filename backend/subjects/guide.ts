/** What the first start shows, and the small pages of the web host around it. */
import { file, webPage } from '../hosts'
import { picture } from '../picture'

const slides: [title: string, words: string, thing: string][] = [
  ['附近好店，一眼看到', '按距离、评分和车型挑选养车店', '门店'],
  ['价格透明，先看再买', '服务、套餐、商品明码标价', '洗车'],
  ['预约到店，不用排队', '选好时间，到店即做', '快修'],
  ['施工进度，随时掌握', '每一步都有照片和确认', '保养'],
  ['会员权益，越用越省', '优惠券、积分和 VIP 卡都在这里', '会员'],
]
const centred = 'text-anchor="middle" font-family="PingFang SC,Noto Sans CJK SC,sans-serif"'
/** A picture that stands alone on any screen: a drawing on a warm round, with a line and a half of words. */
function poster(title: string, words: string, thing: string, more = '') {
  const drawing = picture('icon', thing).replace('<svg ', '<svg x="185" y="260" width="380" height="380" ')
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 750 1334"><rect width="750" height="1334" fill="#fff"/><circle cx="375" cy="450" r="290" fill="#fff4f1"/>${drawing}<text x="375" y="850" font-size="52" font-weight="700" fill="#333" ${centred}>${title}</text><text x="375" y="920" font-size="31" fill="#666" ${centred}>${words}</text>${more}</svg>`
}

slides.forEach(([title, words, thing], index) => {
  const dots = slides
    .map((_, k) => {
      const x = 305 + k * 28 + (k > index ? 16 : 0)
      return `<rect x="${x}" y="1000" width="${k === index ? 28 : 12}" height="12" rx="6" fill="${k === index ? '#fe5e42' : '#e0d5d0'}"/>`
    })
    .join('')
  const way =
    index === slides.length - 1
      ? `<rect x="175" y="1100" width="400" height="88" rx="44" fill="#d6371d"/><text x="375" y="1156" font-size="36" font-weight="600" fill="#fff" ${centred}>立即体验</text>`
      : `<rect x="600" y="-50" width="110" height="56" rx="28" fill="#00000012"/><text x="655" y="-12" font-size="27" fill="#666" ${centred}>跳过</text>`
  // Somewhat lower: nothing stands under the words but on the last one
  const slide = poster(title, words, thing, dots + way).replace('0 0 750 1334', '0 -110 750 1334')
  file('web', `/start/user/start${index + 1}.png`, slide, 'image/svg+xml')
})
// The launch advertisement fills the screen, whatever its shape.
file(
  'pictures',
  '/launch/rain.svg',
  poster('雨季安全出行', '轮胎、雨刮、灯光，到店免费检查', '雨刮')
    .replace('0 0 750 1334', '0 -160 750 1624')
    .replace('<rect width="750" height="1334" fill="#fff"/>', '<path fill="#ffe6df" d="M0-160h750v1624H0z"/>'),
)

file(
  'web',
  '/html/user_guide.html',
  webPage(
    '使用手册',
    `<h2>找店</h2><p>在“养车”里按距离、车型或综合排序查看附近门店，点开门店可以看到营业时间、服务和评价。</p>
<h2>下单</h2><p>服务、套餐和商品都可以直接购买，支持支付宝和微信支付。购买后在“我的”里查看。</p>
<h2>预约</h2><p>选择日期和时段，门店接受后会通知您。请在预约时间内到店。</p>
<h2>施工</h2><p>车辆检查和施工完成后需要您确认。增加的项目先确认，再施工。</p>`,
  ),
)
file('web', '/pagesPng/me/after.html', webPage('待开放', '<p>这个功能正在准备中，敬请期待。</p>'))
file('web', '/', webPage('养车', '<p>欢迎使用。</p>'), 'text/html; charset=utf-8')
file(
  'web',
  '/campaign/rain.html',
  webPage(
    '雨季安全出行',
    `<img src="/pictures/drawn/banner/${encodeURIComponent('雨季安全出行')}.svg" alt=""><p>活动期间，到店免费检查轮胎花纹、雨刮和灯光。</p><ul><li>轮胎花纹深度与胎压</li><li>雨刮清洁度</li><li>前后灯光</li></ul>`,
  ),
)
