/**
 * The one door to the messaging service: no page and no other module talks to it, but for the administration calls in
 * `admin.ts`. Everything happens in the name of the account that is signed in; calls made earlier wait for the sign-in.
 *
 *   signIn, signOut · myProfile, updateMyProfile
 *   conversations, conversation, markRead, markAllRead, pin, deleteConversation
 *   history, create, send, modify, withdraw
 *   myGroups, joinGroup, groupMembers, quitGroup, addToGroup
 *
 * A call rejects with `Refused` when the service says no, and with another error when it can't be reached.
 *
 *   onMessages       what others have written, in order
 *   onSent           what the user has written, once the service has it
 *   onChanges        messages that were read by the other one, withdrawn or modified, as they are now
 *   onConversations  the whole list, whenever something in it has changed
 *   onKickedOut      the account was signed in on another device
 *   onWanted         something asks for the service after that: the user goes on here
 *
 * Each returns what ends the listening; in a component's set-up it ends by itself. Events are numbered: what happened
 * while the line was down is fetched when it is back, and nothing is told twice.
 */
import { getCurrentScope, onScopeDispose } from 'vue'
import { settings } from '@/settings'
import { pause } from '@/phone/feedback'
import { onLine, onLineOpen } from '@/phone/push'
import { loginid } from '@/wire/session'
import {
  payloadOf,
  type ChatMessage,
  type ConversationId,
  type ConversationProfile,
  type ImAccountId,
  type MessageOf,
  type MessageType,
  type Payloads,
} from './api'

export class Refused extends Error {}
/** Not the user's matter: the sign-in is on its way again. */
const badSignature = 70009

interface Account {
  userID: ImAccountId
  userSig: string
  device: string
}
/** One thing that has happened to an account. */
export interface ServiceEvent {
  userID: ImAccountId
  number: number
  messages?: ChatMessage[]
  changes?: ChatMessage[]
}

// ---- The way to the service

let account: Account | undefined
/** Another device has the account. */
let isAway = false
const waiting = new Set<(who: Account) => void>()
function present() {
  if (account) return account
  if (isAway) wanted.tell()
  isAway = false
  return new Promise<Account>((done, failed) => {
    const late = setTimeout(() => (waiting.delete(arrived), failed(new Error('not signed in'))), 15_000)
    const arrived = (who: Account) => (clearTimeout(late), done(who))
    waiting.add(arrived)
  })
}

async function post<T>(path: string, body: string | FormData): Promise<T> {
  const late = new AbortController()
  const timer = setTimeout(() => late.abort(), typeof body === 'string' ? 20_000 : 300_000)
  try {
    const headers = typeof body === 'string' ? { 'content-type': 'application/json' } : undefined
    const request = { method: 'POST', headers, body, signal: late.signal }
    const response = await fetch(`${settings.imAdminHost}/client/${path}`, request)
    const answer = (await response.json()) as T & { ActionStatus: string; ErrorCode?: number; ErrorInfo?: string }
    if (answer.ErrorCode === badSignature) throw new Error(answer.ErrorInfo)
    if (answer.ActionStatus !== 'OK') throw new Refused(answer.ErrorInfo)
    return answer
  } finally {
    clearTimeout(timer)
  }
}
async function call<T = unknown>(path: string, fields: object = {}, who: Account | Promise<Account> = present()) {
  return post<T>(path, JSON.stringify({ SDKAppID: settings.SDKAppID, ...(await who), ...fields }))
}

let last: Promise<unknown> = Promise.resolve()
/** What must arrive in the order in which it was called. */
function inTurn<T>(work: () => Promise<T>) {
  const next = last.then(work)
  last = next.catch(() => {})
  return next
}

// ---- Events

const listeners = <T>() => {
  const all = new Set<(news: T) => void>()
  const listen = (listener: (news: T) => void) => {
    all.add(listener)
    const off = () => void all.delete(listener)
    if (getCurrentScope()) onScopeDispose(off)
    return off
  }
  return { all, listen, tell: (news: T) => [...all].forEach(listener => listener(news)) }
}
const received = listeners<ChatMessage[]>()
const sent = listeners<ChatMessage>()
const changed = listeners<ChatMessage[]>()
const lists = listeners<ConversationProfile[]>()
const kicked = listeners<void>()
const wanted = listeners<void>()
export const onMessages = received.listen
export const onSent = sent.listen
export const onChanges = changed.listen
export const onConversations = lists.listen
export const onKickedOut = kicked.listen
export const onWanted = wanted.listen

/** The last event that was told, and whose it was; unknown until the first sign-in is through. */
let seen: number | undefined
let seenBy: ImAccountId | undefined
/** Only messages that can be shown. */
const readable = (messages: ChatMessage[]) =>
  messages.flatMap(message => {
    const payload = payloadOf(message.type, message.payload)
    return payload ? [{ ...message, payload } as ChatMessage] : message.isRevoked ? [message] : []
  })
function take(events: ServiceEvent[]) {
  const fresh = events.filter(event => event.userID === account?.userID && event.number > seen!)
  for (const { number, messages, changes } of fresh) {
    seen = number
    if (messages) received.tell(readable(messages))
    if (changes) changed.tell(readable(changes))
  }
  if (fresh.length) void tellList()
}
let asked = 0
async function tellList() {
  if (!lists.all.size) return
  const mine = ++asked
  await pause(50) // events come in bunches
  const list = mine === asked && (await conversations().catch(() => undefined))
  if (list && mine === asked) lists.tell(list)
}
/** What the line hasn't brought. */
const eventsFor = (who: Account, path: 'login' | 'events') =>
  call<{ number: number; events: ServiceEvent[] }>(path, { since: seen }, who)
async function catchUp(who: Account) {
  const { events } = await eventsFor(who, 'events')
  if (who.userID === account?.userID) take(events)
}
const missed = () => account && void catchUp(account).catch(() => {}) // the next event tries again
onLineOpen(missed)
onLine<ServiceEvent>('chat', event => {
  if (event.number === (seen ?? NaN) + 1) take([event])
  else if (!(event.number <= seen!)) missed()
})
onLine('kickedOut', () => {
  if (!account) return
  account = undefined
  isAway = true
  kicked.tell()
})

// ---- The account

export const signIn = (userID: ImAccountId, userSig: string, device: string) =>
  inTurn(async () => {
    const who = { userID, userSig, device }
    account &&= account.userID === userID ? who : undefined
    if (seenBy !== userID) seen = undefined
    seenBy = userID
    // What is read from now on holds all that was told before: nothing falls in between.
    const { number, events } = await eventsFor(who, 'login')
    account = who
    isAway = false
    seen ??= number
    take(events)
    waiting.forEach(arrived => arrived(who))
    waiting.clear()
  })
export const signOut = () =>
  inTurn(async () => {
    if (!account) return
    const leaving = call('logout')
    account = undefined
    await leaving.catch(() => {})
  })

export interface Profile {
  userID: ImAccountId
  nick: string
  avatar: string
}
export const myProfile = () => call<Profile>('profile')
/** What others see of the user in chats. A failure changes nothing. */
export const updateMyProfile = (profile: { nick?: string; avatar?: string }) =>
  inTurn(async () => {
    if (account) await call('updateProfile', profile).catch(() => {})
  })

// ---- Conversations

/** Pinned ones first, then by their last message. */
export const conversations = async () => (await call<{ list: ConversationProfile[] }>('conversations')).list
/** Also of somebody to whom the user has never written: the conversation is then in the list, and empty. */
export const conversation = async (conversationID: ConversationId) =>
  (await call<{ conversation: ConversationProfile }>('conversation', { conversationID })).conversation
export const markRead = (conversationID: ConversationId) => call('markRead', { conversationID })
/** All one-to-one conversations. */
export const markAllRead = () => call('markAllRead')
export const pin = (conversationID: ConversationId, isPinned: boolean) => call('pin', { conversationID, isPinned })
/** For the user alone; what was written in it goes too. */
export const deleteConversation = (conversationID: ConversationId) => call('deleteConversation', { conversationID })

// ---- Messages

export interface History {
  /** The oldest first. */
  messageList: ChatMessage[]
  /** Where the next page goes on. */
  nextReqMessageID: string
  /** There is nothing older. */
  isCompleted: boolean
}
/** 20 messages, the newest or those before the given one. */
export async function history(conversationID: ConversationId, nextReqMessageID = ''): Promise<History> {
  const page = await call<History>('history', { conversationID, nextReqMessageID, count: 20 })
  return { ...page, messageList: readable(page.messageList) }
}

/** Pictures, voices and videos carry the address of a copy on this phone until they are sent. */
export function create<T extends MessageType>(
  { conversationID, type: conversationType }: Pick<ConversationProfile, 'conversationID' | 'type'>,
  to: string,
  type: T,
  payload: Payloads[T],
): MessageOf<T> {
  const ID = Array.from(crypto.getRandomValues(new Uint8Array(12)), byte => (byte % 36).toString(36)).join('')
  return {
    ID: `${Date.now()}-${ID}`,
    type,
    flow: 'out',
    from: loginid.get(), // also before the sign-in is through
    to,
    conversationID,
    conversationType,
    time: Math.floor(Date.now() / 1000),
    nick: '',
    avatar: '',
    isPeerRead: false,
    isRevoked: false,
    payload,
  }
}

/** Tries again where the service couldn't be reached: a phone is often without a line for some seconds. */
async function patiently<T>(work: () => Promise<T>, isFinal: (error: unknown) => boolean): Promise<T> {
  for (let patience = 1000; ; patience *= 2) {
    try {
      return await work()
    } catch (error) {
      if (isFinal(error) || patience > 4000) throw error
      await pause(patience)
    }
  }
}
const isRefusal = (error: unknown) => error instanceof Refused

const isLocal = (address: string) => address.startsWith('blob:')
/** The address at the service; a video's first frame travels with it. */
async function upload(address: string, still = '') {
  const body = new FormData()
  for (const [name, value] of Object.entries(await present())) body.append(name, value as string)
  for (const file of [address, still]) if (isLocal(file)) body.append('file', await (await fetch(file)).blob(), 'file')
  // What took too long would take as long once more.
  const isFinal = (error: unknown) => isRefusal(error) || (error as Error).name === 'AbortError'
  return (await patiently(() => post<{ url: string }>('upload', body), isFinal)).url
}
/** Puts the service's addresses in place of the phone's own copies, which are let go. */
async function uploaded({ type, payload }: ChatMessage) {
  if (type === 'TIMVideoFileElem' && isLocal(payload.videoUrl)) {
    const { videoUrl, thumbUrl } = payload
    payload.videoUrl = payload.remoteVideoUrl = await upload(videoUrl, thumbUrl)
    payload.thumbUrl = ''
    release({ videoUrl, thumbUrl })
  } else if ('url' in payload && isLocal(payload.url)) {
    const { url } = payload
    payload.url = await upload(url)
    release({ url })
  }
}
/** Copies of what was sent, or won't be. */
export const release = (payload: object) => Object.values(payload).forEach(copy => URL.revokeObjectURL(String(copy)))
/**
 * Resolves once the service has the message, whose sender and time it then fills in. A message that got lost on the
 * way is sent again; the service knows it by its id and keeps it once. `ready` hears when only its text is left to go.
 */
export async function send<M extends ChatMessage>(message: M, ready?: () => void): Promise<M> {
  await uploaded(message)
  ready?.()
  const who = await present() // a sign-in takes its turn, too, and would wait for the message
  const { ID, type, to, conversationType, payload } = message
  return inTurn(async () => {
    const fields = { ID, type, to, conversationType, payload }
    const answer = await patiently(() => call<{ message: ChatMessage }>('send', fields, who), isRefusal)
    Object.assign(message, answer.message, { payload: message.payload })
    sent.tell(message)
    return message
  })
}
/** A card's new payload, for both sides. */
export const modify = async (message: ChatMessage) =>
  (
    await patiently(
      () => call<{ message: ChatMessage }>('modify', { ID: message.ID, payload: message.payload }),
      isRefusal,
    )
  ).message
/** Takes back what the user has sent, for both sides. */
export const withdraw = async (message: ChatMessage) =>
  (await patiently(() => call<{ message: ChatMessage }>('withdraw', { ID: message.ID }), isRefusal)).message

// ---- Groups, by their bare id

export type GroupRole = 'Owner' | 'Admin' | 'Member'
export interface GroupMemberProfile {
  userID: ImAccountId
  nick: string
  avatar: string
  role: GroupRole
  /** A text to show; empty for who has said nothing yet. */
  lastSendMsgTime: string
}
export const myGroups = async () =>
  (await call<{ list: { groupID: string; name: string; avatar: string }[] }>('myGroups')).list
/** Another status: the group's owner has to agree first. */
export const joinGroup = async (groupID: string) =>
  (await call<{ status: 'AlreadyInGroup' | 'JoinedSuccess' | 'Waiting' }>('joinGroup', { groupID })).status
export const groupMembers = async (groupID: string, count = 50, offset = 0) =>
  (await call<{ list: GroupMemberProfile[] }>('groupMembers', { groupID, count, offset })).list
export const quitGroup = (groupID: string) => call('quitGroup', { groupID })
/** Who came in, and who was in already. */
export const addToGroup = (groupID: string, userIDs: ImAccountId[]) =>
  call<{ added: ImAccountId[]; existed: ImAccountId[] }>('addToGroup', { groupID, userIDs })
