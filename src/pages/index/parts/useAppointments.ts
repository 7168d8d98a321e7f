/** "我的预约": the appointments that wait for the shop's answer, and the accepted ones. */
import { ref } from 'vue'
import { getUserNotHandleList, makeOptime, usrNotStoreList } from '@/subjects/appointments/api'
import { reading } from '@/kit/busy'
import { rowsOf, usePagedList } from '@/kit/paged-list'
import { on } from '@/phone/events'
import { call, seek } from '@/wire/ask'

export function useAppointments() {
  /** 0 waiting, 1 accepted. */
  const yuyuechoose = ref(0)
  /** All that wait, loaded or not: the section's badge. */
  const yuyueTotal = ref(0)
  const waiting = usePagedList(async pageSize => {
    const found = await seek(getUserNotHandleList, { pageSize })
    if (found) yuyueTotal.value = found.total
    return rowsOf(found)
  })
  const accepted = usePagedList(pageSize => seek(usrNotStoreList, { pageSize }))
  const lists = [waiting, accepted] as const

  function yuyuechoosechange(index: number) {
    yuyuechoose.value = index
    return lists[index]!.refresh()
  }
  on('booked', () => lists[yuyuechoose.value]!.refresh())

  /** The section was opened. */
  function load() {
    void call(makeOptime)
    return reading('请稍后', lists[yuyuechoose.value]!.refresh())
  }
  return { yuyuechoose, yuyueTotal, lists, yuyuechoosechange, notStorePreInfo: waiting.refresh, load }
}
export type Appointments = ReturnType<typeof useAppointments>
