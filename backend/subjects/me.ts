/** What members say of themselves, the activities on their own tab, and the web pages that belong to it. */
import { listCooperations, updateIntroduction, updateLogo, userInfoNick } from '@/subjects/me/api'
import { settings } from '@/settings'
import { file, webPage } from '../hosts'
import { memberOf, type Member } from '../members'
import { drawn } from '../pictures'
import { answer, pageOf, refuse } from '../wire'
import { day, shops } from '../world/shops'

/**
 * An account without a phone counts as not signed in. The three handlers below call this before
 * they change anything, for its refusal alone, and leave the phone it returns unused.
 */
const own = (user: Member) => user.phone ?? refuse('请先登录')
answer(userInfoNick, ({ user, body }) => {
  own(user)
  if (/客服|官方/.test(body)) refuse('昵称含有不能使用的词')
  user.nickname = body
  return null
})
answer(updateIntroduction, ({ user, body }) => {
  own(user)
  user.introduction = body
  return null
})
answer(updateLogo, ({ user, body }) => {
  own(user)
  if (!/^(https?:\/)?\//.test(body)) refuse('图片地址有误')
  user.avatar = body
  return null
})

/**
 * The ids follow the order of the rows, 7001 for the first and 7007 for the last, and the web page
 * below finds its activity by them. A new row belongs at the end, or links to the others would
 * lead to a different activity.
 */
const activities = [
  ['周三洗车日', '洗车', '指定门店洗车立减十元'],
  ['轮胎安心季', '轮胎', '免费测胎压、查花纹'],
  ['空调清洁周', '空调', '换滤芯送管道消毒'],
  ['电瓶体检', '电瓶', '两分钟测出还能用多久'],
  ['雨季出行包', '雨刮', '雨刮、玻璃水、除雾剂一次备齐'],
  ['自驾前检查', '保养', '十八项检查，当场给结果'],
  ['车漆护理日', '抛光', '抛光打蜡一起做更省'],
].map(([name = '', picture = '', describes = ''], k) => ({
  id: String(7001 + k),
  image: drawn('service', picture),
  name,
  describes,
}))
answer(listCooperations, ({ fields: { pageSize } }) => pageOf(activities, pageSize, 4))

const type = 'text/html; charset=utf-8'
/** Only a signed-in member takes part; the shops are those of the place that the app names. */
file(
  'web',
  '/cooperation/index.html',
  query => {
    // A request without `cooId` gives null here, which equals no id, so it ends at the same page
    // as an activity that is gone.
    const activity = activities.find(({ id }) => id === query.get('cooId'))
    if (!activity) return webPage('活动已结束', '<p>去看看其他精选活动吧。</p>')
    const city = (query.get('city') ?? '').replace(/市$/, '')
    // Every name starts with the empty string, so without a city the first three open shops of the
    // whole country would be listed. The hyphen takes its place to leave the list empty, and the
    // page then asks for another city.
    const near = shops.filter(({ store }) => store.openShop === 1 && store.city.startsWith(city || '-')).slice(0, 3)
    const places = near.map(({ store }) => `<li>${store.name}，${store.address}</li>`).join('')
    // Without a token, or with one that belongs to nobody, there may be no member at all. That
    // case and a member without a phone both get the words about signing in.
    const member = memberOf(query.get('token') ?? '')
    return webPage(
      activity.name,
      `<img src="${activity.image}" alt=""><p>${activity.describes}，${day(20).slice(0, 10)} 前有效。</p>
<h2>参加门店</h2>${places ? `<ul>${places}</ul>` : '<p>您所在的城市还没有参加的门店，点右上角换一个地方看看。</p>'}
<p>${member?.phone ? '到店后扫描柜台上的活动码即可参加。' : '登录后才能参加。'}</p>
<button onclick="parent.postMessage([{action:'message'}],'*')">扫活动码</button>`,
    )
  },
  type,
)
file(
  'web',
  '/pagesPng/me/meInfo.html',
  webPage(
    '关于我们',
    `<img src="${drawn('banner', '养车不用愁', '附近好店，价格透明')}" alt=""><p>${settings.appName}帮车主找到附近靠谱的养车门店：先看价格和评价，再预约到店，施工进度随时可查。</p><h2>联系我们</h2><p>客服电话 ${settings.servicePhone}，每天 9:00 至 21:00。</p>`,
  ),
)
