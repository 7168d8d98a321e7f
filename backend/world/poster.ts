/** The long picture about the new users' coupons, 750 x 3960. */
import { picture } from '../picture'

/**
 * y is the baseline of the words. They go into the markup unescaped, so a < or & in them would
 * break the picture.
 */
const text = (x: number, y: number, size: number, fill: string, words: string, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${fill}" ${more}>${words}</text>`
const box = (x: number, y: number, width: number, height: number, radius: number, fill: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`
/**
 * Sets place and size on the icon's own svg tag. Markup without '<svg ' and its space would come
 * back unchanged and unplaced.
 */
const icon = (name: string, x: number, y: number, size: number) =>
  picture('icon', name).replace('<svg ', `<svg x="${x}" y="${y}" width="${size}" height="${size}" `)
const middle = 'text-anchor="middle"'
const bold = 'font-weight="700"'
const heading = (y: number, words: string) => text(375, y, 48, '#333', words, `${middle} ${bold}`)

const coupons = [
  ['10', '洗车券', '满50元可用'],
  ['30', '保养券', '满150元可用'],
  ['20', '工时券', '满100元可用'],
  ['50', '通用券', '用积分兑换'],
] as const
/** The app lays its buttons over those in the picture. */
const buttons = [1162, 1342, 1526, 1712]
/**
 * y is the top of the button, and the card is hung around it: 46 above, 62 of button and 46 below
 * make its 154. A fifth coupon needs a fifth number in buttons, or its places become NaN.
 */
const ticket = ([money, name, limit]: (typeof coupons)[number], k: number) => {
  const y = buttons[k]!
  return [
    box(40, y - 46, 670, 154, 20, '#fff'),
    text(76, y + 52, 36, '#d0311a', '￥', bold) + text(112, y + 52, 72, '#d0311a', money, bold),
    text(252, y + 22, 34, '#333', name, bold) + text(252, y + 70, 27, '#666', limit),
    box(526, y, 152, 62, 31, '#d0311a') + text(602, y + 42, 29, '#fff', '去领取', `${middle} ${bold}`),
  ].join('')
}
const steps = [
  ['会员', '注册登录', '新人券一次领齐'],
  ['门店', '选一家附近的店', '价格和评价都看得到'],
  ['洗车', '付款时自动抵扣', '到店出示订单即可'],
]
const works = ['洗车', '保养', '补胎', '美容', '四轮定位', '快修']
const rules = [
  '每位新用户限领一次，券自领取起90天内有效。',
  '每单限用一张，可与门店优惠券同时使用。',
  '退款后，未过期的券会退回“优惠券”。',
]

/**
 * Put together once, on loading. What comes later is painted over what came before, so the
 * background goes first and a box precedes its words. The places are fixed: a fourth step would
 * end at 2784 and run into the heading at 2730, and a fourth rule would have its baseline at 3800,
 * below the box that ends at 3780.
 */
export const poster = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 750 3960" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif"><defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="#fe5e42"/><stop offset=".3" stop-color="#ffb59f"/><stop offset=".5" stop-color="#ffdfd5"/></linearGradient></defs>${[
  '<path fill="url(#a)" d="M0 0h750v3960H0z"/>',
  text(375, 260, 104, '#fff', '新人专享礼', `${middle} ${bold}`),
  text(375, 336, 38, '#fff', '注册即领，到店就能用', middle),
  '<circle cx="375" cy="710" r="270" fill="#fff" opacity=".5"/>',
  icon('会员', 195, 530, 360),
  ...coupons.map(ticket),
  heading(1990, '三步用上'),
  ...steps.map(([thing, title, words], k) => {
    const y = 2050 + k * 190
    return (
      box(40, y, 670, 164, 20, '#fff') +
      icon(thing!, 76, y + 27, 110) +
      text(226, y + 74, 35, '#333', `${k + 1}. ${title}`, bold) +
      text(226, y + 122, 28, '#666', words!)
    )
  }),
  heading(2730, '这些项目都能用'),
  box(40, 2780, 670, 500, 20, '#fff'),
  ...works.map((name, k) => {
    const [x, y] = [70 + (k % 3) * 210, 2820 + Math.floor(k / 3) * 230]
    return icon(name, x + 35, y, 120) + text(x + 95, y + 170, 30, '#333', name, middle)
  }),
  heading(3400, '活动规则'),
  box(40, 3450, 670, 330, 20, '#fff'),
  ...rules.map((rule, k) => text(76, 3530 + k * 90, 28, '#666', `${k + 1}. ${rule}`)),
].join('')}</svg>`
