/** What the parts of the chat hand to each other, and the events between them. */
import type { ConversationProfile, ImAccountId, MessageOf } from '@/subjects/chat/api'
import { stored } from '@/phone/storage'

declare module '@/phone/events' {
  interface Events {
    /** One voice message starts or ends: the others fall silent. */
    audioUpdate: { msg: '语音更新' }
    videoPlayerHandler: { isPlay: boolean; message: MessageOf<'TIMVideoFileElem'> }
  }
}

/** Whom one is writing to. */
export const conversationIDFriends = stored<ImAccountId>('conversationIDFriends', '')
export const temporaryconversation = stored<ConversationProfile | null>('temporaryconversation', null)
/** What the card picker offers. */
export const sendordernum = stored<0 | 1 | 2 | 3 | 4>('sendordernum', 0)
