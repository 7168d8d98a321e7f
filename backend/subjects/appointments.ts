/** Appointments: what members book at shops, and what the shops make of it. */
import {
  getUserNotHandleList,
  getUserNotList,
  insertOrd,
  makeOptime,
  usrList,
  usrNotStoreList,
  type Appointment,
} from '@/subjects/appointments/api'
import { readTime } from '@/wire/times'
import { carByPlate } from './cars'
import { desk } from '../desk'
import { demo, describeUser, newId, type Member } from '../members'
import { push } from '../push'
import { describeShop } from './shop-page'
import { answer, pageOf, refuse } from '../wire'
import { day, shopOf, shops } from '../world/shops'

/**
 * What the shop's side needs to know besides the appointment. `send` takes both fields out again
 * before rows go to a member.
 */
interface Booking extends Appointment {
  owner: Member
  phone: string
}
const bookings: Booking[] = []

type Order = Pick<Appointment, 'storeId' | 'car' | 'content' | 'fastTime' | 'fullTime'>
/**
 * Checks nothing itself: the shop must exist, and a phone must come from the owner or the last
 * argument. The seeds below pass a finished state directly. Times are stored with a 'T', which
 * later comparisons rely on.
 */
function book(owner: Member, { storeId, car, content, fastTime, fullTime }: Order, state = 0, phone = owner.phone) {
  const { name, address, latitude, longitude } = shopOf(storeId)!.store
  bookings.push({
    id: newId(),
    owner,
    phone: phone!,
    state,
    storeId,
    storeName: name,
    adds: address,
    latitude,
    longitude,
    car,
    content,
    fastTime: fastTime.replace(' ', 'T'),
    fullTime: fullTime.replace(' ', 'T'),
  })
}

/**
 * 0 waits for the shop and 4 is accepted. The closed states are 1 for came, 2 for didn't come and
 * 3 for cancelled or not accepted in time.
 */
const isOpen = ({ state }: Booking) => state === 0 || state === 4
const isPast = (time: string) => readTime(time) <= Date.now()
/** All appointments; time has answered for whoever didn't accept, or didn't come. */
function all() {
  // No timer runs; states are settled whenever somebody reads the list. Once a slot ending at
  // 12:00 is over, an accepted booking turns from 4 to 2 and an unanswered one from 0 to 3.
  // Reading `bookings` directly would miss this.
  for (const booking of bookings)
    if (isOpen(booking) && isPast(booking.fullTime)) booking.state = booking.state === 4 ? 2 : 3
  return bookings
}
/** The next one first. */
const toCome = (who: Member, ...states: number[]) =>
  all()
    .filter(booking => booking.owner === who && isOpen(booking) && (!states.length || states.includes(booking.state)))
    .toSorted((a, b) => a.fastTime.localeCompare(b.fastTime))
/**
 * The latest first. Comparing the times as text works because they share one fixed format.
 */
const over = (who: Member) =>
  all()
    .filter(booking => booking.owner === who && !isOpen(booking))
    .toSorted((a, b) => b.fastTime.localeCompare(a.fastTime))
/**
 * Pages first, then drops the owner and the phone from the rows that are sent.
 */
const send = (rows: Booking[], page: string): Appointment[] =>
  pageOf(rows, page).map(({ owner: _owner, phone: _phone, ...row }) => row)

// Without states, `toCome` takes both open ones, waiting and accepted.
answer(usrList, ({ user, fields }) => send(toCome(user), fields.pageSize))
answer(getUserNotList, ({ user, fields }) => send(over(user), fields.pageSize))
answer(getUserNotHandleList, ({ user, fields }) => {
  const waiting = toCome(user, 0)
  // `total` counts everything that waits, not just the page sent along.
  return { list: send(waiting, fields.pageSize), total: waiting.length }
})
answer(usrNotStoreList, ({ user, fields }) => send(toCome(user, 4), fields.pageSize))
answer(makeOptime, () => null)
describeUser(who => ({ appointmentSize: toCome(who).length }))
describeShop(({ store }, who) => {
  // `toCome` is sorted by start, so the first match is the member's next visit to this shop.
  const next = toCome(who).find(({ storeId }) => storeId === store.id)
  return next ? { fastTime: next.fastTime, fullTime: next.fullTime } : {}
})

/** Slots that were given away by telephone. */
const full = [{ storeId: shops[0]!.store.id, fastTime: day(1, '08:00:00') }]

answer(insertOrd, ({ user, fields }) => {
  const { storeId, car, content, fastTime, fullTime, phone } = fields
  if (!user.phone) refuse('请先登录')
  const shop = shopOf(storeId) ?? refuse('没有找到这家门店')
  if (!car) refuse('请先去添加您的爱车')
  if (!carByPlate(user, car)) refuse('车库里没有这辆车')
  if (!content) refuse('请先选择预约项目！')
  // Written as a negated "less than", so a time that reads as NaN is refused along with a reversed
  // or empty slot.
  if (!(readTime(fastTime) < readTime(fullTime))) refuse('预约时间有误，请重新选择')
  // The end counts, so a slot that has begun can still be booked.
  if (isPast(fullTime)) refuse('这个时段已经过去，请重新选择')
  // Compares the time as it was sent, before the 'T' goes in.
  if (full.some(slot => slot.storeId === storeId && slot.fastTime === fastTime)) refuse('这个时段已约满，请换个时间')
  // Bookings hold '…T08:00:00' where the request may say '… 08:00:00'; without this the check for
  // a second booking would find nothing.
  const start = fastTime.replace(' ', 'T')
  if (toCome(user).some(other => other.car === car && other.fastTime === start)) refuse('这辆车在这个时段已有预约')
  // `||` also replaces an empty phone, which the default in `book` wouldn't, as that covers only
  // undefined.
  book(user, { storeId, car, content, fastTime, fullTime }, 0, phone || user.phone)
  // Raised once the booking stands; cancelling from the desk lowers it again.
  shop.appointmentSize++
  return null
})

/** The push opens nothing: the home tab reloads its list on any push. */
function move(booking: Booking, state: number, title: string, words: string) {
  // Set before the push, so the list that reloads because of it already has the new state.
  booking.state = state
  push(booking.owner, 101, title, `${booking.storeName}：${words}`)
}
desk('预约', () =>
  all()
    .filter(isOpen)
    .map(booking => {
      const { id, state, storeName, owner, phone, car, content, fastTime } = booking
      // Cuts off the year and the seconds: '…-04-09T08:00:00' becomes '04-09 08:00'.
      const time = fastTime.slice(5, 16).replace('T', ' ')
      return {
        id,
        text: `${storeName}，${time}\n${owner.nickname} ${phone}，${car}，${content}`,
        steps: {
          ...(state === 0
            ? { 接受预约: () => move(booking, 4, '预约成功', `已为您留好 ${time} 的工位，请准时到达`) }
            : {
                已到店: () => move(booking, 1, '已到店', '您的爱车已到店'),
                未到店: () => move(booking, 2, '未到店', `您没有在 ${time} 到店`),
              }),
          // Offered for waiting and accepted bookings alike, and ends in the same state 3 as one
          // that nobody accepted.
          取消预约: () => {
            shopOf(booking.storeId)!.appointmentSize--
            move(booking, 3, '预约已取消', `很抱歉，${time} 的预约已取消`)
          },
        },
      }
    }),
)

// ---- What the demo member has booked so far

const seed = (at: number, days: number, from: string, to: string, content: string, state: number, car = '川A8K62P') =>
  book(
    demo,
    {
      storeId: shops[at]!.store.id,
      car,
      content,
      fastTime: day(days, `${from}:00:00`),
      fullTime: day(days, `${to}:00:00`),
    },
    state,
  )
seed(0, 2, '14', '16', '保养,维修', 0)
seed(5, 3, '10', '12', '洗车', 4)
// Past bookings are seeded with a closed state, so `all` leaves them as they are.
seed(6, -6, '09', '11', '维修', 3, '川AD20618')
seed(8, -13, '16', '18', '洗车,美容', 2)
// Washed every third week
for (let k = 1; k < 12; k++) seed(1, -21 * k, '18', '20', '洗车', 1)
