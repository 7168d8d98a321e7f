/** Codes for the app's scanner, as they hang in shops and lie in mailings; and what their campaigns give away. */
import encodeQR from 'qr'
import { writeOff } from '@/subjects/home/api'
import { desk } from '../desk'
import { file } from '../hosts'
import { other } from '../members'
import { answer, refuse } from '../wire'
import { works } from './workorders'
import { shops } from '../world/shops'

file(
  'pictures',
  '/code.gif',
  query => Buffer.from(encodeQR(query.get('text') || '-', 'gif', { scale: 6, border: 3 })),
  'image/gif',
)

/** What can still be used up, by the id in its code. */
const gifts = new Map([
  ['90001', '免费洗车一次'],
  ['90002', '玻璃水一瓶'],
])
answer(writeOff, ({ fields: id }) => {
  if (!gifts.delete(String(id))) refuse('该活动码无效或已核销')
  return null
})

const quick = shops.find(({ store }) => store.openQuickWash === 1)!.store
desk('扫一扫样码', () => {
  const due = works.filter(({ order }) => order.state === 7)
  const codes = [
    [`${other.nickname}的个人二维码`, `ID${other.id}_0`],
    [`${quick.name}的快洗码`, `https://shop.example/shop/payquick?storeid=${quick.id}`],
    ...[...gifts].map(([id, gift]) => [`活动核销码：${gift}`, `activity:${id}`]),
    ...due.map(({ owner, order }) => [`${order.storeName}给${owner.nickname}的付款码`, `order:${order.orderId}_1`]),
    ['与平台无关的网址', 'https://shop.example/menu'],
  ]
  return codes.map(([title, text = '']) => ({
    id: text,
    text: `${title}\n${text}`,
    picture: `/pictures/code.gif?text=${encodeURIComponent(text)}`,
  }))
})
