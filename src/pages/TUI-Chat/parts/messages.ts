/** The messages of one conversation, as far back as they were read. */
import { ref, shallowReactive, shallowRef } from 'vue'
import type { ChatMessage, ConversationId } from '@/subjects/chat/api'
import { history, onChanges, onMessages, onSent } from '@/subjects/chat/client'

/** `failed` marks what was shown before the service had it, and never got there. */
export type Row = ChatMessage & { failed?: boolean }

export function useMessages(conversationID: () => ConversationId | undefined, received: (count: number) => void) {
  /** The oldest first. Each row follows its own changes. */
  const messages = shallowRef<Row[]>([])
  const loading = ref(false)
  const failed = ref(false)
  /** Nothing older is to be had. */
  const complete = ref(false)
  let next = ''

  const shown = new Map<string, Row>()
  /** Changes of messages that aren't here yet: a receipt can overtake the message itself. */
  const early = new Map<string, ChatMessage>()
  /** Only what isn't shown yet: live messages may arrive before the page that holds them. */
  const fresh = (arrived: Row[]) =>
    arrived
      .filter(({ ID }) => !shown.has(ID))
      .map(message => {
        const row = shallowReactive(Object.assign(message, early.get(message.ID)))
        shown.set(row.ID, row)
        return row
      })

  /** The newest page, then the ones before it. */
  async function older() {
    const id = conversationID()
    if (!id || loading.value || complete.value) return
    loading.value = true
    failed.value = false
    try {
      // A page may hold nothing that can be shown.
      do {
        const page = await history(id, next)
        messages.value = [...fresh(page.messageList), ...messages.value]
        // An answer that leads no further is the last one
        complete.value = page.isCompleted || page.nextReqMessageID === next
        next = page.nextReqMessageID
      } while (!messages.value.length && !complete.value)
    } catch {
      failed.value = true
    } finally {
      loading.value = false
    }
  }
  function append(...arrived: Row[]) {
    const rows = fresh(arrived)
    if (rows.length) messages.value = [...messages.value, ...rows]
    return rows
  }
  const replace = (message: ChatMessage) => {
    const row = shown.get(message.ID)
    if (row) Object.assign(row, message)
    else early.set(message.ID, message)
  }
  onMessages(arrived => {
    const count = append(...arrived.filter(message => message.conversationID === conversationID())).length
    if (count) received(count)
  })
  // Also from another page: the chat was left while it was on its way, or opened a second time.
  onSent(message => message.conversationID === conversationID() && append(message))
  onChanges(changes => changes.filter(message => message.conversationID === conversationID()).forEach(replace))

  return { messages, loading, failed, complete, older, append, replace }
}
