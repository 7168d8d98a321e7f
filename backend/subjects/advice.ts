/** Questions to the shops nearby, and what they reply. */
import {
  askShops,
  deleteShopQuestion,
  questionsOpen,
  rateReply,
  searchShopQuestions,
  shopQuestion,
  shopQuestions,
  type ShopQuestion,
} from '@/subjects/advice/api'
import { desk } from '../desk'
import { demo, newId, type Member } from '../members'
import { drawn } from '../pictures'
import { answer, pageOf, refuse } from '../wire'
import { metres, shops, type Shop } from '../world/shops'
import { moment } from '../world/times'

interface Asked {
  id: string
  by: Member
  title: string
  content: string
  image: string
  time: string
  at: { latitude: number; longitude: number }
  /** The latest first. */
  replies: { shop: Shop; time: string; ofUse: number }[]
}
/** The latest first. */
const asked: Asked[] = []
/** Whether shops nearby take questions. */
let open = true
answer(questionsOpen, () => (open ? null : refuse('附近暂无回答您问题的门店')))

const middle = { latitude: 30.5702, longitude: 104.0622 }
const around = ({ at }: Asked) =>
  shops
    .filter(({ store }) => store.openShop === 1 && store.plaque)
    .toSorted(
      (a, b) =>
        metres(at.latitude, at.longitude, a.store.latitude, a.store.longitude) -
        metres(at.latitude, at.longitude, b.store.latitude, b.store.longitude),
    )

const rows: [title: string, content: string, photo?: string][] = [
  ['打火时有吱吱声，热车后消失', '早上第一次启动最明显，大概响十秒。朗逸 1.5L，四万公里。', '车内仪表'],
  ['前保险杠蹭掉一块漆，喷漆多少钱', '巴掌大，没有变形。', '刹车蹭漆'],
  ['空调吹出来有霉味', ''],
  ['胎压报警但四个轮胎都正常', '复位以后过两天又亮。'],
  ['高速上一百码方向盘抖', '八十以下没感觉。', '轮胎抖动'],
  ['雨刮刮不干净，换胶条还是整支换', ''],
  ['刹车踩下去有点软', '上周刚换过刹车油。'],
  ['倒车影像有水汽', ''],
  ['玻璃升降器咔咔响', '左后门，升到一半。'],
  ['机油多久检查一次比较好', ''],
  ['钥匙没电能启动吗', '按键没反应，备用钥匙在老家。'],
  ['底盘护板松了，有拖地声', ''],
  ['大灯发黄能翻新吗', '六年的车，晚上照不远。', '夜色大灯'],
]
rows.forEach(([title, content, photo], k) => {
  const minutes = -(k * 31 + 2) * 60 - k * 13
  const question: Asked = {
    id: newId(),
    by: demo,
    title,
    content,
    image: photo ? drawn('photo', photo) : k % 2 ? '[]' : '',
    time: moment(minutes),
    at: middle,
    replies: [],
  }
  if (k > 1)
    question.replies.push({ shop: around(question)[k % 5]!, time: moment(minutes + 50), ofUse: [0, 1, 0, -1][k % 4]! })
  asked.push(question)
})

const shown = ({ id, by, title, content, image, time }: Asked): ShopQuestion => ({
  ids: id,
  title,
  content,
  image,
  time: time.replace(' ', 'T'),
  userName: by.nickname,
  userImage: by.avatar,
})
const page = (found: Asked[], pageSize: string) => ({
  records: pageOf(found, pageSize).map(shown),
  total: found.length,
})
const own = (user: Member) => asked.filter(({ by }) => by === user)
answer(shopQuestions, ({ user, fields: { state, pageSize } }) =>
  page(
    own(user).filter(({ replies }) => replies.length > 0 === (state === '1')),
    pageSize,
  ),
)
answer(searchShopQuestions, ({ user, fields: { where, pageSize } }) =>
  page(
    own(user).filter(({ title, content }) => (title + content).includes(where)),
    pageSize,
  ),
)
const find = (user: Member, id: string) => own(user).find(one => one.id === id) ?? refuse('该问题已删除')
answer(shopQuestion, ({ user, fields: { adviceId } }) => {
  const question = find(user, adviceId)
  const dtos = question.replies.map(({ shop: { store }, time, ofUse }) => ({
    times: time.replace(' ', 'T'),
    ofUse,
    dto: {
      storeId: store.id,
      storeName: store.name,
      storeImage: store.plaque.split(',')[0]!,
      latitude: store.latitude,
      longitude: store.longitude,
    },
  }))
  return { ...shown(question), dtos }
})
answer(rateReply, ({ user, fields: { id, storeId, use } }) => {
  const reply = find(user, id).replies.find(({ shop }) => shop.store.id === storeId) ?? refuse('该回复已删除')
  if (reply.ofUse) refuse('您已评价过该回答')
  reply.ofUse = use ? 1 : -1
  return null
})
answer(askShops, ({ user, fields: { title, content, image, latitude, longitude } }) => {
  if (!user.phone) refuse('请先登录')
  if (!title) refuse('请填写标题')
  const at = { latitude: Number(latitude) || middle.latitude, longitude: Number(longitude) || middle.longitude }
  asked.unshift({ id: newId(), by: user, title, content, image, time: moment(), at, replies: [] })
  return null
})
answer(deleteShopQuestion, ({ user, fields: { id } }) => {
  asked.splice(asked.indexOf(find(user, id)), 1)
  return null
})

desk('向门店提问', () => [
  {
    id: 'gate',
    text: open ? '附近门店接受提问' : '附近暂无门店接受提问',
    steps: open ? { 暂停: () => (open = false) } : { 恢复: () => (open = true) },
  },
  ...asked
    .filter(({ replies }) => !replies.length)
    .map(question => ({
      id: question.id,
      text: `${question.by.nickname}：${question.title}`,
      steps: { 回复: () => question.replies.unshift({ shop: around(question)[0]!, time: moment(), ofUse: 0 }) },
    })),
])
