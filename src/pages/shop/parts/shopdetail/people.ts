/** The shop's people, and what car owners say. */
import { reactive, shallowRef } from 'vue'
import { selectMer } from '@/subjects/comments/api'
import { followLikes } from '@/subjects/comments/like'
import { storeWorList, type StaffRow } from '@/subjects/staff/api'
import { usePagedList } from '@/kit/paged-list'
import { painted } from '@/kit/rest'
import { push } from '@/phone/pages'
import type { StoreInfo } from '@/subjects/shop-page/api'
import { thisshopinfo } from '@/subjects/shop-page/handover'
import { ask, call } from '@/wire/ask'

export type ShopPeople = ReturnType<typeof usePeople>
export function usePeople(storeId: string) {
  const technician = shallowRef<StaffRow[]>([])
  async function getstoreStaff() {
    technician.value = (await ask(storeWorList, { storeId })) ?? technician.value
  }

  /** The first page stands for all of them. */
  const comments = usePagedList(async pageSize => {
    const reply = await call(selectMer, { storeId, pageSize })
    return reply.ok ? (reply.data?.list ?? []).map(row => reactive(row)) : undefined
  })

  followLikes(() => comments.rows.value)
  const refresh = () => Promise.all([comments.renew(), getstoreStaff()])
  void painted().then(refresh) // they stand further down: the page itself shows first
  return { technician, comments, refresh }
}

/** All that car owners say of the shop. */
export function gotopinglun(info: StoreInfo) {
  thisshopinfo.set(info)
  return push('/pages/shop/shopevaluate', { shop_id: info.store.id })
}
