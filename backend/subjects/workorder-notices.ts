/** What has happened to the users' cars: one notice an order, which grows with each step. */
import { newsOptime, selectNews, selectNewsAll, stateText, type WorkOrderNotice } from '@/subjects/workorders/api'
import { readTime } from '@/wire/times'
import { describeUser, type Member } from '../members'
import { drawn } from '../pictures'
import { answer, pageOf } from '../wire'
import { worksOf, type Work } from './workorders'

/** When each member last looked. */
const looked = new Map<Member, number>()
/** What was unread when they began to read: its further pages are still asked for then. */
const reading = new Map<Member, Work[]>()

const newest = ({ news }: Work) => readTime(news.at(-1)!.time)
const notices = (who: Member) => worksOf(who).toSorted((a, b) => newest(b) - newest(a))
const isUnread = (who: Member) => (work: Work) => newest(work) > (looked.get(who) ?? Date.now() - 86_400_000)

const notice = ({ order, news }: Work): WorkOrderNotice => ({
  sendTime: news.at(-1)!.time,
  title: `您的爱车${order.carPlate} ${stateText(order) || '车检中'}`,
  type: '施工进度',
  typeLogo: drawn('icon', '维修'),
  content: JSON.stringify({ storeName: order.storeName, orderId: order.orderId, news }),
})
const page = (found: Work[], pageSize: string) => pageOf(found, pageSize).map(notice)

answer(selectNews, ({ user, fields: { pageSize, unread } }) => {
  if (unread !== 'true')
    return page(
      notices(user).filter(work => !isUnread(user)(work)),
      pageSize,
    )
  if (pageSize === '1') reading.set(user, notices(user).filter(isUnread(user)))
  return page(reading.get(user) ?? [], pageSize)
})
answer(selectNewsAll, ({ user, fields: { pageSize } }) => page(notices(user), pageSize))
answer(newsOptime, ({ user }) => {
  looked.set(user, Date.now())
  return null
})
describeUser(who => ({ newsSize: notices(who).filter(isUnread(who)).length }))
