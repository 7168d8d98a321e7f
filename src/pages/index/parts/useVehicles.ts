/** "服务车辆": the user's cars in the hands of shops, and what they ask of the user. */
import { computed, ref, watch } from 'vue'
import {
  deleteOrderUser,
  serviceOptime,
  takeOptime,
  updatePending,
  userAllSubstituteList,
  userOrderList,
  type WorkOrder,
} from '@/subjects/workorders/api'
import { reading, useBusy } from '@/kit/busy'
import { useLoaded } from '@/kit/loaded'
import { reloadUser } from '@/subjects/account/user'
import { storage_orderinfo } from '@/subjects/workorders/lists'
import { on } from '@/phone/events'
import { confirm, toast } from '@/phone/feedback'
import { push, usePage } from '@/phone/pages'
import { call } from '@/wire/ask'

export function useVehicles() {
  const page = usePage()
  /** Who has gone on meanwhile isn't disturbed. */
  const { say } = page
  /** 0 in service, 1 to be collected, 2 fetched and returned by a driver. */
  const weixiuchoose = ref(0)
  const orders = useLoaded(async () => {
    const reply = await call(userOrderList, { pageSize: 1 })
    return reply.ok ? reply.data : undefined
  })
  const finished = useLoaded(async () => {
    const reply = await call(userAllSubstituteList, { pageSize: 1 })
    return reply.ok ? (reply.data?.list ?? []) : undefined
  })
  const getjiesong = finished.load

  const isIn = (...states: number[]) =>
    computed(() => !!orders.found.value?.list?.some(({ state }) => states.includes(state!)))
  /** An order waits for payment, or for the user's confirmation. Both stay while the page asks again: it would jump. */
  const remindshow = isIn(7)
  const paymindshow = isIn(1, 5)
  /** Counts the answers: each brings back a reminder that was put aside. */
  const reminded = ref(0)
  watch(orders.found, () => reminded.value++)
  const getremind = orders.load
  /** Also after a failure: what was sent may have arrived without an answer, or be done already. */
  const reread = () => Promise.all([getremind(), getjiesong()])
  on('workorder', getremind)
  /** A driver was asked for, or no longer is, by a page that was left meanwhile. */
  on('refresh', () => Promise.all([reloadUser(), finished.found.value && getjiesong()]))

  /** The section was opened. */
  function load() {
    void getremind()
    void reloadUser()
    void call(serviceOptime)
    return reading('请稍后', getjiesong())
  }
  async function changeweiuxiuchoose(index: number) {
    weixiuchoose.value = index
    if (index === 0) await getremind()
    if (index === 1) {
      void call(takeOptime)
      await reread()
    }
  }

  function goorderdetail(order: WorkOrder) {
    storage_orderinfo.set(order)
    const { orderId: order_id, state } = order
    if (state === 0) return toast('技师正在添加车检信息，请稍后')
    if (state === 2) return toast('项目材料添加中，请稍后')
    const confirming = state === 1 || state === 5 || state === 6
    return push(confirming ? '/pages/active/maintaindetail' : '/pages/order/orderdetail', {
      order_id,
      state: String(state),
    })
  }
  const { run: takeOneself } = useBusy(async ({ orderId }: WorkOrder) => {
    const reply = await call(updatePending, orderId)
    say(reply.ok ? '车辆自取成功！' : reply.code ? '自取失败了！' : reply.message)
    await reread()
  })
  const { run: delweixiu } = useBusy(async ({ orderId }: WorkOrder) => {
    if (!(await confirm({ text: '是否确认删除该订单' }))) return
    const reply = await call(deleteOrderUser, orderId)
    say(reply.ok ? '服务删除成功' : reply.message)
    await reread()
  })

  return {
    weixiuchoose,
    billlist: computed(() => orders.found.value?.list),
    billtotal: computed(() => orders.found.value?.total ?? 0),
    daiqutotal: computed(() => orders.found.value?.waitForTotal ?? 0),
    finishlist: finished.found,
    /** There is nothing to show, since the first try failed. */
    billfailed: orders.failed,
    finishfailed: finished.failed,
    remindshow,
    paymindshow,
    reminded,
    getremind,
    getjiesong,
    load,
    changeweiuxiuchoose,
    goorderdetail,
    takeOneself,
    delweixiu,
  }
}
export type Vehicles = ReturnType<typeof useVehicles>
