/*
 * Loads a shop's comments page by page for the chosen category, and the counts for the chips apart
 * from them. Choosing a category starts the list again, and the loader reads the category when it
 * is called. The praise rate and scores come along with the list of all comments, so they stay as
 * they were while another category is shown.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import {
  commentCensus,
  selectAdd,
  selectBad,
  selectMer,
  selectPicture,
  selectPraise,
  selectReply,
  type CommentCounts,
  type StoreComment,
} from '@/subjects/comments/api'
import type { SubScores } from '@/subjects/shop-page/api'
import { usePagedList } from '@/kit/paged-list'
import { followLikes } from '@/subjects/comments/like'
import { usePage } from '@/phone/pages'
import { ask, seek } from '@/wire/ask'

type Category = keyof CommentCounts
const categoryNames: Record<Category, string> = {
  storeId: '全部',
  wellSize: '好评',
  notWellSize: '差评',
  replySize: '有回复',
  addSize: '有追评',
  pictureSize: '有图片',
}
const lists = {
  storeId: selectMer,
  wellSize: selectPraise,
  notWellSize: selectBad,
  replySize: selectReply,
  addSize: selectAdd,
  pictureSize: selectPicture,
}

/** A shop's comments, all or one category of them, and the scores they add up to. */
export function useShopComments(storeId: string) {
  /** How many comments each category holds, in the order of its chips; undefined until they are counted. */
  const sizes = shallowRef<Partial<Record<Category, number>>>()
  const category = ref<Category>('storeId')
  const praiseRate = ref(0)
  const scores = shallowRef<SubScores>()
  const screen = usePage()
  /** Bad and continued comments count an empty page, too. */
  let passed = 0

  const list = usePagedList<StoreComment>(async page => {
    // Kept for the whole request, since the user may choose another category before the answer
    // comes.
    const key = category.value
    // `passed` shifts the page asked for: with 1 passed, page 3 of the list is asked as 4.
    const fields = { storeId, pageSize: page + passed }
    const data = key === 'storeId' ? await loadAll(fields) : await ask(lists[key], fields)
    // A late answer for a category left meanwhile is dropped here, before it could raise `passed`
    // for the new one.
    if (data === undefined || key !== category.value) return undefined
    const rows = data?.list ?? []
    // On a page shorter than the screen nobody has asked for more.
    if (!rows.length && key !== 'addSize' && screen.scrolls()) screen.say('没有更多数据了！')
    if (!rows.length && (key === 'notWellSize' || key === 'addSize')) passed++
    // Each row is reactive, so a like changed in place shows at once.
    return rows.map(row => reactive(row))
  })
  async function loadAll(fields: { storeId: string; pageSize: number }) {
    const data = await ask(selectMer, fields)
    // A failed request keeps the last rate and scores.
    if (data) praiseRate.value = Number(data.praiseRate)
    if (data?.comCastVO) scores.value = data.comCastVO
    return data
  }

  // The category and `passed` must be set before the restart, whose first request depends on both.
  function changeclass(key: Category) {
    category.value = key
    passed = 0
    void list.restart()
  }
  async function getData() {
    // Comes first, so the comments load without waiting for the counts.
    changeclass('storeId')
    const found = await seek(commentCensus, { store: storeId })
    const counts = found?.list?.[0]
    // The count of all comments comes from `total` and replaces whatever `counts` holds under
    // `storeId`. Without counts the empty object gives no chips.
    sizes.value = counts ? { ...counts, storeId: found!.total } : {}
  }
  void getData()
  followLikes(() => list.rows.value)

  // Fields of the answer that are no category are left out. A size of 3 gives "好评3条" and 0 just
  // "好评", but the chip for all shows its 0 too.
  const chips = computed(
    () =>
      sizes.value &&
      Object.entries(sizes.value)
        .filter((entry): entry is [Category, number] => entry[0] in categoryNames)
        .map(([key, size]) => ({ key, text: categoryNames[key] + (size > 0 || key === 'storeId' ? `${size}条` : '') })),
  )
  const footer = computed(() => {
    // A category not counted yet is never complete. With 12 of 12 rows there, "more" becomes
    // "noMore" without asking for an empty page; other footers, such as a failure's, stay.
    const complete = list.rows.value.length >= (sizes.value?.[category.value] ?? Infinity)
    return complete && list.footer.value === 'more' ? 'noMore' : list.footer.value
  })
  // `footer` must follow the spread, or the list's own would replace it.
  return { ...list, footer, chips, category, changeclass, praiseRate, scores }
}
