/** Sends each push by hand, and serves the prompts that it speaks. */
import { voiceOf } from '@/subjects/pushes/api'
import { accountOf } from './chat'
import { desk } from '../desk'
import { file } from '../hosts'
import { members } from '../members'
import { push } from '../push'
import { say } from '../world/chats'
import { shops } from '../world/shops'

/**
 * The codes are text because their zeros count: 001 would be lost as a number.
 */
const messages: [code: string, words: string][] = [
  ['101', '您的预约有新的进展'],
  ['102', '车辆检查已完成，请确认'],
  ['103', '门店已开始施工'],
  ['104', '施工已完成，请付款'],
  ['105', '订单金额已更新，请付款'],
  ['106', '您有一笔待付款的订单'],
  ['107', '您的爱车可以取走了'],
  ['108', '订单已完成，欢迎评价'],
  ['109', '您收到一条新消息'],
  ['110', '接车申请已提交'],
  ['111', '门店已接受接车申请'],
  ['112', '司机已出发接车'],
  ['113', '司机已接到您的爱车'],
  ['116', '送车申请已提交'],
  ['117', '司机已出发送车'],
  ['118', '您的爱车已送达'],
  ['119', '门店已接受送车申请'],
  ['120', '车辆服务有更新'],
  ['121', '商品已核销'],
  ['122', '您的退货申请有结果了'],
  ['123', '施工进度有更新'],
  ['124', '您收到一张优惠券'],
  ['001', '您有一条新通知'],
]
/**
 * Worked out anew on each call, so a member who gains a device later is included.
 */
const reachable = () => members.filter(member => member.device)
desk('推送', () =>
  reachable().length
    ? messages.map(([code, words]) => ({
        id: code,
        text: `${code} ${words}`,
        steps: Object.fromEntries(
          reachable().map(member => [
            `发给${member.nickname}`,
            () => {
              // The message itself sends the push.
              if (code === '109') say(`${shops[0]!.store.id}_1`, accountOf(member), '您好，有什么可以帮您？')
              else push(member, code, '养车提醒', words)
            },
          ]),
        ),
      }))
    : [],
)

/** Three notes that tell one prompt from another: a mono sound of 8 bits and 8,000 values a second. */
function melody(name: string) {
  const rate = 8000
  const scale = [523, 587, 659, 784, 880, 1047]
  // The last three characters choose the notes, and adding k lets equal characters sound
  // different: "aaa" (97 each) gives places 1, 2 and 3, so 587, 659 and 784.
  const notes = [...name].slice(-3).map((sign, k) => scale[(sign.charCodeAt(0) + k) % scale.length]!)
  // 1,440 values for each note. It has to come out whole, as it sizes the buffer and marks where
  // notes begin.
  const length = rate * 0.18
  const sound = Buffer.alloc(notes.length * length)
  for (let at = 0; at < sound.length; at++) {
    const time = at % length
    // Silence is 128 in unsigned 8-bit sound, and a swing of 90 stays within 38 to 218, so no byte
    // overflows. The last factor fades each note towards zero, which avoids a click where the next
    // begins.
    sound[at] = 128 + 90 * Math.sin((2 * Math.PI * notes[Math.floor(at / length)]! * time) / rate) * (1 - time / length)
  }
  const head = Buffer.alloc(44)
  head.write('RIFF')
  // Counts everything after the first 8 bytes: the remaining 36 of the header and the sound, 4,356
  // for three notes.
  head.writeUInt32LE(36 + sound.length, 4)
  head.write('WAVEfmt ', 8)
  head.writeUInt32LE(16, 16)
  head.writeUInt16LE(1, 20) // plain values
  head.writeUInt16LE(1, 22)
  head.writeUInt32LE(rate, 24)
  // Bytes in a second. It equals the rate only because a value is one byte on one channel; other
  // formats need this field and the next two changed together.
  head.writeUInt32LE(rate, 28)
  head.writeUInt16LE(1, 32)
  head.writeUInt16LE(8, 34)
  head.write('data', 36)
  head.writeUInt32LE(sound.length, 40)
  return Buffer.concat([head, sound])
}
// `voiceOf` gets the code without its leading zeros, "1" for 001. The set makes a prompt shared by
// several codes only once. The bytes are WAV under a path ending in .mp3, hence the explicit type.
for (const voice of new Set(messages.map(([code]) => voiceOf(code.replace(/^0+/, '')))))
  if (voice) file('pictures', `/voice/${voice}.mp3`, melody(voice), 'audio/wav')
