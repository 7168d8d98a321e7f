/**
 * The messaging service: accounts and who is friends with whom, conversations, messages, groups, and the
 * administration calls. Who the accounts are, and what is written in the demo world, the subject chat tells.
 */
import { createHmac, randomBytes, randomUUID } from 'node:crypto'
import type { FastifyInstance } from 'fastify'
import {
  messageForShow,
  peerOf,
  type ChatMessage,
  type ConversationProfile,
  type ImAccountId,
  type JoinOption,
  type MessageType,
  type Payloads,
} from '@/subjects/chat/api'
import type { GroupMemberProfile, GroupRole, History, Profile, ServiceEvent } from '@/subjects/chat/client'
import { tell, tellConnected } from './push'
import { keepUpload } from './uploads'
import { moment } from './world/times'

/**
 * Drawn anew at each start, so a signature given out before a restart no longer matches.
 */
const secret = randomBytes(32)
/** Made for an account; nobody else can make one. */
export const signatureFor = (account: string) => createHmac('sha256', secret).update(account).digest('base64url')

type Body = Record<string, any>
/**
 * Marks a refusal meant for the caller: settle turns it into a FAIL reply and lets other errors
 * through.
 */
class Refusal extends Error {}
function refuse(why: string): never {
  throw new Refusal(why)
}

// ---- Accounts

const finders: ((account: ImAccountId) => Omit<Profile, 'userID'> | undefined)[] = []
/** Adds a way to find out who an account is. */
export const knowAccounts = (find: (typeof finders)[number]) => void finders.push(find)
/** What accounts have set themselves, and carry in chats. */
const profiles = new Map<ImAccountId, { nick?: string; avatar?: string }>()
/**
 * Finders are asked in the order of their adding, and the first that knows the account wins. What
 * the account has set itself is spread last, so it covers the finder's nick and avatar.
 */
export function profileOf(userID: ImAccountId): Profile | undefined {
  for (const find of finders) {
    const found = find(userID)
    if (found) return { userID, ...found, ...profiles.get(userID) }
  }
  return undefined
}

const friendships = new Set<string>()
/**
 * Sorting gives both directions one key: pair('b', 'a') and pair('a', 'b') are both 'a b'. Threads
 * between two accounts use the same key.
 */
const pair = (a: ImAccountId, b: ImAccountId) => [a, b].sort().join(' ')
/** They may write to each other. */
export const befriend = (a: ImAccountId, b: ImAccountId) => void friendships.add(pair(a, b))
const unfriend = (a: ImAccountId, b: ImAccountId) => void friendships.delete(pair(a, b))
const areFriends = (a: ImAccountId, b: ImAccountId) => friendships.has(pair(a, b))

// ---- Groups

export interface Group {
  groupID: string
  name: string
  avatar: string
  introduction: string
  notification: string
  /**
   * DisableApply turns applicants away and NeedPermission puts them into joiners; with another
   * value joinGroup lets them in at once.
   */
  joinOption: JoinOption
  /** In the order in which they came. */
  members: Map<ImAccountId, { role: GroupRole }>
}
export const groups = new Map<string, Group>()
const groupOf = (groupID: string) => groups.get(groupID) ?? refuse('没有这个群')
const nameOf = (account: ImAccountId) => profileOf(account)?.nick ?? account
/** A line in the group about what has happened there. */
const tip = ({ groupID }: Group, text: string) =>
  deliver({ from: '', to: groupID, conversationType: 'GROUP', type: 'TIMGroupTipElem', payload: { text } })

/**
 * Call it for accounts that are not in the group yet, since it sets the role to Member, and before
 * the tip about them. With 42 messages stored, cleared becomes 42, and the tip, number 43, is the
 * first line the newcomer sees.
 */
function enter(group: Group, account: ImAccountId) {
  group.members.set(account, { role: 'Member' })
  // Newcomers don't see what was written before.
  stateOf(account, `GROUP${group.groupID}`).cleared = messages.size
}
/** Who wants to join a group whose owner decides. */
export const joiners: { group: Group; account: ImAccountId }[] = []
/**
 * Takes an entry of joiners itself: a copy would give index -1, and splice would then drop the
 * last entry. The account may have been added by a member while it waited; then it just leaves the
 * queue, without a second tip.
 */
export function admit(joiner: (typeof joiners)[number]) {
  joiners.splice(joiners.indexOf(joiner), 1)
  if (joiner.group.members.has(joiner.account)) return
  enter(joiner.group, joiner.account)
  tip(joiner.group, `${nameOf(joiner.account)} 加入了群聊`)
}
function leave(group: Group, account: ImAccountId) {
  group.members.delete(account)
  forget(account, `GROUP${group.groupID}`)
}
/**
 * The keys are copied because leave deletes from the map. Going through leave also unlists the
 * conversation for each member; otherwise conversations would describe a group that is gone, and
 * groupOf would refuse the whole list.
 */
function dissolve(group: Group) {
  for (const account of [...group.members.keys()]) {
    leave(group, account)
    announce(account, `群聊“${group.name}”已解散`)
  }
  groups.delete(group.groupID)
}

// ---- Messages

/** As the service keeps it: each side sees it in its own way. */
interface Stored extends Pick<ChatMessage, 'ID' | 'from' | 'to' | 'conversationType' | 'time' | 'isRevoked'> {
  /**
   * Position in the order of delivery over all conversations, from 1. The marks read and cleared
   * are compared with it, so messages must not be removed from the map whose size supplies it.
   */
  number: number
  type: MessageType
  payload: ChatMessage['payload']
}
type Address = Pick<Stored, 'from' | 'to' | 'conversationType'>
const messages = new Map<string, Stored>() // by their ids
/**
 * Both sides of a conversation share one list, and it holds the same objects as messages, so a
 * withdrawal or a new payload shows in both places.
 */
const threads = new Map<string, Stored[]>()
const system = '@TIM#SYSTEM'
/**
 * Maps an account's name for a conversation to the shared thread: C2Cb seen by a and C2Ca seen by
 * b both give 'a b'. A group's conversation id is its key as it stands, and the system
 * conversation has a thread for each account.
 */
const threadOf = (account: ImAccountId, conversationID: string) =>
  conversationID === system
    ? `${system} ${account}`
    : conversationID.startsWith('GROUP')
      ? conversationID
      : pair(account, peerOf(conversationID))
const conversationOf = (account: ImAccountId, { from, to, conversationType }: Address) =>
  conversationType === 'GROUP'
    ? `GROUP${to}`
    : conversationType === system
      ? system
      : `C2C${from === account ? to : from}`

/**
 * Builds one account's view, so it must be called anew for each recipient. number stays behind on
 * the server. isPeerRead compares it with the recipient's read mark: message 12 from a to b counts
 * as read once b's mark for C2Ca is 12 or more.
 */
function seenBy(account: ImAccountId, message: Stored): ChatMessage {
  const { number, ...carried } = message
  const mine = message.from === account
  const sender = profileOf(message.from)
  return {
    ...carried,
    flow: mine ? 'out' : 'in',
    conversationID: conversationOf(account, message),
    nick: sender?.nick ?? '',
    avatar: sender?.avatar ?? '',
    isPeerRead: mine && message.conversationType === 'C2C' && stateOf(message.to, `C2C${account}`).read >= number,
  } as ChatMessage
}
/**
 * For a group these are the members at the moment of the call, so somebody who has left hears of
 * no later changes.
 */
const audienceOf = ({ from, to, conversationType }: Stored) =>
  conversationType === 'GROUP' ? [...groupOf(to).members.keys()] : conversationType === system ? [to] : [from, to]

type Delivery<T extends MessageType> = Address & {
  type: T
  payload: Payloads[T]
  ID?: string
  /** Seconds; now unless given. */
  time?: number
}
const arrivals: ((message: Stored) => void)[] = []
/** Told of each new message. */
export const onArrival = (listener: (message: Stored) => void) => void arrivals.push(listener)

/** Puts a message into its conversation, and tells everybody there. */
export function deliver<T extends MessageType>({ ID = randomUUID(), time, ...given }: Delivery<T>): Stored {
  const known = messages.get(ID)
  if (known) return known // its sender had no answer, and sent it again
  const message: Stored = {
    ...given,
    ID,
    time: time ?? Math.floor(Date.now() / 1000),
    isRevoked: false,
    number: messages.size + 1,
  }
  messages.set(ID, message)
  const key = threadOf(given.to, conversationOf(given.to, given))
  const thread = threads.get(key) ?? []
  threads.set(key, thread)
  thread.push(message)
  for (const account of audienceOf(message)) {
    stateOf(account, conversationOf(account, message)).listed = true
    // The sender gets an event without the message, because send returns it in its answer.
    happen(account, account === message.from ? {} : { messages: [seenBy(account, message)] })
  }
  arrivals.forEach(listener => listener(message))
  return message
}
/** A notice in an account's system conversation. */
export const announce = (account: ImAccountId, text: string, time?: number) =>
  deliver({ from: '', to: account, conversationType: system, type: 'TIMTextElem', payload: { text }, time })

/** Tells everybody in the conversation how a message stands now. */
function change(message: Stored) {
  for (const account of audienceOf(message)) happen(account, { changes: [seenBy(account, message)] })
}
/**
 * The message keeps its place and number; unreadIn and lastOf pass over it from now on.
 */
export function withdraw(message: Stored) {
  message.isRevoked = true
  change(message)
}
export function modify(message: Stored, payload: Stored['payload']) {
  message.payload = payload
  change(message)
}

// ---- Conversations

interface State {
  /** In the account's list. */
  listed: boolean
  pinned: boolean
  /** Numbers of the last message read, and of the last one that the account has deleted. */
  read: number
  cleared: number
}
const states = new Map<ImAccountId, Map<string, State>>()
/**
 * Makes the state at the first asking and returns the stored object itself, so callers change it
 * in place. A state made this way is unlisted and doesn't appear in conversationsOf.
 */
function stateOf(account: ImAccountId, conversationID: string): State {
  const all = states.get(account) ?? new Map<string, State>()
  states.set(account, all)
  const state = all.get(conversationID) ?? { listed: false, pinned: false, read: 0, cleared: 0 }
  all.set(conversationID, state)
  return state
}
/**
 * The messages after the account's last deletion: with numbers 3, 8 and 12 in the thread and
 * cleared at 8, just 12 is left. They stand in the order of delivery, even if a given time says
 * otherwise.
 */
const visible = (account: ImAccountId, conversationID: string) => {
  const { cleared } = stateOf(account, conversationID)
  return (threads.get(threadOf(account, conversationID)) ?? []).filter(({ number }) => number > cleared)
}
/** The last message from one account to another that still stands. */
export const lastOf = (from: ImAccountId, to: ImAccountId) =>
  threads.get(pair(from, to))?.findLast(message => message.from === from && !message.isRevoked)
/**
 * An account's own messages, lines about the group and withdrawn messages don't count, though
 * their numbers may lie above read.
 */
export const unreadIn = (account: ImAccountId, conversationID: string) => {
  const { read } = stateOf(account, conversationID)
  return visible(account, conversationID).filter(
    ({ number, from, type, isRevoked }) =>
      number > read && from !== account && type !== 'TIMGroupTipElem' && !isRevoked,
  ).length
}
/** The ids of an account's conversations. */
export const conversationsOf = (account: ImAccountId) =>
  [...(states.get(account) ?? [])].filter(([, { listed }]) => listed).map(([conversationID]) => conversationID)

const remarks = new Map<string, string>()
/** The name that an account has given to another. */
export const setRemark = (account: ImAccountId, peer: ImAccountId, remark: string) => {
  remarks.set(`${account} ${peer}`, remark)
  happen(account)
}
export const remarkFor = (account: ImAccountId, peer: ImAccountId) => remarks.get(`${account} ${peer}`) ?? ''

/**
 * A conversation without visible messages has no lastMessage, and conversations then sorts it as
 * time 0. A group's conversation needs its group to exist, or groupOf refuses.
 */
function describe(account: ImAccountId, conversationID: string): ConversationProfile {
  const last = visible(account, conversationID).at(-1)
  const peer = peerOf(conversationID)
  const type = conversationID === system ? system : conversationID.startsWith('GROUP') ? 'GROUP' : 'C2C'
  const facts = {
    conversationID,
    type,
    remark: type === 'C2C' ? remarkFor(account, peer) : '',
    isPinned: stateOf(account, conversationID).pinned,
    unreadCount: unreadIn(account, conversationID),
    lastMessage: last && {
      messageForShow: messageForShow(seenBy(account, last)),
      lastTime: last.time,
      payload: last.payload as { operationType?: number },
    },
  } as const
  if (type === system) return facts
  if (type === 'C2C') return { ...facts, userProfile: profileOf(peer) ?? { userID: peer, nick: '', avatar: '' } }
  const { groupID, name, avatar, introduction, notification, joinOption } = groupOf(peer)
  return { ...facts, groupProfile: { groupID, name, avatar, introduction, notification, joinOption } }
}

export function markRead(account: ImAccountId, conversationID: string) {
  const state = stateOf(account, conversationID)
  const fresh = visible(account, conversationID).filter(({ number }) => number > state.read)
  // Nothing new means no event, so repeated calls stay silent.
  if (!fresh.length) return
  // Must move before the peer's views are built, since seenBy takes isPeerRead from it. Own
  // messages count as fresh too, so the mark may rise without a change for the peer.
  state.read = fresh.at(-1)!.number
  happen(account)
  const peer = peerOf(conversationID)
  const theirs = fresh.filter(({ from, conversationType }) => conversationType === 'C2C' && from === peer)
  if (theirs.length) happen(peer, { changes: theirs.map(message => seenBy(peer, message)) })
}
export function pin(account: ImAccountId, conversationID: string, pinned = true) {
  stateOf(account, conversationID).pinned = pinned
  happen(account)
}
/**
 * The thread stays, because others still read it. With 42 messages stored, both marks become 42,
 * so the old ones are hidden from this account; message 43 in this conversation would be visible
 * and list it again.
 */
function forget(account: ImAccountId, conversationID: string) {
  const cleared = messages.size
  states.get(account)?.set(conversationID, { listed: false, pinned: false, read: cleared, cleared })
  happen(account)
}

// ---- What the clients hear of it

const signedIn = new Map<ImAccountId, string>() // account → device
/**
 * Kept in memory in full: an event's number is its place in the list, from 1, which is what lets
 * since cut by number.
 */
const events = new Map<ImAccountId, ServiceEvent[]>()
/** Notes something for an account, and tells its phone: also that only its list of conversations has changed. */
function happen(userID: ImAccountId, what: Pick<ServiceEvent, 'messages' | 'changes'> = {}) {
  const all = events.get(userID) ?? []
  events.set(userID, all)
  const event = { userID, number: all.length + 1, ...what }
  all.push(event)
  // Without a signed-in device the event just waits in the list until login or events asks for it.
  const device = signedIn.get(userID)
  if (device) tell(device, 'chat', event)
}
/**
 * number is the last event the client knows: with 5 stored and 3 known, slice(3) gives events 4
 * and 5. Without it the client gets just the present count to go on from.
 */
const since = (userID: ImAccountId, number?: number) => {
  const all = events.get(userID) ?? []
  return { number: all.length, events: number === undefined ? [] : all.slice(number) }
}

// ---- The client's calls

const mayWrite = (userID: ImAccountId, to: string, conversationType: string) =>
  conversationType === 'GROUP' ? groupOf(to).members.has(userID) : areFriends(userID, to)
/**
 * Other conversations need no check, because threadOf builds their key from the asking account.
 */
function checkMember(userID: ImAccountId, conversationID: string) {
  if (conversationID.startsWith('GROUP') && !groupOf(peerOf(conversationID)).members.has(userID))
    refuse('你不在这个群里')
}
const own = (userID: ImAccountId, ID: string) => {
  const message = messages.get(ID)
  if (!message || !audienceOf(message).includes(userID)) refuse('没有这条消息')
  return message
}

/**
 * Run by serveMessaging after the signature is checked, so userID is the signed account. A call
 * that returns nothing is answered with a bare OK.
 */
const calls: Record<string, (body: Body, userID: ImAccountId) => object | void> = {
  login({ device, since: number }, userID) {
    const before = signedIn.get(userID)
    if (before && before !== device) tellConnected(before, 'kickedOut')
    signedIn.set(userID, device)
    return since(userID, number)
  },
  events({ device, since: number }, userID) {
    // If no device holds the account, as after a logout, the asking one takes it; a device that
    // was replaced is refused instead.
    if (!signedIn.has(userID)) signedIn.set(userID, device)
    if (signedIn.get(userID) !== device) refuse('已在其他设备上登录')
    return since(userID, number)
  },
  logout({ device }, userID) {
    // A late logout from a replaced device must not sign out its successor.
    if (signedIn.get(userID) === device) signedIn.delete(userID)
  },
  profile: (_, userID) => profileOf(userID) ?? refuse('没有这个账号'),
  updateProfile({ nick, avatar }, userID) {
    profiles.set(userID, { ...profiles.get(userID), ...(nick && { nick }), ...(avatar && { avatar }) })
  },

  conversations: (_, userID) => ({
    list: conversationsOf(userID)
      .map(conversationID => describe(userID, conversationID))
      .sort(
        (a, b) =>
          Number(b.isPinned) - Number(a.isPinned) || (b.lastMessage?.lastTime ?? 0) - (a.lastMessage?.lastTime ?? 0),
      ),
  }),
  conversation({ conversationID }, userID) {
    checkMember(userID, conversationID)
    stateOf(userID, conversationID).listed = true
    return { conversation: describe(userID, conversationID) }
  },
  markRead: ({ conversationID }, userID) => markRead(userID, conversationID),
  markAllRead(_, userID) {
    for (const id of conversationsOf(userID)) if (id.startsWith('C2C')) markRead(userID, id)
  },
  pin: ({ conversationID, isPinned }, userID) => pin(userID, conversationID, isPinned),
  deleteConversation: ({ conversationID }, userID) => forget(userID, conversationID),

  history({ conversationID, nextReqMessageID, count }, userID): History {
    checkMember(userID, conversationID)
    const all = visible(userID, conversationID)
    // The cursor is the oldest message already fetched, and the page ends before it. An unknown
    // one gives -1, which leads to an empty page marked complete.
    const end = nextReqMessageID ? all.findIndex(({ ID }) => ID === nextReqMessageID) : all.length
    // With 50 messages and a count of 15, the first page is indexes 35 to 49 and the next 20 to
    // 34; the last one starts at 0 and may be shorter.
    const first = Math.max(end - count, 0)
    return {
      messageList: all.slice(first, Math.max(end, 0)).map(message => seenBy(userID, message)),
      nextReqMessageID: all[first]?.ID ?? '',
      isCompleted: first === 0,
    }
  },
  send({ ID, to, conversationType, type, payload }, userID) {
    if (!mayWrite(userID, to, conversationType)) refuse('对方不是你的好友')
    // The ID comes from the client, so a repeated send returns the stored message instead of
    // adding another.
    return { message: seenBy(userID, deliver({ ID, from: userID, to, conversationType, type, payload })) }
  },
  modify({ ID, payload }, userID) {
    // own asks for a place in the audience, not for authorship, so either side can update a custom
    // message; withdraw is for the sender alone.
    const message = own(userID, ID)
    if (message.type !== 'TIMCustomElem' || message.isRevoked) refuse('不能修改这条消息')
    modify(message, payload)
    return { message: seenBy(userID, message) }
  },
  withdraw({ ID }, userID) {
    const message = own(userID, ID)
    if (message.from !== userID) refuse('不能撤回别人的消息')
    withdraw(message)
    return { message: seenBy(userID, message) }
  },

  myGroups: (_, userID) => ({
    list: [...groups.values()]
      .filter(({ members }) => members.has(userID))
      .map(({ groupID, name, avatar }) => ({ groupID, name, avatar })),
  }),
  joinGroup({ groupID }, userID) {
    const group = groupOf(groupID)
    if (group.members.has(userID)) return { status: 'AlreadyInGroup' }
    if (group.joinOption === 'DisableApply') refuse('该群禁止加入')
    if (group.joinOption === 'NeedPermission') {
      // Asking again doesn't queue the account twice or bother the owner again.
      if (joiners.some(joiner => joiner.group === group && joiner.account === userID)) return { status: 'Waiting' }
      joiners.push({ group, account: userID })
      for (const [account, { role }] of group.members)
        if (role === 'Owner') announce(account, `${nameOf(userID)} 申请加入群聊“${group.name}”`)
      return { status: 'Waiting' }
    }
    enter(group, userID)
    tip(group, `${nameOf(userID)} 加入了群聊`)
    return { status: 'JoinedSuccess' }
  },
  groupMembers({ groupID, count, offset }, userID) {
    const { members } = groupOf(groupID)
    if (!members.has(userID)) refuse('你不在这个群里')
    const lastTime = (account: ImAccountId) => threads.get(`GROUP${groupID}`)?.findLast(m => m.from === account)?.time
    const list: GroupMemberProfile[] = [...members].slice(offset, offset + count).map(([account, member]) => {
      // Undefined for a member who hasn't written, which becomes an empty text. Otherwise the age
      // goes to moment as minutes, negative for the past: 90 seconds ago is -1.5.
      const time = lastTime(account)
      return {
        ...(profileOf(account) ?? { userID: account, nick: '', avatar: '' }),
        ...member,
        lastSendMsgTime: time ? moment((time - Date.now() / 1000) / 60).slice(5, 16) : '',
      }
    })
    return { list }
  },
  quitGroup({ groupID }, userID) {
    const group = groupOf(groupID)
    const member = group.members.get(userID) ?? refuse('你不在这个群里')
    if (member.role === 'Owner') refuse('群主不能退出群聊')
    // Leaving comes first, so the tip goes to those who remain and doesn't list the conversation
    // again for the one who left.
    leave(group, userID)
    tip(group, `${nameOf(userID)} 退出了群聊`)
  },
  addToGroup({ groupID, userIDs }: Body, userID) {
    const group = groupOf(groupID)
    if (!group.members.has(userID)) refuse('你不在这个群里')
    // Checked for the whole list before anyone enters, so one unknown account leaves the group as
    // it was.
    if ((userIDs as ImAccountId[]).some(account => !profileOf(account))) refuse('用户不存在')
    const existed = (userIDs as ImAccountId[]).filter(account => group.members.has(account))
    const added = (userIDs as ImAccountId[]).filter(account => !group.members.has(account))
    for (const account of added) enter(group, account)
    if (added.length) tip(group, `${nameOf(userID)} 邀请 ${added.map(nameOf).join('、')} 加入了群聊`)
    return { added, existed }
  },
}

// ---- The administration API

const administration: Record<string, (body: Body) => object | void> = {
  'im_open_login_svc/account_check': ({ CheckItem }) => ({
    ResultItem: (CheckItem as { UserID: string }[]).map(({ UserID }) => ({
      UserID,
      AccountStatus: profileOf(UserID) ? 'Imported' : 'NotImported',
    })),
  }),
  'openim/get_c2c_unread_msg_num': ({ To_Account }) => ({
    AllC2CUnreadMsgNum: conversationsOf(To_Account)
      .filter(id => id.startsWith('C2C'))
      .reduce((sum, id) => sum + unreadIn(To_Account, id), 0),
  }),
  'openim/sendmsg'({ From_Account, To_Account, MsgBody }) {
    if (!profileOf(To_Account)) refuse('没有这个账号')
    for (const { MsgType, MsgContent } of MsgBody as { MsgType: 'TIMTextElem'; MsgContent: { Text: string } }[])
      deliver({
        from: From_Account,
        to: To_Account,
        conversationType: 'C2C',
        type: MsgType,
        payload: { text: MsgContent.Text },
      })
  },
  'sns/friend_add': ({ From_Account, AddFriendItem }) =>
    (AddFriendItem as { To_Account: string }[]).forEach(({ To_Account }) => befriend(From_Account, To_Account)),
  'sns/friend_delete': ({ From_Account, To_Account }) =>
    (To_Account as string[]).forEach(account => unfriend(From_Account, account)),

  'group_open_http_svc/get_role_in_group': ({ GroupId, User_Account }) => ({
    UserIdList: (User_Account as string[]).flatMap(account => {
      const member = groupOf(GroupId).members.get(account)
      return member ? [{ Member_Account: account, Role: member.role }] : []
    }),
  }),
  'group_open_http_svc/modify_group_base_info'({ GroupId, Name, ApplyJoinOption, Notification }) {
    const group = groupOf(GroupId)
    // Object.assign changes the stored group and returns it, so the tip goes out with the new name
    // in place. An empty name changes nothing.
    if (Name) tip(Object.assign(group, { name: Name }), `群名称已修改为“${Name}”`)
    if (ApplyJoinOption) group.joinOption = ApplyJoinOption
    // An empty notice clears the old one without a tip; a missing field leaves it alone.
    if (Notification !== undefined) {
      group.notification = Notification
      if (Notification) tip(group, `群公告：${Notification}`)
    }
  },
  'group_open_http_svc/modify_group_member_info'({ GroupId, Member_Account, Role }) {
    const member = groupOf(GroupId).members.get(Member_Account) ?? refuse('该用户不在群里')
    if (member.role === 'Owner') refuse('不能修改群主的身份')
    member.role = Role
  },
  'group_open_http_svc/delete_group_member'({ GroupId, MemberToDel_Account }) {
    const group = groupOf(GroupId)
    for (const account of MemberToDel_Account as string[]) {
      const member = group.members.get(account) ?? refuse('该用户不在群里')
      if (member.role === 'Owner') refuse('不能移除群主')
      leave(group, account)
      // The tip below no longer reaches the account, so it gets a notice of its own.
      announce(account, `您已被移出群聊“${group.name}”`)
      tip(group, `${nameOf(account)} 被移出了群聊`)
    }
  },
  'group_open_http_svc/destroy_group': ({ GroupId }) => dissolve(groupOf(GroupId)),
}

const badSignature = { ActionStatus: 'FAIL', ErrorCode: 70009, ErrorInfo: 'UserSig verification failed' }
/**
 * work must be synchronous: a promise would spread to nothing, and a refusal inside it would miss
 * the catch. Errors other than a Refusal are thrown on to Fastify.
 */
function settle(work: () => object | void) {
  try {
    return { ActionStatus: 'OK', ...work() }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return { ActionStatus: 'FAIL', ErrorCode: 10000, ErrorInfo: error.message }
  }
}

const mostBytes = 200 * 1024 * 1024 // a minute of video
export function serveMessaging(app: FastifyInstance) {
  // The client proves itself with each call by the signature of its account.
  app.post<{ Params: { call: string } }>('/im/client/:call', request => {
    const body = JSON.parse(String(request.body || '{}')) as Body
    const call = calls[request.params.call]
    if (body.userSig !== signatureFor(body.userID)) return badSignature
    return settle(() => (call ? call(body, body.userID) : refuse('unknown call')))
  })
  app.post('/im/client/upload', { bodyLimit: mostBytes }, async request => {
    const given: Record<string, unknown> = {}
    const files: { type: string; body: Buffer }[] = []
    // The files have to be drained as the parts arrive, and the fields may come after them, so the
    // signature is checked when the whole form is read.
    for await (const part of request.parts({ limits: { fileSize: mostBytes } })) {
      if (part.type === 'field') given[part.fieldname] = part.value
      else files.push({ type: part.mimetype, body: await part.toBuffer() })
    }
    if (given.userSig !== signatureFor(String(given.userID))) return badSignature
    return settle(() => {
      // The first file decides: video/mp4 passes and application/pdf is refused. A second one, if
      // sent, goes along to keepUpload.
      const [file, still] = files
      if (!file || !/^(image|audio|video)\//.test(file.type)) refuse('不支持的文件')
      return { url: keepUpload(file.type, file.body, still) }
    })
  })
  app.post<{ Params: { '*': string }; Querystring: { identifier?: string; usersig?: string } }>('/im/v4/*', request => {
    const { identifier, usersig } = request.query
    if (identifier !== 'administrator' || usersig !== signatureFor('administrator')) return badSignature
    const call = administration[request.params['*']]
    return settle(() => (call ? call(JSON.parse(String(request.body || '{}'))) : refuse('unknown call')))
  })
  app.post('/monitor', (_request, reply) => reply.code(204).send())
}
