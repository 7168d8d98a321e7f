/** Where the car changes hands, with the shop's distance and price for just that place. */
import { ref, shallowRef } from 'vue'
import { infoDistance, type StoreInfo } from '@/subjects/shop-page/api'
import { confirm } from '@/phone/feedback'
import { usePage } from '@/phone/pages'
import { gotoAppPermissionSetting, gotoLocationSetting, premissionCheck } from '@/phone/permission'
import { pickPlace } from '@/phone/pickers'
import { isLocationOn, locate, NoPosition } from '@/phone/position'
import { call } from '@/wire/ask'
import { giveCar, type DriveEstimate, type DriveKind } from './api'

interface HandOver {
  latitude: number
  longitude: number
  address: string
}

export function usePlace(kind: DriveKind, storeId: string) {
  const place = shallowRef<HandOver>()
  const shop = shallowRef<StoreInfo>()
  const bookInfo = shallowRef<DriveEstimate>({})
  /** Only a place in range can be sent, and only once its own price has come. */
  const state = ref<'unknown' | 'asking' | 'in' | 'out' | 'failed'>('unknown')
  const failure = ref('')
  const page = usePage()
  let byHand = false
  // Number of the newest `ask`. An earlier one finds its own number outdated after its wait and
  // drops its answers, so a slow reply can't put an old place's price beside a new place.
  let latest = 0

  async function ask() {
    const mine = ++latest
    // Needs a place: `settle` sets it before it calls here, and any other caller must have one
    // too.
    const { latitude, longitude } = place.value!
    state.value = 'asking'
    const [about, estimate] = await Promise.all([
      call(infoDistance, { storeId, lat1: latitude, lon1: longitude }),
      call(kind.calls.getDeposit, { latitude, longitude, storeId }),
    ])
    if (mine !== latest) return // another place has been chosen since
    const found = about.ok && about.data?.store ? about.data : undefined
    // Without a shop in the answer the former one stays, so `shop` alone doesn't prove that the
    // place is in range; `state` does.
    shop.value = found ?? shop.value
    if (estimate.data) bookInfo.value = estimate.data
    const refused = [about, estimate].find(reply => !reply.ok)
    if (refused) page.say(refused.message)
    failure.value = refused?.code ? refused.message : '加载失败，请检查网络'
    // Out of range means that the distance was answered but the estimate was refused with a code.
    // A refusal without a code, or of the distance itself, counts as failed.
    if (refused) state.value = about.ok && estimate.code ? 'out' : 'failed'
    else state.value = found && estimate.data ? 'in' : 'failed'
  }
  function settle(at: HandOver) {
    place.value = at
    return ask()
  }

  async function changelocation() {
    const chosen = await pickPlace(place.value)
    if (!chosen) return
    byHand = true
    const { latitude, longitude, address, name } = chosen
    // The name is added only where the address doesn't end with it: "Main Road 5" with "Car Park"
    // becomes "Main Road 5Car Park", and an empty name changes nothing.
    await settle({ latitude, longitude, address: address.endsWith(name) ? address : address + name })
  }

  async function offerSettings() {
    const text = '定位权限已被拒绝，请手动前往设置'
    if (await confirm({ text, yes: '立即设置' })) await gotoAppPermissionSetting()
  }
  async function offerPosition() {
    const text = `打开定位服务，自动填写${kind.word}位置；您也可以手动选择`
    if (!(await confirm({ title: '定位服务未开启', text, yes: '去开启', no: '暂不开启' }))) return
    // Looked up after the dialog, since positioning may have been switched on while it stood open.
    await (isLocationOn() ? getData() : gotoLocationSetting())
  }
  /** Where the phone is, unless the user has chosen a place. */
  async function getData(): Promise<void> {
    if (byHand) return
    if (kind !== giveCar && (await premissionCheck('ACCESS_FINE_LOCATION')) !== 1) return offerSettings()
    // A place that is already there keeps its state while the phone is being located.
    if (!place.value) state.value = 'asking'
    try {
      const { address, ...spot } = await locate()
      const { city, district, street = '', streetNum = '', poiName = '' } = address
      // Checked again, because the user may have picked a place during `locate`; that choice must
      // win.
      if (!byHand) await settle({ ...spot, address: [city, district, street, streetNum, poiName].join('') })
    } catch (error) {
      // After a choice by hand `state` belongs to that place, and a page that is covered opens no
      // dialog.
      if (byHand || !page.isOnTop()) return
      if (!place.value) state.value = 'unknown'
      await (error instanceof NoPosition && error.code === 22 ? offerSettings() : offerPosition())
    }
  }

  return { place, shop, bookInfo, state, failure, ask, changelocation, getData, offerPosition }
}
