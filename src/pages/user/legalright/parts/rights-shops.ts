/** Shops around the user, or around a place of their choice, that carry a privilege out. */
import { ref, shallowRef } from 'vue'
import { kindOf, rescueStores, supportingStores, type EquityStore } from '@/subjects/rights/api'
import { currentLocation } from '@/subjects/places/city'
import { planWay } from '@/subjects/places/map-apps'
import { saveNavigation } from '@/subjects/shop-page/api'
import { browsingPlace } from '@/subjects/shops/lists'
import { user } from '@/subjects/account/user'
import { useBusy } from '@/kit/busy'
import { usePagedList } from '@/kit/paged-list'
import { sheet } from '@/phone/feedback'
import { push } from '@/phone/pages'
import { pickPlace } from '@/phone/pickers'
import { locate, type Place } from '@/phone/position'
import { ask, call, seek } from '@/wire/ask'

type Address = Partial<Place['address']>
const written = ({ province = '', city = '', district = '', street = '', streetNum = '', poiName = '' }: Address) =>
  [province, city, district, street, streetNum, poiName].join('')

/**
 * The title is a function because it is read anew at each load: it decides whether rescue or
 * supporting stores are asked for.
 */
export function useRightsShops(title: () => string) {
  /** The city of the last fix, without its "市"; the position may have been chosen since. */
  const city = ref('')
  const address = ref(written(currentLocation.get() ?? {}))
  const position = shallowRef<{ latitude: number; longitude: number }>()
  let fix: Promise<void> | undefined

  const list = usePagedList<EquityStore>(
    async pageSize => {
      // find starts the fix and the list together; without this wait the first page would find no
      // position and come back empty.
      await fix
      if (!position.value) return []
      const stores = kindOf(title()) === 'rescue' ? rescueStores : supportingStores
      const { latitude: lat1, longitude: lon1 } = position.value
      // The city is empty until a fix has succeeded; until then the place being browsed supplies
      // it.
      const place = { city: city.value || browsingPlace().city, lat1, lon1, pageSize }
      return pageSize > 1 ? ask(stores, place) : seek(stores, place)
    },
    { id: ({ id }) => id },
  )

  // Counts fixes and choices. A locate that ends after a newer one began, or after a place was
  // chosen, finds another number and changes nothing.
  let latest = 0
  async function fixPosition() {
    const mine = ++latest
    const place = await locate().catch(() => undefined)
    if (mine !== latest) return
    if (!place) {
      if (!position.value) address.value = '' // the one kept from before is no position
      return
    }
    position.value = place
    // Cuts the last character: 成都市 becomes 成都.
    city.value = place.address.city.slice(0, -1)
    address.value = written({ ...place.address, province: '' })
  }
  function find() {
    // Must be set before the restart, whose loader waits for it.
    fix = fixPosition()
    return list.restart()
  }
  async function choosePlace() {
    const chosen = await pickPlace(position.value)
    if (!chosen) return
    // Makes a fix still under way outdated, so it can't overwrite the chosen place; dropping its
    // promise keeps the list from waiting for it.
    latest++
    fix = undefined
    position.value = chosen
    address.value = chosen.address
    await list.restart()
  }

  const { run: open } = useBusy(async (store: EquityStore) => {
    const chosen = await sheet({ items: ['进店看看', '导航到店铺'] })
    if (chosen === 0) await push('/pages/shop/shopdetail', { id: store.id })
    if (chosen !== 1) return
    // Not awaited: the way is planned whether or not this gets recorded.
    void call(saveNavigation, { storeId: store.id, userId: user.value?.id ?? '' })
    await planWay(position.value, store)
  })
  return { list, city, position, address, fixPosition, find, choosePlace, open }
}
