import { onBeforeUnmount, ref } from 'vue'
import { $openBind } from '@/subjects/account/gate'
import { $getIntegralPop } from '@/subjects/payment/pay'
import { sendsOnce } from '@/kit/once'
import { decide, during, pause, toast } from '@/phone/feedback'
import { back, onBackPress, onHide, usePage } from '@/phone/pages'
import type { Stored } from '@/phone/storage'
import type { Reply } from '@/wire/ask'
import { readTime } from '@/wire/times'
import { tellSquare } from './events'

/** A draft, with what was sent of it and may have arrived. */
export type Kept<D> = D & { doubts?: [thing: string, since: number][] }

interface Rules<D> {
  place: Stored<Kept<D> | ''>
  /** What would be lost now, if anything; `asked` when its writer decides what becomes of it. */
  unsent: (asked: boolean) => D | undefined
  restore: (draft: D) => unknown
  /** A draft that is taken up again leaves its place. */
  movesOut?: boolean
  texts: { offer: string; sending: string; refused: string }
  /** The place of this deed among those that earn points. */
  deed: number
}

/** A post while it is being written: it goes out once, is kept when its writer leaves, and offered again later. */
export function useWriting<D extends object>({ place, unsent, restore, movesOut, texts, deed }: Rules<D>) {
  const page = usePage()
  const state = ref<'writing' | 'sending' | 'done'>('writing')

  const doubts = new Map<string, number>()
  const once = sendsOnce(doubts)
  /** `gist` tells one post from another; `own` gives the latest of the user's, each with its time and gist. */
  async function publish(
    gist: string,
    send: () => Promise<Reply<string | null>>,
    own: () => Promise<[time: string, gist: string][] | undefined>,
  ) {
    const look = async (since: number) =>
      (await own())?.filter(([time, other]) => other === gist && readTime(time) >= since).map(() => null)
    if (state.value !== 'writing') return
    state.value = 'sending'
    if (await $openBind()) return void (state.value = 'writing') // what was written stays for after the login
    const reply = await during(texts.sending, once<string | null>(gist, send, look), true)
    state.value = reply.ok ? 'done' : 'writing'
    if (!reply.ok) return page.say(reply.code ? texts.refused : reply.message)
    dropDraft()
    tellSquare()
    if (!page.isOnTop()) return
    toast('创建成功', { icon: 'success' })
    await during('', pause(1000), true) // nothing can be tapped on a page that is about to go
    if (page.isOnTop()) await (String(reply.data).includes('true') ? $getIntegralPop(deed, '', 2) : back())
  }

  // ---- Leaving, and coming back to what was left

  /** An earlier draft waits for its writer's answer: nothing here drops or replaces it unasked. */
  let undecided = !!place.get()
  let keptUnasked = false
  const dropDraft = () => undecided || place.remove()
  function keep(draft: D, unasked = false) {
    place.set({ ...draft, doubts: [...doubts] })
    undecided = false
    keptUnasked = unasked
  }
  /** The phone may end an app in the background, and the server a session: what was written is offered again then. */
  function keepUnasked() {
    if (state.value === 'done' || undecided) return
    const draft = unsent(false)
    if (draft) keep(draft, true)
    else if (keptUnasked) place.remove()
  }
  onHide(keepUnasked)
  onBeforeUnmount(keepUnasked)
  async function askToKeep(draft: D) {
    const save = await decide({ text: '填写信息还未提交,是否保存？', yes: '保存', no: '不保存' })
    if (save === undefined) return // goes on writing
    state.value = 'done'
    if (save) keep(unsent(true) ?? draft)
    else dropDraft()
    await back()
  }
  onBackPress(() => {
    if (state.value !== 'writing') return state.value === 'sending'
    const draft = unsent(true)
    if (draft) void askToKeep(draft)
    return !!draft
  })
  function save() {
    const draft = unsent(true)
    if (!draft) return toast('请填写消息，再保存！')
    keep(draft)
    toast('保存成功！', { icon: 'success' })
  }
  async function offerDraft(draft: Kept<D>) {
    const taken = await decide({ text: texts.offer, yes: '还原', no: '重置' })
    if (taken === undefined) return
    undecided = false
    if (taken) {
      for (const [thing, since] of draft.doubts ?? []) doubts.set(thing, since)
      await restore(draft)
    }
    if (!taken || movesOut) place.remove()
  }
  const left = place.get()
  if (left) void offerDraft(left)

  return { state, publish, save }
}
