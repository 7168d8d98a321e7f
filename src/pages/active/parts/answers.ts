/** The owner's answers on the work sheet. The technicians read of refusals and doubts in their chat. */
import {
  affirmAdded,
  backFinance,
  confirmItem,
  disputeAdded,
  fixCarCheckOrder,
  refuseAdded,
  type WorkOrder,
  type WorkSubOrder,
} from '@/subjects/workorders/api'
import { sendText } from '@/subjects/chat/admin'
import { confirmedItems, type MaterialLine } from '@/subjects/workorders/materials'
import { useBusy } from '@/kit/busy'
import { emit } from '@/phone/events'
import { confirm, pause, toast } from '@/phone/feedback'
import { back, callBelow, usePage } from '@/phone/pages'
import { call, type Reply } from '@/wire/ask'

interface Sheet {
  order_id: string
  order: () => WorkOrder
  /** Of the order, or of an item that was added later. */
  stateOf: (subId?: string) => number | undefined
  reload: () => unknown
  /** Closes the pop-up with the doubts. */
  close: () => void
}
export function useAnswers({ order_id, order, stateOf, reload, close }: Sheet) {
  const page = usePage()

  /** Each answer once; a refusal is told and leaves the sheet as it was. */
  const { run, busy } = useBusy(
    async (send: () => Promise<Reply<unknown>>, done: string, then: () => unknown, subId?: string) => {
      const before = stateOf(subId)
      const reply = await send()
      if (!reply.ok) {
        page.say(reply.message)
        if (reply.code) return
        await reload() // it may have arrived all the same
        if (stateOf(subId) === before) return
      }
      if (page.isOnTop()) toast(done)
      else emit('workorder', { orderId: order_id })
      await then()
    },
  )
  async function leave(tellBelow: boolean) {
    await pause(200)
    if (!page.isOnTop()) return
    if (tellBelow) callBelow('shuaxin')
    await back()
  }
  function tellWorkers(text: string) {
    const { workerId, carcheckId } = order()
    const accounts = new Set([workerId, carcheckId].filter(id => id && id !== 'null').map(id => `${id}_2`))
    void sendText([...accounts], text)
  }
  const doubtText = (what: string, reasons: string[]) =>
    `我对车牌(${order().carPlate})订单${what}存在疑问,已提交打回,理由:${reasons.join(',')}\n订单号(ID:${order().orderId})`

  return {
    busy,
    confirmcar: () =>
      run(
        () => call(fixCarCheckOrder, order().orderId),
        '确认成功',
        () => leave(true),
      ),
    confirmbuild: (lines: MaterialLine[], chosen: ReadonlySet<number>) =>
      run(
        () => call(confirmItem, { item: confirmedItems(lines, chosen), orderId: order_id }),
        '确认成功',
        () => leave(true),
      ),
    async addConfirm({ id: subId }: WorkSubOrder) {
      if (!(await confirm({ text: '确认新增材料/项目？' }))) return
      await run(() => call(affirmAdded, { orderId: order_id, subId }), '确认成功', reload, subId)
    },
    async downConfirm({ id: subId }: WorkSubOrder) {
      if (!(await confirm({ text: '确认拒绝新增材料/项目？' }))) return
      await run(
        () => call(refuseAdded, { orderId: order_id, subId }),
        '拒绝成功',
        () => {
          tellWorkers(`我已拒绝订单(ID:${order().orderId})新增材料的请求`)
          return reload()
        },
        subId,
      )
    },
    /** Sends the order back to the shop with what the owner doubts. */
    dahuiorder: (reasons: string[]) =>
      run(
        () => call(backFinance, { backText: JSON.stringify(reasons), orderId: order().orderId }),
        '提交成功',
        () => {
          close()
          tellWorkers(doubtText('', reasons))
          return leave(false)
        },
      ),
    /** The same with one of the items added later. */
    dahuixinzeng: (subId: string, reasons: string[]) =>
      run(
        () => call(disputeAdded, { orderId: order().orderId, subId, backText: JSON.stringify(reasons) }),
        '提交成功',
        () => {
          close()
          tellWorkers(doubtText('新增材料项', reasons))
          return leave(false)
        },
        subId,
      ),
  }
}
