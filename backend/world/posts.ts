/** What topics and articles share in the demo world: who writes, who likes it, and what is said below. */
import type { ImAccountId } from '@/subjects/chat/api'
import { demo, newId, other } from '../members'
import { profileOf } from '../messaging'
import { people as friends } from './chats'
import { person } from './people'
import { pick } from './shops'
import { moment } from './times'

interface Like {
  by: ImAccountId
  time: string
}
/** What somebody says below a post. */
export interface Remark {
  id: string
  by: ImAccountId
  text: string
  picture: string
  time: string
  likes: Like[]
  /** Of a reply: whom it answers. */
  to?: ImAccountId
  replies: Remark[]
}
export interface Post {
  id: string
  by: ImAccountId
  time: string
  city: string
  /** Empty without a circle. */
  circleId: string
  /** 1 shown, 0 taken down, -1 under complaint. */
  state: 1 | 0 | -1
  seen: number
  forwards: number
  likes: Like[]
  /** Likes of those whom the demo world doesn't name. */
  crowd: number
  /** The latest first. */
  remarks: Remark[]
}

const owners = {
  ...friends,
  阿岚: person('阿岚的小车', '一台小车，走过四个省'),
  陈默: person('陈默', '拍照比开车多'),
  小满: person('小满', '爱洗车，也爱下雨'),
  林先生: person('周末总想开车去看山的林先生和小狗', '狗叫豆包'),
  新手: person('车友8K62', '', { avatar: '' }),
  老周: person('老周', '开了二十年手动挡'),
  春生: person('春生', '网约车司机，日行三百公里'),
  一禾: person('一禾', '露营装备比行李多'),
  阿杜: person('阿杜说车', '只说自己花钱买的'),
  若琳: person('若琳', '第一辆车，第一次保养'),
  川子: person('川子', ''),
  海盐: person('海盐汽水', '海边长大，现在天天看山'),
}
export type Writer = keyof typeof owners | '林岚' | '周骁'
const accounts = Object.fromEntries(
  Object.entries({ ...owners, 林岚: demo, 周骁: other }).map(([name, { id }]) => [name, `${id}_0`]),
) as Record<Writer, ImAccountId>
export const accountNamed = (name: Writer) => accounts[name]
const crowd = Object.entries(accounts).flatMap(([name, account]) => (/林岚|周骁/.test(name) ? [] : [account]))

/** Name and face, also of who has left since. */
export function faceOf(account: ImAccountId) {
  const { nick = '已注销用户', avatar = '' } = profileOf(account) ?? {}
  return { name: nick, image: avatar }
}

const minutesSince = (time: string) =>
  Math.max((Date.now() - Date.parse(`${time.replace(' ', 'T')}+08:00`)) / 60_000, 2)
/** Some car owners, others for each seed, and none of them twice. */
export const some = (count: number, seed: number) =>
  Array.from({ length: Math.min(count, crowd.length) }, (_, k) => crowd[(seed * 5 + k * 7) % crowd.length]!)
export const likesSince = (time: string, count: number, seed: number): Like[] =>
  some(count, seed)
    .map((by, k) => ({ by, time: moment(-minutesSince(time) * ((k + 1) / (count + 2))) }))
    .sort((a, b) => (a.time < b.time ? 1 : -1))

let lastRemark = 61000
/** Their ids are short: one of the calls sends them as numbers. */
export const remark = (by: ImAccountId, text: string, more: Partial<Remark> = {}): Remark => ({
  id: String(++lastRemark),
  by,
  text,
  picture: '',
  time: moment(),
  likes: [],
  replies: [],
  ...more,
})

const said = [
  '说得很实在，收藏了',
  '我家那台也是这样，后来就习惯了',
  '同感，上个月刚遇到过',
  '学到了，周末照着试试',
  '有没有更详细一点的？新手有点看不懂',
  '这个价格可以的，我们这边要贵一半',
  '感谢分享，正好要用',
  '每次看到这种帖子都觉得自己的车该洗了',
  '哈哈哈，楼主太真实了',
  '我的经验是别拖，越拖越贵',
  '已经转给家里那位了',
  '蹲一个后续',
  '同款车，握手',
  '照片拍得真好',
  '建议再问问店里的师傅，各家车况不一样',
]
const answered = [
  '哈哈，一样',
  '可以的，我就是这么做的',
  '好的，谢谢',
  '具体是哪家店呀？',
  '等你的反馈',
  '说得对',
  '下次一起',
]

/** What is said below a post in the time since it was written; every third comment is answered. */
function talkBelow(time: string, by: ImAccountId, count: number, seed: number): Remark[] {
  const since = minutesSince(time)
  const speakers = some(crowd.length, seed).filter(account => account !== by)
  return Array.from({ length: count }, (_, k) => {
    const speaker = speakers[k % speakers.length]!
    const began = since * (1 - (k + 1) / (count + 2))
    const replies = k % 3 === 1 ? (k > count - 4 && count > 12 ? 13 : 1 + (k % 2)) : 0
    return remark(speaker, said[(k * 4 + seed) % said.length]!, {
      time: moment(-began),
      likes: likesSince(moment(-began), (k * 7 + seed) % 5, k + seed),
      replies: Array.from({ length: replies }, (_, n) =>
        remark(n % 2 ? speaker : n ? speakers[(k + n) % speakers.length]! : by, pick(answered, k + n + seed), {
          time: moment(-began * (1 - (n + 1) / (replies + 2))),
          to: n % 2 ? by : speaker,
        }),
      ),
    })
  }).reverse()
}

/** A post with its life so far. */
export function livingPost(by: ImAccountId, minutesAgo: number, seed: number, talk: number): Post {
  const time = moment(-minutesAgo)
  const likes = likesSince(time, (seed * 3) % 11, seed)
  return {
    id: newId(),
    by,
    time,
    city: '成都',
    circleId: '',
    state: 1,
    seen: 40 + ((seed * 197) % 1300) + talk * 30,
    forwards: seed % 6,
    likes,
    crowd: (seed * 13) % 60,
    remarks: talkBelow(time, by, talk, seed),
  }
}
/** One that has just been written. */
export const newPost = (by: ImAccountId): Post => ({
  id: newId(),
  by,
  time: moment(),
  city: '',
  circleId: '',
  state: 1,
  seen: 0,
  forwards: 0,
  likes: [],
  crowd: 0,
  remarks: [],
})

export const likes = ({ likes }: Pick<Post, 'likes'>, who: ImAccountId) => likes.some(({ by }) => by === who)
/** Likes or no longer. */
export function setLike(liked: Pick<Post, 'likes'>, by: ImAccountId, on: boolean) {
  liked.likes = liked.likes.filter(like => like.by !== by)
  if (on) liked.likes.unshift({ by, time: moment() })
}
