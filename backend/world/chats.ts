/** What is written in the demo world: chats with shops, their people and friends, and three groups. */
import type { CardMessage, ImAccountId } from '@/subjects/chat/api'
import { demo, newId, other } from '../members'
import { announce, conversationsOf, deliver, groups, markRead, pin, withdraw, type Group } from '../messaging'
import { drawn } from '../pictures'
import { accountOf, addFriend, friendRequests } from '../subjects/chat'
import { notices } from '../subjects/contacts'
import { works } from '../subjects/workorders'
import { seed } from '../wire'
import { person, type Person } from './people'
import { shops } from './shops'
import { staffOf } from './staff'
import { moment } from './times'

/**
 * In seconds, because messages carry Unix times in seconds; moment() in the same world takes
 * minutes.
 */
const minute = 60
const hour = 60 * minute
const day = 24 * hour
/**
 * The Unix time in whole seconds, that many seconds before now.
 */
const ago = (seconds: number) => Math.floor(Date.now() / 1000) - seconds

/**
 * Each person is made once here and shared by chats, groups and requests. The key is merely the
 * name used in this code: 果果 is made with the name 果果妈妈.
 */
export const people = {
  小米: person('小米', '新手司机，第一辆车是海豚'),
  老唐: person('老唐', '跑了六年川藏线'),
  阿哲: person('阿哲', '周末都在洗车'),
  苏打: person('苏打', ''),
  大刘: person('大刘', '朗逸 1.5L 七年车主'),
  果果: person('果果妈妈', '接娃专用车'),
  青柠: person('青柠', '喜欢研究油耗'),
  贺兰: person('贺兰', '改装只做合法的'),
  渝生: person('渝生', ''),
  九月: person('九月'),
}
const idOf = (who: Person) => accountOf(who)
/** Friends who have nothing to say at present. */
const quiet = ['阿宽', '梅子', '大鹏', '小鱼', '老魏', '木子', '晓晓', '阿杰', '西风漫步在318国道的日子', '小贝'].map(
  name => person(name),
)

/** A card as its record's JSON text. */
export const card = (data: string, record?: object, description?: string): CardMessage => ({
  data,
  ...(description !== undefined && { description }),
  ...(record && { extension: JSON.stringify(record) }),
})
/**
 * The kinds are told apart by their keys: data makes a card, url with second a sound, and url
 * alone a picture.
 */
type Words = string | CardMessage | { url: string } | { url: string; second: number }
/** Says something one-to-one. Who writes has read what was written before. */
export const say = (from: ImAccountId, to: ImAccountId, words: Words, time?: number) => {
  // Marks the writer's side only. A chat that ends with the other person's words therefore stays
  // unread for the demo member, which the seed at the end relies on.
  markRead(from, `C2C${to}`)
  const head = { from, to, conversationType: 'C2C', time } as const
  if (typeof words === 'string') return deliver({ ...head, type: 'TIMTextElem', payload: { text: words } })
  if ('data' in words) return deliver({ ...head, type: 'TIMCustomElem', payload: words })
  // Has to come before the picture: a sound has a url too, and would otherwise be delivered as an
  // image.
  if ('second' in words) return deliver({ ...head, type: 'TIMSoundElem', payload: words })
  return deliver({ ...head, type: 'TIMImageElem', payload: words })
}
/** A chat told from its beginning: how long ago it began, and then who says what after how many seconds. */
function talk(them: ImAccountId, began: number, lines: [after: number, who: 'me' | 'them', words: Words][]) {
  const me = accountOf(demo)
  let time = ago(began)
  // Gives back the delivered messages in the order of the lines, so that a caller can pick one by
  // its index.
  return lines.map(([after, who, words]) => {
    time += after
    return who === 'me' ? say(me, them, words, time) : say(them, me, words, time)
  })
}
const photo = (kind: string, name: string) => ({ url: drawn(kind, name) })

/** Earlier visits: enough to read back for a while. */
const visits: [project: string, question: string, reply: string][] = [
  ['空调滤芯', '最近开空调有股味道，是滤芯的问题吗？', '多半是滤芯受潮了，到店我们拆开给您看，能用就不换。'],
  ['轮胎换位', '朗逸跑了一万公里，轮胎要换位吗？', '可以换了，前后对调，顺便做个动平衡，四十分钟左右。'],
  ['洗车', '今天下雨还洗车吗？', '洗的，我们是室内工位。雨停了再过来也行，工位给您留着。'],
  ['玻璃水', '玻璃水冬天要换防冻的吗？', '成都市区用普通的就行，要上高原再换零下 25 度的。'],
  ['保险杠划痕', '保险杠蹭了一道，能抛掉吗？', '看照片没有伤到底漆，抛光就能去掉，不用补漆。'],
  ['电瓶检测', '早上打火有点慢', '电瓶三年了吧？免费给您测一下，电压低于 12.2 再考虑换。'],
]

/**
 * Fills the chat with the first shop and returns the shop's account. The product and the order in
 * it come from the demo world itself and are left out, with the replies to them, where there are
 * none.
 */
function shopChat() {
  const { store } = shops[0]!
  // A shop's account is its store id with "_1"; a staff member's is the worId with "_2".
  const shop = `${store.id}_1`
  // The visits begin 70, 59, 48, 37, 26 and 15 days ago. Each lasts a little over two days, so
  // they don't overlap and are delivered in order of time.
  visits.forEach(([project, question, reply], k) => {
    talk(shop, (70 - k * 11) * day, [
      [0, 'me', question],
      [90, 'them', reply],
      [60, 'me', '好的，周六上午过来可以吗？'],
      [45, 'them', `可以，给您约周六十点，项目是${project}。`],
      [30, 'me', '谢谢'],
      [2 * day, 'them', `${project}已经做好了，您随时可以来取车。`],
      [600, 'me', '收到，马上到'],
      [3 * hour, 'them', '感谢光临，路上注意安全！'],
    ])
  })
  // An order of the demo member at this very shop with state 5, looked up when the world is
  // filled. If there is none, the chat goes from the check's result straight to the phone card.
  const order = works.find(
    ({ owner, order }) => owner === demo && order.storeId === store.id && order.state === 5,
  )?.order
  // The first product only; it is undefined if the shop has none, and then the talk about it is
  // skipped.
  const [tyre] = store.id ? shops[0]!.products : []
  // With every optional line the talk takes 3,209 seconds of its two hours, so it ends more than
  // an hour before now.
  const lines = talk(shop, 2 * hour, [
    [0, 'them', '您好，车已经进店了，正在做车检。左前轮胎侧有鼓包，您看一下照片'],
    [20, 'them', photo('service', '补胎')],
    [200, 'me', '好的，那就换一条吧'],
    [15, 'me', '你们有静音一点的吗'],
    [4, 'me', '打错了'],
    ...(tyre
      ? ([
          [
            60,
            'me',
            card('product', {
              title: tyre.category + tyre.belong,
              name: tyre.title,
              imageUrl: tyre.img.split(',')[0],
              price: tyre.price,
              id: tyre.id,
              order: { ...tyre, shopName: store.name },
              customType: 1,
            }),
          ],
          [50, 'them', '有的，就是您发的这款，库里还有四条。'],
        ] as [number, 'me' | 'them', Words][])
      : []),
    [
      40 * minute,
      'them',
      card('consultion', {
        title: '本次车检结果',
        item: [
          { key: '左前轮胎：胎侧鼓包，建议更换' },
          { key: '机油：使用 7,800 公里，建议更换' },
          { key: '刹车片：剩余 6 毫米，正常' },
        ],
        description: '如需增加项目，请直接回复我们',
      }),
    ],
    ...(order
      ? ([
          [
            120,
            'me',
            card(
              'order',
              {
                title: order.project ?? '',
                imageUrl: order.carLogo,
                price: order.orderId,
                id: order.orderId,
                order,
              },
              order.project ?? '',
            ),
          ],
          [30, 'them', '看到了，您确认施工后我们马上开始。'],
        ] as [number, 'me' | 'them', Words][])
      : []),
    [5 * minute, 'them', card('PhoneNumber', undefined, '')],
    [10, 'them', '取车时方便电话联系您'],
  ])
  // Index 4 is 打错了. The optional lines all come after it, so the index holds whether they are
  // there or not; a line added above it would shift it.
  withdraw(lines[4]!)
  addFriend(accountOf(demo), shop)
  return shop
}

/**
 * Fills the remaining one-to-one chats, the friend requests and the announcements. It returns the
 * technician's account, whose last picture is to stay unread.
 */
function otherChats() {
  const me = accountOf(demo)
  const zhou = accountOf(other)
  // These become friends without a single message, so the list of friends is longer than the list
  // of chats.
  for (const friend of quiet) addFriend(me, idOf(friend))
  addFriend(me, zhou, '周末一起去自驾的老周')
  addFriend(zhou, me)
  talk(zhou, 26 * hour, [
    [0, 'them', '周六去龙泉山看日出，来不来？'],
    [70, 'me', '来！几点出发'],
    [30, 'them', '五点半，你家楼下集合'],
    [20, 'them', photo('map', '')],
    [90, 'me', '太早了吧…… [捂脸]'],
    [15, 'them', '看日出当然要早，我带早饭'],
    [6 * hour, 'me', '周六见，我带水'],
  ])

  // The first of the first shop's staff, the same person who writes the technician's article in
  // the square.
  const [chief] = staffOf(shops[0]!.store.id)
  addFriend(me, `${chief!.worId}_2`)
  talk(`${chief!.worId}_2`, 4 * hour, [
    [0, 'me', '师傅，刹车有点异响，会不会有危险？'],
    [300, 'them', '低速时响还是一直响？'],
    [40, 'me', '倒车的时候响'],
    [60, 'them', '多半是刹车片边缘起锈，不影响安全。下次保养我给您打磨一下。'],
    [90 * minute, 'them', photo('service', '刹车')],
  ])

  // The name must match a shop exactly; a renamed shop makes the filling of the world fail here.
  const shopNamed = (name: string) => shops.find(({ store }) => store.name === name)!.store
  const tyres = shopNamed('百川轮胎中心')
  addFriend(me, `${tyres.id}_1`)
  talk(`${tyres.id}_1`, 2 * day, [
    [0, 'me', '你们门店做的最多车型是那些呢？我的车适合来做维保吗？'],
    [120, 'them', '大众、丰田最多，轩逸我们也常做。四轮定位 128 元，一小时左右。'],
    [
      40,
      'them',
      card('location', {
        storeName: tyres.name,
        content: tyres.location,
        latitude: tyres.latitude,
        longitude: tyres.longitude,
      }),
    ],
    [
      5 * hour,
      'them',
      card('evaluation', { score: 5, comment: '师傅很细心，定位后方向盘正了。' }, '您对本次服务的评价'),
    ],
    [60, 'them', '谢谢您的好评！'],
  ])
  const repair = shopNamed('老陈汽修')
  addFriend(me, `${repair.id}_1`)
  // One message here is written without card(), because its data is not a card's name: it is JSON
  // text that holds further JSON text in its own data.
  talk(`${repair.id}_1`, 5 * day, [
    [0, 'me', '在不在，我需要些咨询和求助，请第一时间与我联系。'],
    [50, 'them', '在的，您说。'],
    [
      200,
      'them',
      { data: JSON.stringify({ businessID: 1, actionType: 1, data: JSON.stringify({ call_end: 156, data: {} }) }) },
    ],
    [20, 'them', '电话里说的配件已经订了，后天到。'],
  ])

  const mi = idOf(people.小米)
  addFriend(me, mi)
  talk(mi, 9 * day, [
    [0, 'them', '姐，第一次保养要做什么呀'],
    [200, 'me', '新能源首保就是检查，基本不花钱'],
    [30, 'me', '我正好有张保养券，送你了'],
    [3 * hour, 'them', '谢谢你的保养券'],
  ])
  // Not friends any more: their chat stays, but nobody can write.
  talk(idOf(people.阿哲), 20 * day, [
    [0, 'them', '请问朗逸的脚垫你是在哪里买的？'],
    [600, 'me', '青禾汽车服务，有现货'],
    [90, 'them', '好的谢谢！'],
  ])
  addFriend(me, idOf(people.老唐))
  addFriend(me, idOf(people.九月))
  // Set on the shared object itself, after the friendship is made; the chat below stays as a
  // farewell.
  people.九月.left = true
  talk(idOf(people.九月), 40 * day, [[0, 'them', '车卖掉啦，以后有缘再约自驾～']])
  // This account is written out instead of being looked up, and it is not made a friend here.
  talk('3001_3', 12 * day, [[0, 'them', '您好，我是您的专属养车顾问，用车上有任何问题都可以问我。']])

  // Both requests go to the demo member. Neither 青柠 nor 渝生 is added as a friend above, so they are
  // still waiting for an answer.
  friendRequests.push(
    ...(
      [
        [people.青柠, '你好！我是朗逸群里的青柠，想请教一下油耗'],
        [people.渝生, '你好！我是渝生'],
      ] as const
    ).map(([who, addwording]) => ({
      id: newId(),
      fromAccount: idOf(who),
      toAccount: me,
      remark: '',
      addwording,
      addsource: 'AddSource_Type_Search' as const,
    })),
  )
  announce(me, '欢迎使用消息功能，您可以在这里和门店、技师、车友聊天。', ago(60 * day))
  announce(me, '您的爱车 川A8K62P 车检已完成，请确认', ago(12 * minute))
  // Must be the same account as in the talk above, since the seed compares it with the
  // conversation's id.
  return `${chief!.worId}_2`
}

// ---- Groups

function found(groupID: string, name: string, introduction: string, notification: string, members: ImAccountId[]) {
  // The first account becomes the owner and the rest plain members. No account may come twice: in
  // a Map the later entry wins, so an owner listed again would end up as a member.
  const group: Group = {
    groupID,
    name,
    avatar: name.includes('洗车') ? drawn('service', '洗车') : drawn('photo', name),
    introduction,
    notification,
    joinOption: 'FreeAccess',
    members: new Map(members.map((account, k) => [account, { role: k ? 'Member' : 'Owner' }])),
  }
  groups.set(groupID, group)
  // The notice is stored under the group's conversation id and dated three days back, in minutes.
  // A group with an empty notification gets none.
  if (notification) notices.set(`GROUP${groupID}`, [{ content: notification, image: '', time: moment(-3 * 1440) }])
  // The very object that groups holds, so callers can still change its roles and its joinOption.
  return group
}
/**
 * Unlike say, this marks nothing as read, so a member's own words don't clear what came before
 * them.
 */
const write = (groupID: string, from: ImAccountId, text: string, time: number) =>
  deliver({ from, to: groupID, conversationType: 'GROUP', type: 'TIMTextElem', payload: { text }, time })
const tips = [
  '早上好，今天三环堵得厉害，绕行的走绕城吧',
  '有人换过 205/55 R16 的静音胎吗？',
  '换过，高速上安静不少，百川那边有货',
  '周末有人一起去洗车吗',
  '油价今晚又要涨了，没加的赶紧',
  '1.5L 市区百公里 7.2，正常吗',
  '正常，我 7.5，少踩急刹能再降一点',
  '首保做完了，一共花了一个小时',
  '停车场那条减速带真的要慢点过',
  '谁有靠谱的补漆推荐？',
  '青禾做得细，颜色对得准',
  '收到，明天去看看',
  '雨天记得留两倍车距',
  '刚学会自己换空调滤芯，成就感满满',
]
function groupChats() {
  const me = accountOf(demo)
  const zhou = accountOf(other)
  const { 大刘, 青柠, 果果, 老唐, 贺兰, 苏打, 阿哲, 小米, 渝生 } = people
  const owners = [大刘, 青柠, 果果, 老唐, 贺兰, 苏打].map(idOf)

  // owners begins with 大刘, who already stands first as the group's owner; slice(1) keeps him from
  // being listed again.
  const lavida = found(
    '8842',
    '成都朗逸车友自驾群',
    '成都地区朗逸车主，每月一次近郊自驾',
    '周六 5:30 双流万达门口集合，记得加满油。',
    [idOf(大刘), zhou, me, ...owners.slice(1)],
  )
  deliver({
    from: '',
    to: lavida.groupID,
    conversationType: 'GROUP',
    type: 'TIMGroupTipElem',
    payload: { text: '大刘 创建了群聊' },
    time: ago(60 * day),
  })
  // Steps of 5 through six people give 0, 5, 4, 3, 2, 1, so nobody speaks twice in a row. The 40
  // messages run from 50 to about 35 days ago.
  for (let k = 0; k < 40; k++)
    write(lavida.groupID, owners[(k * 5) % owners.length]!, tips[k % tips.length]!, ago(50 * day - k * 9 * hour))
  write(lavida.groupID, me, '这周我也去，可以带两个人', ago(4 * day))
  // Has to stand between the two loops: the older messages count as read, while the 118 below and
  // the last one after them stay unread.
  markRead(me, 'GROUP8842')
  // Goes on with the tips where the first loop stopped, at index 40 % 14 = 12. The last of these
  // messages is about 25 hours old, so the one written 22 hours ago is still the newest.
  for (let k = 0; k < 118; k++)
    write(
      lavida.groupID,
      owners[(k * 7 + 1) % owners.length]!,
      tips[(40 + k) % tips.length]!,
      ago(3 * day - k * 24 * minute),
    )
  write(lavida.groupID, idOf(大刘), '这周末龙泉山看日出，还有两个车位，想去的接龙', ago(22 * hour))

  // The demo member comes first and so owns this group. It has no notification, and therefore no
  // notice.
  const wash = found('8843', '高新区周末洗车拼单群', '凑够五台车，一起享受团购价', '', [
    me,
    zhou,
    idOf(阿哲),
    idOf(小米),
  ])
  write(wash.groupID, me, '这周六蓝鲸快洗，五台起 29 元一台，要来的说一声', ago(6 * day))
  write(wash.groupID, idOf(小米), '加我一个！', ago(6 * day - 300))
  write(wash.groupID, idOf(阿哲), '我也来', ago(6 * day - 900))

  const west = found('8844', '川西自驾互助群', '路况、天气、停车点，互通有无', '进藏前请先检查刹车和防冻液。', [
    idOf(老唐),
    me,
    idOf(贺兰),
    idOf(渝生),
  ])
  // found gives everyone but the first the role of a member, so the admin is named afterwards.
  west.members.get(me)!.role = 'Admin'
  write(west.groupID, idOf(老唐), '折多山今天小雪，没有防滑链的先别上', ago(8 * day))
  write(west.groupID, idOf(贺兰), '收到，我们在康定等一天', ago(8 * day - 700))

  // Groups that the demo member may still join: at once, once the owner agrees, and not at all.
  const strangers = [大刘, 青柠, 贺兰, 渝生, ...quiet].map(idOf)
  // Each slice begins one person later, which gives each of the three groups another owner: 青柠, 贺兰
  // and 渝生.
  found('8850', '成都周末自驾群', '每周一条近郊路线', '', strangers.slice(1))
  found('8851', '成都新能源车友群', '充电、续航、改装心得', '', strangers.slice(2)).joinOption = 'NeedPermission'
  found('8852', '成都老车收藏群', '二十年以上的车', '', strangers.slice(3)).joinOption = 'DisableApply'
}

// Only handed over here; fillWorld runs it later, when shops, staff and orders can be looked up.
seed(() => {
  const me = accountOf(demo)
  // The two accounts whose chats stay unread, the shop first; the next line pins that one.
  const fresh = [shopChat(), otherChats()] // whose last words the demo member hasn't read
  pin(me, `C2C${fresh[0]}`)
  groupChats()
  // Comes last, since it can only mark conversations that exist by now. slice(3) takes off "C2C",
  // so that "C2C3001_3" is compared as "3001_3". Groups are passed over and keep their unread
  // messages.
  for (const id of conversationsOf(me)) if (id.startsWith('C2C') && !fresh.includes(id.slice(3))) markRead(me, id)
})
