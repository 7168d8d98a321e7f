import { computed, reactive, ref, shallowRef, triggerRef, watch } from 'vue'
import { $openBind } from '@/subjects/account/gate'
import { $getIntegralPop } from '@/subjects/payment/pay'
import { moreAtBottom } from '@/kit/bottom'
import { useBusy } from '@/kit/busy'
import { sendsOnce } from '@/kit/once'
import { usePagedList, type PagedList } from '@/kit/paged-list'
import { during, sheet, toast } from '@/phone/feedback'
import { onShow, usePage } from '@/phone/pages'
import { shieldPage } from '@/phone/veil'
import type { Reply } from '@/wire/ask'
import { loginid } from '@/wire/session'
import { readTime } from '@/wire/times'

/** A comment below a post, or a reply to it: topics and articles write them in different ways. */
export interface Said {
  id: string
  /** The writer's account. */
  userId: string
  userName: string
  userImage: string
  text: string
  picture?: string | null
  time: string
  /** 1: the user likes it. */
  praise: number
  praiseSize: number
  /** Tells which comment a reply stands under. */
  thread: string
  /** Whom a reply answers. */
  to?: string
  /** Of a comment: its first replies, and how many there are. */
  replies?: Said[]
  size?: number
}
/** What is written goes out as a comment, as a reply, or along with the post that is passed on. */
type Mode = 'comment' | 'reply' | 'forward'

export interface TalkRules {
  comments: (page: number) => Promise<Said[] | undefined>
  /** Of a comment, or of the one that a reply stands under. */
  replies: (said: Said, page: number) => Promise<Said[] | undefined>
  /** Both answer "true" when points were earned. */
  comment: (text: string, picture: string) => Promise<Reply<string | null>>
  reply: (text: string, answered: Said, picture: string) => Promise<Reply<string | null>>
  forward: (text: string) => Promise<Reply<null>>
  /** Times of the user's latest posts that pass this one on with these words. */
  forwarded: (text: string) => Promise<string[] | undefined>
  like: (said: Said) => Promise<unknown>
  drop: (said: Said) => Promise<unknown>
  /** The post has one more comment, or one less. */
  counted?: (by: 1 | -1) => void
  /** What is said once the reply that shows below its comment is gone. */
  replyDropped?: string
  /** Visitors are led to the login before they write a reply, not only when they send it. */
  membersReply?: boolean
}

/** What is said below a post: read, answered, liked, deleted; and the box in which all of it is written. */
export function useTalk(rules: TalkRules) {
  const page = usePage()
  const id = (said: Said) => said.id
  const alive = (found: Said[] | undefined) => found?.map(said => reactive(said))

  const list = usePagedList<Said>(async page => alive(await rules.comments(page)), { id })
  onShow(list.refresh)
  moreAtBottom(list, '暂无更多评论')

  /** The comment whose replies are all shown. */
  const opened = shallowRef<Said>()
  // Read anew, it stays the same comment here and in the list: likes show in both
  watch(list.rows, rows => (opened.value &&= rows.find(({ id }) => id === opened.value?.id) ?? opened.value))
  const replies: PagedList<Said> = usePagedList(
    async page => {
      const comment = opened.value
      return comment && alive(await rules.replies(comment, page))
    },
    { id, last: () => replies.rows.value.length >= (opened.value?.size ?? Infinity) },
  )
  function open(comment: Said | undefined) {
    opened.value = comment
    if (comment) void replies.restart()
  }

  /** After a lost answer, which may have changed what is said. */
  const reread = () => [list.refresh(), opened.value && replies.refresh()]

  // ---- Writing. What was typed stays until it has been sent.

  const mode = shallowRef<Mode>()
  const answered = shallowRef<Said>()
  const text = ref('')
  const picture = ref('')
  const hint = computed(
    () =>
      ({ comment: '请输入内容', reply: `回复${answered.value?.userName}`, forward: '转发描述' })[
        mode.value ?? 'comment'
      ],
  )
  async function write(as: Mode, to?: Said) {
    if ((as !== 'reply' || rules.membersReply) && (await $openBind())) return
    shieldPage() // the button that sends stands where one has tapped
    answered.value = to
    mode.value = as
    triggerRef(mode) // one reply after another: the field takes the cursor again
  }
  const once = sendsOnce()
  /** When the user has said the same. New comments come first, new replies last. */
  async function saidAt(words: string, image: string, to?: Said) {
    const isIt = (said: Said) =>
      said.userId === loginid.get() &&
      said.text === words &&
      (said.picture || '') === image &&
      (!to || said.to === to.userName)
    const times: string[] = []
    for (let page = 1; ; page++) {
      const found = await (to ? rules.replies(to, page) : rules.comments(page))
      if (!found) return undefined
      times.push(...found.filter(isIt).map(said => said.time))
      if (!to || found.length < 10 || page === 20) return times
    }
  }
  const { busy, run: send } = useBusy(async () => {
    if (await $openBind()) return
    if (!text.value) return toast('内容不能为空')
    const as = mode.value!
    const words = text.value
    const to = as === 'reply' ? answered.value : undefined
    const forwards = as === 'forward'
    const image = forwards ? '' : picture.value
    const reply = await once<string | null>(
      JSON.stringify([as, to?.id, words, image]),
      () => (forwards ? rules.forward(words) : to ? rules.reply(words, to, image) : rules.comment(words, image)),
      async since => {
        const times = await (forwards ? rules.forwarded(words) : saidAt(words, image, to))
        return times?.filter(time => readTime(time) >= since).map(() => null)
      },
    )
    if (!reply.ok) return page.say(reply.message)
    text.value = picture.value = ''
    mode.value = undefined
    if (as === 'comment') rules.counted?.(1)
    if (!page.isOnTop()) return
    if (forwards) return toast('转发成功', { icon: 'success' })
    toast('评论成功', { icon: 'success' })
    void list.refresh()
    if (String(reply.data).includes('true')) await $getIntegralPop(3, '', 1)
  })

  // ---- What can be done with one's own words, and with others'

  async function drop(said: Said, comment?: Said) {
    if (said.userId !== loginid.get()) return toast('你没权限删除该评论')
    if ((await during('', rules.drop(said), true)) === undefined) {
      await Promise.all(reread())
      // It may have gone, and only the answer got lost
      if (comment || list.rows.value.some(({ id }) => id === said.id)) return
    }
    if (!comment) {
      page.say('评论已删除', { icon: 'success' })
      rules.counted?.(-1)
      return list.remove(said)
    }
    page.say((!opened.value && rules.replyDropped) || '删除成功', { icon: 'success' })
    if (opened.value) void replies.remove(said)
    await list.refresh()
  }
  /** A reply comes with its comment. */
  async function hold(said: Said, report: () => unknown, comment?: Said) {
    const at = await sheet({ items: ['删除', '举报'] })
    if (at === 0) await drop(said, comment)
    if (at === 1) report()
  }

  return { list, opened, replies, open, reread, mode, text, picture, hint, write, busy, send, like: rules.like, hold }
}
export type Talk = ReturnType<typeof useTalk>
