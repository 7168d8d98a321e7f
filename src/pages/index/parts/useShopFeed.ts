/** Shops around the user: by type and sort, four pages of them, with advertisements between. */
import { ref, shallowRef } from 'vue'
import { adList } from '@/subjects/ads/api'
import { nearbyArea, storeTypes, type StoreListItem } from '@/subjects/shops/api'
import { reading } from '@/kit/busy'
import { useLoaded } from '@/kit/loaded'
import { usePagedList } from '@/kit/paged-list'
import { rowsAhead } from '@/kit/rest'
import { askShops, byShop, shopsOf, type Sort } from '@/subjects/shops/lists'
import { user } from '@/subjects/account/user'
import { confirm, toast } from '@/phone/feedback'
import { usePage } from '@/phone/pages'
import { ask, seek } from '@/wire/ask'
import type { HomePlace } from './usePlace'

/** The index is the type's code; 0 asks for all. */
export const classifylist = ['全部门店', ...storeTypes]
export const sorts: { code: Sort; text: string; strip: string }[] = [
  { code: 1, text: '距离优先', strip: '推荐附近好店' },
  { code: 0, text: '车型选择', strip: '推荐车型好店' },
  { code: 3, text: '综合排序', strip: '推荐综合好店' },
]
const mostPages = 4

export function useShopFeed({ place }: HomePlace, seeAll: () => void) {
  const { say } = usePage()
  const chooseclassify = ref(0)
  const nextchoose = ref<Sort>(1)
  /** Of all types in the city; undefined until they have been counted. */
  const totalshop = ref<number>()
  const alltotal = ref(0)
  /** The recommended shops; undefined until the first answer. */
  const tuijianshoplist = shallowRef<StoreListItem[]>()
  /** The home shows no more; the full list lies on its own page. */
  const atLimit = ref(false)

  const here = () => ({ city: place.city, lat1: place.latitude, lon1: place.longitude })
  let reached = 0
  /** How often the feed has begun for a place or on demand; the map and the selected shops follow. */
  const starts = ref(0)
  /** The last start that got an answer. */
  let answered = 0
  const list = usePagedList(async (page, awaited) => {
    const found = await askShops(chooseclassify.value, nextchoose.value, here(), page)
    if (!found || !awaited()) return undefined
    answered = starts.value
    if (!chooseclassify.value) totalshop.value = found.total
    alltotal.value = found.allTotal
    if (found.list?.length) reached = page
    else if (page > 1) say('没有更多了')
    return shopsOf(found)
  }, byShop)
  const shoplist = rowsAhead(list, false)

  function restart(emptied = true) {
    atLimit.value = false
    reached = 0
    return emptied ? list.restart() : list.renew()
  }
  async function getmoreshoplist() {
    if (list.footer.value !== 'more' || atLimit.value || !shoplist.value.length) return
    if (shoplist.value.length < list.rows.value.length) return // they join in a moment
    if (reached < mostPages) return list.more()
    atLimit.value = true
    if (await confirm({ text: '更多店铺请到店铺列表查看', yes: '去查看' })) seeAll()
  }

  let strips = 0
  async function gettuijian(type: number) {
    const mine = ++strips
    const found = await ask(nearbyArea, { ...here(), district: place.district, identity: 0, type })
    if (mine === strips) tuijianshoplist.value = shopsOf(found) ?? tuijianshoplist.value ?? []
  }

  async function classifychoose(type: number) {
    chooseclassify.value = type
    void gettuijian(type)
    await restart()
  }
  async function nextchange(sort: Sort) {
    if (sort === 0 && !user.value?.car) return toast('请先添加您的爱车')
    nextchoose.value = sort
    await reading('请稍后', restart())
  }
  /** Set anew when the first page of a start of the feed is there: the shops of the city, or none after a failure. */
  const firstPage = shallowRef<{ total?: number }>()
  const { found: adlist, load: getadlist } = useLoaded(() =>
    seek(adList, { adds: place.city, edition: 0, pageSize: 1, type: '列表广告' }),
  )
  let city = ''
  /** From the first page, all types by distance. What shows stays until the same city's shops have come anew. */
  async function begin() {
    const same = city === place.city && !chooseclassify.value && nextchoose.value === 1
    if (city !== place.city) totalshop.value = adlist.value = undefined
    if (!adlist.value) void getadlist()
    city = place.city
    chooseclassify.value = 0
    nextchoose.value = 1
    const mine = ++starts.value
    void gettuijian(0)
    await restart(!same)
    if (mine !== starts.value) return // started again meanwhile
    firstPage.value = answered === mine ? { total: totalshop.value } : {}
  }

  return {
    chooseclassify,
    nextchoose,
    totalshop,
    alltotal,
    tuijianshoplist,
    shoplist,
    adlist,
    footer: list.footer,
    fresh: list.fresh,
    failed: list.failed,
    atLimit,
    starts,
    firstPage,
    begin,
    restart,
    classifychoose,
    nextchange,
    getmoreshoplist,
  }
}
export type ShopFeed = ReturnType<typeof useShopFeed>
