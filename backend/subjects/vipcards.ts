/** VIP cards of shops. */
import { listVipCards } from '@/subjects/vipcards/api'
import { answer, pageOf, refuse } from '../wire'
import { shopOf } from '../world/shops'

answer(listVipCards, ({ fields: { storeId, pageSize } }) => {
  const { store, vipCards } = shopOf(storeId) ?? refuse('没有找到这家门店')
  return { customerService: store.customerService, list: pageOf(vipCards, pageSize) }
})
