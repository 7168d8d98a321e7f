/** The other side of friend requests, of groups that one asks to join, and of complaints about people and groups. */
import { befriended, complaints } from './contacts'
import { accountOf, askFriend, friendRequests, friendsOf, memberBehind } from './chat'
import { desk } from '../desk'
import { demo } from '../members'
import { admit, announce, befriend, groups, joiners, profileOf } from '../messaging'
import { push } from '../push'
import { everybody } from '../world/people'
import { shops } from '../world/shops'
import { staffOf } from '../world/staff'

const nameOf = (account: string) => profileOf(account)?.nick ?? account
/**
 * The row must be the very object in the list and still be there: for a missing one indexOf gives
 * -1, and splice would then remove the last row.
 */
const drop = <T>(rows: T[], row: T) => void rows.splice(rows.indexOf(row), 1)

// Shows only requests to accounts without a member behind them. Members answer theirs in the app,
// through answerFriendRequest.
desk('好友申请', () =>
  friendRequests
    .filter(({ toAccount }) => !memberBehind(toAccount))
    .map(request => {
      const { id, fromAccount, toAccount, addwording } = request
      return {
        id,
        text: `${nameOf(fromAccount)} 申请添加 ${nameOf(toAccount)}\n${addwording}`,
        steps: {
          // Agreeing takes the request out, enters both sides in the friend lists, tells the
          // messaging service and then notifies the member who asked. befriended covers the lists
          // only, so befriend has to be called here as well.
          同意() {
            drop(friendRequests, request)
            befriended(request)
            befriend(fromAccount, toAccount)
            push(memberBehind(fromAccount)!, 109, '好友申请', `${nameOf(toAccount)} 同意了您的好友申请`)
          },
          拒绝: () => drop(friendRequests, request),
        },
      }
    }),
)

/** Whom the demo member can look for by their number. */
desk('手机号可以找到的人', () => {
  const me = accountOf(demo)
  // Picks the other side of each row. A request that someone sent to the demo member yields its
  // sender; one that the demo member sent, or a friend row, yields toAccount. Whoever is found
  // here is left out below.
  const known = [...friendsOf(me), ...friendRequests].map(row =>
    'fromAccount' in row && row.fromAccount !== me ? row.fromAccount : row.toAccount,
  )
  const people = everybody()
    .filter(person => !person.left && !known.includes(accountOf(person)))
    .map(({ id, name, phone }) => ({
      id,
      text: `${name} ${phone}`,
      steps: {
        [`申请添加${demo.nickname}`]: () =>
          askFriend({
            fromAccount: `${id}_0`,
            toAccount: me,
            remark: '',
            addwording: `你好！我是${name}`,
            addsource: 'AddSource_Type_Search',
          }),
      },
    }))
  // Workers come without steps: they are listed just for their phone numbers.
  const workers = staffOf(shops[0]!.store.id).map(({ worId, name, phone }) => ({
    id: worId,
    text: `技师 ${name} ${phone}`,
  }))
  return [...people, ...workers]
})

// A request to join whose group no longer exists is left out.
desk('入群申请', () =>
  joiners
    .filter(({ group }) => groups.has(group.groupID))
    .map(joiner => ({
      id: `${joiner.group.groupID} ${joiner.account}`,
      text: `${nameOf(joiner.account)} 申请加入“${joiner.group.name}”`,
      steps: { 同意: () => admit(joiner), 拒绝: () => drop(joiners, joiner) },
    })),
)

desk('用户投诉', () =>
  complaints.map(complaint => {
    const { id, owner, title, type, complaintId, content, complaintImg } = complaint
    // complaintId may name a person's account or a group, so both are tried before falling back to
    // the bare id.
    const about = profileOf(complaintId)?.nick ?? groups.get(complaintId)?.name ?? complaintId
    return {
      id,
      text: `${owner.nickname} 投诉 ${about}\n${[title, type].filter(Boolean).join('，')}：${content}`,
      picture: complaintImg[0],
      steps: {
        处理完毕() {
          drop(complaints, complaint)
          announce(accountOf(owner), `您对“${about}”的投诉已处理，感谢您的反馈。`)
        },
      },
    }
  }),
)
