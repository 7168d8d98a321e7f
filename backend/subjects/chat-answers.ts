/** The other side of the demo's chats: shops and their people read what they get, and answer by a script. */
import type { CardMessage, ImAccountId } from '@/subjects/chat/api'
import { accountOf, memberBehind } from './chat'
import { desk } from '../desk'
import { members } from '../members'
import { conversationsOf, lastOf, markRead, onArrival, profileOf, withdraw } from '../messaging'
import { card, say } from '../world/chats'
import { personOf } from '../world/people'
import { shopOf, shops } from '../world/shops'

type Answer = string | CardMessage
/**
 * The id stands before the "_". An account whose id belongs to no shop gets the first shop, so
 * there is always a place to send.
 */
const shopBehind = (account: ImAccountId) => shopOf(account.split('_')[0]!)?.store ?? shops[0]!.store
const place = (account: ImAccountId) => {
  const { name, location, latitude, longitude } = shopBehind(account)
  return card('location', { storeName: name, content: location, latitude, longitude })
}
const phoneRequest = () => card('PhoneNumber', undefined, '')

/** The first that fits answers. */
const toWords: [words: RegExp, answers: (account: ImAccountId) => Answer[]][] = [
  [/地址|在哪|怎么走|位置|附近/, account => ['我们就在这里，进门有停车位，直接开进来就行。', place(account)]],
  [/电话|联系/, () => ['方便留个电话吗？我让师傅直接跟您说。', phoneRequest()]],
  [/优惠|便宜|多少钱|价格/, () => ['这个月小保养立减 30，店铺页可以领券，到店直接用。']],
  [/预约|工位|开过来|检查|进店/, () => ['现在有空工位，您大概几点到？我给您留着。']],
  [/产品|服务|介绍|业务/, () => ['我们做洗车、保养、美容和维修，项目和价格都在店铺页，明码标价。']],
  [/车型|适合/, () => ['大众、丰田、本田做得最多，您是什么车？把爱车发给我看看。']],
  [/谢|好的|收到/, () => ['不客气，有事随时找我们。']],
  [/你好|您好|在吗|在不在/, () => ['您好，在的！请问有什么可以帮您？']],
]
const toCards: Record<string, (account: ImAccountId, record: Record<string, any>) => Answer[]> = {
  // A number as state counts as work in progress, anything else as finished, a missing order
  // included. Without a plate the text says 您的爱车.
  order: (_, { order }) => {
    const state = typeof order?.state === 'number' ? '正在处理，有进展马上告诉您' : '已经完工，有问题随时找我们'
    return [`看到了，${order?.carPlate ?? '您的爱车'}的订单${state}。`]
  },
  car: (account, { name }) => [
    `${name} 这款车我们常做，直接开过来就行，这是门店位置。`,
    place(account),
    phoneRequest(),
  ],
  product: (_, { name }) => [`“${name}”有现货，今天就能装。`],
}
/**
 * The shape of the payload decides: words are matched, cards go by their `data`, and everything
 * else is named by its type.
 */
function answersTo(account: ImAccountId, type: string, payload: object): Answer[] {
  if ('text' in payload) {
    const words = String(payload.text)
    // Order matters, as the first pattern that fits wins: "你好，在哪" gets the address and not the
    // greeting. Words that fit nothing get the stock reply.
    return toWords.find(([fits]) => fits.test(words))?.[1](account) ?? ['收到，我问一下师傅，稍后回复您。']
  }
  if ('data' in payload) {
    const { data, extension = '{}' } = payload as CardMessage
    const record = JSON.parse(extension) as Record<string, any>
    // State 1 means the number was given; any other state is read as a no.
    if (data === 'sendPhone') return [record.state === 1 ? '收到，稍后给您去电。' : '没关系，那我们就在这里联系。']
    return toCards[data]?.(account, record) ?? ['收到！']
  }
  const seen = { TIMImageElem: '图片', TIMSoundElem: '语音', TIMVideoFileElem: '视频' }[type] ?? '内容'
  return [`${seen}收到了，情况不复杂，建议到店看一下，检查不收费。`]
}

/**
 * `unref` lets the process end while answers are still waiting.
 */
const later = (ms: number, work: () => void) => void setTimeout(work, ms).unref()
onArrival(({ from, to, conversationType, type, payload, time }) => {
  // `time` is in seconds and `Date.now()` in milliseconds, hence the division.
  const old = Date.now() / 1000 - time > 5 // the demo world's own
  // Only messages from members are answered. The scripted answers come from shops and their
  // people, so they set off no further answers.
  if (old || conversationType !== 'C2C' || !memberBehind(from)) return
  const [id = '', kind] = to.split('_')
  // Friends who are no members read, too, unless they have left; they have nothing to say.
  const friend = personOf(id)
  if (kind === '0' && (!friend || friend.left)) return
  // Read after 600 ms, before the first answer at 1100, so the sender sees the message read and
  // then replied to. Three answers arrive at 1100, 1600 and 2100 ms.
  later(600, () => markRead(to, `C2C${from}`))
  if (kind === '0') return
  answersTo(to, type, payload).forEach((answer, k) => later(1100 + k * 500, () => say(to, from, answer)))
})

desk('聊天', () =>
  conversations().map(({ member, peer, text }) => {
    // Undefined when nothing can be withdrawn, and the step for it is then undefined as well.
    const last = lastOf(peer, member)
    return {
      id: `${peer} ${member}`,
      text,
      steps: {
        回复: () => say(peer, member, '您好，车已经洗好了，可以来取。'),
        索要电话: () => say(peer, member, phoneRequest()),
        发送定位: () => say(peer, member, place(peer)),
        撤回上一条: last && (() => withdraw(last)),
      },
    }
  }),
)
/** Of members with shops and their people. */
const conversations = () =>
  members.flatMap(who =>
    conversationsOf(accountOf(who))
      .filter(id => /^C2C.*_[12]$/.test(id))
      .map(id => {
        // Cuts off the leading "C2C", which leaves the account of the other side.
        const peer = id.slice(3)
        return { member: accountOf(who), peer, text: `${profileOf(peer)?.nick} 与 ${who.nickname}` }
      }),
  )
