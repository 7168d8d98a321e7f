/** The way of a message out of the chat. */
import { friendAddConsult } from '@/subjects/chat/admin'
import { provingInfo, type ChatMessage, type ConversationId, type ConversationProfile } from '@/subjects/chat/api'
import { Refused, send } from '@/subjects/chat/client'
import { emit } from '@/phone/events'
import { report } from '@/phone/monitor'
import { seek } from '@/wire/ask'
import { loginid } from '@/wire/session'

let succeeded = false
/** Conversations to which something is on its way, or has got through. */
export const written = new Map<ConversationId, 'on its way' | 'through'>()
/** A friend at the back end whom the messaging service refuses: it has missed how the friendship began. */
async function isMissed(error: unknown, { conversationType, to }: ChatMessage) {
  if (!(error instanceof Refused) || conversationType !== 'C2C') return false
  const found = await seek(provingInfo, { mianId: loginid.get(), toUserId: to })
  return found?.relation === 1 && !!(await friendAddConsult(to))
}
/** Answers the error of a message that didn't get through. */
export async function deliver(message: ChatMessage, ready?: () => void) {
  written.set(message.conversationID, 'on its way')
  try {
    await send(message, ready).catch(async error => {
      if (!(await isMissed(error, message))) throw error
      await send(message)
    })
    written.set(message.conversationID, 'through')
    if (!succeeded) report('sendMessage', 'sendMessage-success')
    succeeded = true
  } catch (error) {
    written.delete(message.conversationID)
    report('sendMessage', `sendMessage-failed#error: ${error}`)
    // The other one has ended the friendship: the chat then shows the way to ask anew.
    if (error instanceof Refused && message.conversationType === 'C2C')
      emit('friendsChanged', { toAccount: message.to })
    return error
  }
}

export const failureOf = (error: unknown, type: ConversationProfile['type'] = 'C2C') =>
  `${error instanceof Refused ? (type === 'GROUP' ? '你已不在该群聊' : '对方不是你的好友') : '网络不给力'}，消息发送失败`
