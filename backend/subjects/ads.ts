/** Advertisements of the launch screen and of the lists. */
import {
  adList,
  adRecords,
  clickAd,
  feedbackUser,
  openClick,
  openScreen,
  openScreenAd,
  visitAd,
  visitUser,
  type AdPlace,
  type ListAd,
  type OpenScreenAd,
} from '@/subjects/ads/api'
import { desk } from '../desk'
import { file } from '../hosts'
import { drawn } from '../pictures'
import { answer, answerAnyone, refuse } from '../wire'
import rain from '../world/rain.webm?inline'

const ad: OpenScreenAd = { id: '501', videoHeader: '/pictures/launch/rain.svg', link: '/web/campaign/rain.html' }
/**
 * Switched by the desk's step below; while false, openScreenAd refuses.
 */
let running = true
const seen = { shown: 0, tapped: 0 }

answerAnyone(openScreenAd, () => (running ? ad : refuse('暂无广告')))
// void drops the old count, so the reply carries no data.
answerAnyone(openScreen, () => void seen.shown++)
answerAnyone(openClick, () => void seen.tapped++)

// Built from the current state on each call, so it offers only the step that applies: stop while
// running, restart while stopped.
desk('开屏广告', () => [
  {
    id: ad.id,
    text: `${running ? '投放中' : '已停止'}，展示 ${seen.shown} 次，点击 ${seen.tapped} 次`,
    steps: running ? { 停止投放: () => (running = false) } : { 重新投放: () => (running = true) },
  },
])

// The inlined import is a data URL; the base64 after its comma is decoded once, at load.
file('pictures', '/ads/rain.webm', Buffer.from(rain.split(',')[1]!, 'base64'), 'video/webm')

let last = 510
/**
 * The id raises last first, and the figures below it use the raised value. The first advertisement
 * gets id 511, 3577 visits, 71 clicks and 31 praises.
 */
const listed = (place: AdPlace, title: string, picture: string, source: string, target: string): [AdPlace, ListAd] => [
  place,
  {
    id: String(++last),
    title,
    mode: 0,
    videoHeader: picture,
    link: target,
    jump: target,
    source,
    visitSize: last * 7,
    click: last - 440,
    praise: last - 480,
  },
]
const rainPage = '/web/campaign/rain.html'
const check = drawn('banner', '秋季体检周', '12 项检查，立等可取')
const trip = drawn('banner', '长途出发前', '一张清单带走')
const rainy = drawn('banner', '雨季出行', '先看这三处')
const ads = [
  listed('列表广告', '秋季体检周，到店免费查', check, '云岭轮胎', '/pages/shop/newshoplist'),
  listed('列表广告', '雨天刹车距离会变长多少？', drawn('banner', '雨天慢行'), '平安出行公益', rainPage),
  listed('列表广告', '长途出发前，先看这五处', trip, '途安救援', rainPage),
  listed('广场广告', '老车焕新季，抛光镀晶一次做', drawn('service', '抛光'), '云岭轮胎', rainPage),
  listed('广场广告', '新能源车也要换的三种油液', drawn('service', '机油'), '途安救援', rainPage),
  listed('店内广告', '雨季出行，先看这三处', rainy, '云岭轮胎', rainPage),
]
// Turns the second and the sixth entry into videos: link becomes the film while jump still leads
// to the page. The positions are fixed, so inserting or reordering entries above moves this to
// other advertisements.
for (const k of [1, 5]) Object.assign(ads[k]![1], { mode: 1, link: '/pictures/ads/rain.webm' })

// pageSize is compared as text. Any value but 1 gets an empty list, so the same advertisements are
// not repeated further on.
answer(adList, ({ fields: { type, pageSize } }) =>
  pageSize === '1' ? ads.filter(([place]) => place === type).map(([, ad]) => ad) : [],
)
answer(adRecords, ({ fields: { pageSize } }) =>
  pageSize === '1' ? ads.filter(([place]) => place === '列表广告').map(([, ad]) => ad) : [],
)

const find = (id: string | undefined) => ads.find(([, ad]) => ad.id === id)?.[1]
/**
 * Counts a view and replies with nothing; an unknown id is ignored.
 */
const watched = ({ fields: { id } }: { fields: { id?: string } }) => {
  const ad = find(id)
  if (ad) ad.visitSize++
}
answer(visitAd, watched)
answer(visitUser, watched)
// Reports of the launch advertisement arrive here too.
answerAnyone(clickAd, ({ fields: { id } }) => {
  // Listed ids start at 511, so the launch advertisement's 501 is not found and its tap goes to
  // the seen counter.
  const ad = find(id)
  if (ad) ad.click++
  else seen.tapped++
})
/**
 * One reason per advertisement: a later report replaces the earlier one.
 */
const reasons = new Map<string, string>()
// When reason and title are equal the text is stored once; otherwise the title goes in front, as
// title：reason.
answer(feedbackUser, ({ fields: { id, reason, title } }) => {
  if (!find(id)) refuse('广告已下线')
  reasons.set(id, reason === title ? reason : `${title}：${reason}`)
})

// Reads the live counters, so the figures include the starting numbers given by listed.
desk('列表广告', () =>
  ads.map(([place, { id, title, visitSize, click }]) => ({
    id,
    text: `${place}：${title}\n展示 ${visitSize} 次，点击 ${click} 次${reasons.has(id) ? `；${reasons.get(id)}` : ''}`,
  })),
)
