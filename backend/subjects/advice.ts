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
import { lastOf, markRead } from '../messaging'
import { drawn } from '../pictures'
import { answer, pageOf, refuse, seed } from '../wire'
import { say } from '../world/chats'
import { metres, shops, type Shop } from '../world/shops'
import { staffOf } from '../world/staff'
import { moment } from '../world/times'
import { accountOf } from './chat'

/**
 * `by` holds the Member object itself, because `own` compares it by identity. `at` decides which
 * shop is nearest when a reply is sent from the desk. In a reply, `ofUse` is 0 until the member
 * rates it, then 1 or -1.
 */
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
// Null tells the page that it may go on; with the gate closed it gets the refusal text instead.
// The first entry on the desk below flips `open`.
answer(questionsOpen, () => (open ? null : refuse('附近暂无回答您问题的门店')))

/**
 * Where the seeded questions are asked from, and the fallback for a new question without usable
 * coordinates.
 */
const middle = { latitude: 30.5702, longitude: 104.0622 }
/**
 * Nearest first. A shop needs a plaque, since `shopQuestion` takes its picture from there, and
 * staff who could reply. `toSorted` works on a copy, so the shared list of shops keeps its order.
 */
const around = ({ at }: Pick<Asked, 'at'>) =>
  shops
    .filter(({ store }) => store.openShop === 1 && store.plaque && staffOf(store.id).length)
    .toSorted(
      (a, b) =>
        metres(at.latitude, at.longitude, a.store.latitude, a.store.longitude) -
        metres(at.latitude, at.longitude, b.store.latitude, b.store.longitude),
    )

/**
 * The chat account that speaks for a shop. Sending, the check for earlier messages and marking as
 * read must build the same name, or they would look at different chats.
 */
const accountFor = ({ store }: Shop) => `${store.id}_1`
/** The question shows who has replied; what the shop says stands in the chat with it. */
function reply(question: Asked, shop: Shop, words: string, minutes = 0, ofUse = 0) {
  question.replies.unshift({ shop, time: moment(minutes), ofUse })
  // The chat is shared by whatever the shop and the member talk about, so the title is quoted to
  // show which question this answers.
  const told = `您问的“${question.title}”：${words}`
  // `minutes` is an offset from now, negative for the past, while the chat is given whole seconds:
  // -60 becomes 3600 seconds ago.
  say(accountFor(shop), accountOf(question.by), told, Math.floor(Date.now() / 1000 + minutes * 60))
}

/**
 * The latest first. An empty photo means none was attached, and a row without a fourth entry stays
 * unanswered, as the first two do. A row's position also sets its age, its shop and its rating
 * below, so moving a row changes those too.
 */
const rows: [title: string, content: string, photo: string, reply?: string][] = [
  ['打火时有吱吱声，热车后消失', '早上第一次启动最明显，大概响十秒。朗逸 1.5L，四万公里。', '车内仪表'],
  ['前保险杠蹭掉一块漆，喷漆多少钱', '巴掌大，没有变形。', '刹车蹭漆'],
  ['空调吹出来有霉味', '', '', '多半是空调滤芯受潮，换滤芯加蒸发箱清洗就好，半小时左右。'],
  ['胎压报警但四个轮胎都正常', '复位以后过两天又亮。', '', '可能是有慢漏气，泡水查一下扎钉和气门嘴就知道了。'],
  ['高速上一百码方向盘抖', '八十以下没感觉。', '轮胎抖动', '这是动平衡的问题，四个轮子重新做一下，四十分钟。'],
  ['雨刮刮不干净，换胶条还是整支换', '', '', '骨架没变形换胶条就行，用了两年以上建议整支换。'],
  ['刹车踩下去有点软', '上周刚换过刹车油。', '', '多半是管路里有空气，请先别跑高速，过来重新排一次气。'],
  ['倒车影像有水汽', '', '', '摄像头密封圈老化了，拆下来烘干再打胶，不用换总成。'],
  ['玻璃升降器咔咔响', '左后门，升到一半。', '', '导轨缺油或者卡扣断了，拆门板看一下，卡扣不贵。'],
  ['机油多久检查一次比较好', '', '', '一个月拉一次油尺就够了，长途之前再看一次。'],
  ['钥匙没电能启动吗', '按键没反应，备用钥匙在老家。', '', '能，把钥匙贴着启动键再按。电池是 CR2032，来店免费换。'],
  ['底盘护板松了，有拖地声', '', '', '先慢点开，过来上两颗螺丝就好，不收费。'],
  ['大灯发黄能翻新吗', '六年的车，晚上照不远。', '夜色大灯', '可以，打磨后镀膜，一对大灯一个小时，能管两年。'],
]
seed(() => {
  const known = accountOf(demo)
  /** Who hasn't written to the member yet. */
  const shopsNear = around({ at: middle }).filter(shop => !lastOf(accountFor(shop), known))
  // Reversing the entries keeps each row's own index, so ages still fit, while `unshift` leaves
  // row 0 on top in the end.
  const oldestFirst = [...rows.entries()].toReversed()
  for (const [k, [title, content, photo, words]] of oldestFirst) {
    // Row 0 is 120 minutes old and each further row 31 hours and 13 minutes older. Row 2 gives -(2
    // * 31 + 2) * 60 - 26 = -3866.
    const minutes = -(k * 31 + 2) * 60 - k * 13
    // Without a photo, odd rows get '[]' and even ones an empty string, so pages meet both forms
    // of "no picture".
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
    asked.unshift(question)
    if (!words) continue
    // Rows take turns among the five nearest shops, so at least five must have passed the filter.
    // That list was made before the loop, so the chats begun here don't shorten it.
    const shop = shopsNear[k % 5]!
    // The reply comes 50 minutes after the question. Ratings go round by fours: row 3 gets -1, row
    // 4 gets 0, row 5 gets 1.
    reply(question, shop, words, minutes + 50, [0, 1, 0, -1][k % 4])
    // Otherwise the old replies would show up as unread messages.
    markRead(known, `C2C${accountFor(shop)}`)
  }
})

/**
 * `replies` and `at` stay behind; the detail answer adds the replies in its own form.
 */
const shown = ({ id, by, title, content, image, time }: Asked): ShopQuestion => ({
  ids: id,
  title,
  content,
  image,
  time: time.replace(' ', 'T'),
  userName: by.nickname,
  userImage: by.avatar,
})
const own = (user: Member) => asked.filter(({ by }) => by === user)
answer(shopQuestions, ({ user, fields: { state, pageSize } }) => {
  // State '1' asks for answered questions, any other value for those still waiting. The comparison
  // with 0 binds first, then the two booleans are compared.
  const found = own(user).filter(({ replies }) => replies.length > 0 === (state === '1'))
  return { records: pageOf(found, pageSize).map(shown), total: found.length }
})
// Title and content are searched as one string, and an empty search matches everything the member
// has asked.
answer(searchShopQuestions, ({ user, fields: { where, pageSize } }) =>
  pageOf(
    own(user).filter(({ title, content }) => (title + content).includes(where)),
    pageSize,
  ).map(shown),
)
/**
 * Looks among the member's own questions, so somebody else's id is refused just like a deleted
 * one.
 */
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
  // The latest reply of that shop, should it have written more than once.
  const reply = find(user, id).replies.find(({ shop }) => shop.store.id === storeId) ?? refuse('该回复已删除')
  // Both 1 and -1 count as rated here, so a rating can't be changed or taken back.
  if (reply.ofUse) refuse('您已评价过该回答')
  reply.ofUse = use ? 1 : -1
  return null
})
answer(askShops, ({ user, fields: { title, content, image, latitude, longitude } }) => {
  if (!user.phone) refuse('请先登录')
  if (!title) refuse('请填写标题')
  // An empty, unreadable or zero coordinate falls back to the middle, latitude and longitude
  // independently of each other.
  const at = { latitude: Number(latitude) || middle.latitude, longitude: Number(longitude) || middle.longitude }
  asked.unshift({ id: newId(), by: user, title, content, image, time: moment(), at, replies: [] })
  return null
})
answer(deleteShopQuestion, ({ user, fields: { id } }) => {
  // `find` refuses an unknown id before the splice; an index of -1 would remove the last question
  // instead.
  asked.splice(asked.indexOf(find(user, id)), 1)
  return null
})

// The gate offers the one step that changes its present state. A question leaves the desk with its
// first reply, which comes from the nearest shop that qualifies.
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
      steps: { 回复: () => reply(question, around(question)[0]!, '方便的话开过来看看，检查不收费。') },
    })),
])
