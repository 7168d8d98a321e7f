/** The shop's people, what car owners say, and what the shop writes. */
import { ref, shallowRef } from 'vue'
import { userQueryManager, type Article } from '../../../../api/articles'
import { selectMer, type StoreComment } from '../../../../api/comments'
import { storeWorList, type StaffRow } from '../../../../api/staff'
import { ask, call } from '../../../../wire/ask'

export type ShopPeople = ReturnType<typeof usePeople>
export function usePeople(storeId: string) {
  const technician = shallowRef<StaffRow[]>([])
  async function getstoreStaff() {
    technician.value = (await ask(storeWorList, { storeId })) ?? technician.value
  }

  /** The first page stands for all; undefined until it arrives. */
  const commentlist = ref<StoreComment[]>()
  async function getshopinfo() {
    const reply = await call(selectMer, { storeId, pageSize: 1 })
    commentlist.value = (reply.ok && reply.data?.list) || commentlist.value || []
  }

  const articleList = shallowRef<Article[]>()
  async function getArticle() {
    const found = await ask(userQueryManager, { storeId, pageNum: 1 })
    articleList.value = found?.list ?? articleList.value ?? []
  }

  void getshopinfo()
  void getstoreStaff()
  return { technician, commentlist, getshopinfo, articleList, getArticle }
}
