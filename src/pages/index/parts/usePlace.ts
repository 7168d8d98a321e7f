/** Where the user looks around: the phone's position, a chosen city, or the default one. */
import { onUnmounted, reactive, ref } from 'vue'
import type { RegionRecord } from '../../../api/places'
import {
  centreOf,
  choosecity,
  cityNameOf,
  currentLocation,
  defaultCity,
  img,
  latitude,
  longitude,
  thiscity,
} from '../../../common/city'
import { confirm, during, toast } from '../../../phone/feedback'
import { onHide, onShow, push } from '../../../phone/pages'
import { gotoAppPermissionSetting, premissionCheck } from '../../../phone/permission'
import { isLocationOn, locate, NoPosition, type Place } from '../../../phone/position'
import { stored } from '../../../phone/storage'

/** The user has let the app locate them once; and has refused it once. */
const granted = stored('locationPermission', false)
const refusedOnce = stored('locationPermissionOne', false)

const relocateAfter = 300_000

export function usePlace() {
  const place = reactive({
    city: '',
    latitude: defaultCity.latitude as number | string,
    longitude: defaultCity.longitude as number | string,
    /** Of the last fix, for the recommended shops. */
    district: '',
    useraddress: '未获取到位置',
  })
  /** The banner that asks for the permission. */
  const locationPermission = ref(false)
  /** The location service is off: a pop-up offers its settings, and each show looks again. */
  const positionShow = ref(false)
  const scale = ref(13)
  let citySi = '' // where the last fix was
  let openPosition = false // the city page has opened by itself
  let latest = 0

  const starts: (() => unknown)[] = []
  /** Called whenever the city or position was decided: the lists begin anew. */
  const onStart = (begin: () => unknown) => void starts.push(begin)
  function getbeginshoplist() {
    place.city = cityNameOf(place.city)
    place.useraddress = place.city
    thiscity.set(place.city)
    latitude.set(place.latitude)
    longitude.set(place.longitude)
    starts.forEach(begin => begin())
  }

  function locationFailure() {
    Object.assign(place, defaultCity)
    img.set(defaultCity.city)
    getbeginshoplist()
  }

  function arrived({ address, ...found }: Place) {
    // 成都市 is 成都 in every request
    const short = (name: string) => name.slice(0, -1)
    Object.assign(place, found, { city: short(address.city), district: short(address.district) })
    citySi = place.city
    currentLocation.set(address)
    img.set(place.city)
    scale.value = scale.value === 13 ? 13.01 : 13 // centres the map again, also on the same place
    getbeginshoplist()
  }

  async function getbeginlocation() {
    const mine = ++latest
    try {
      const found = await during('获取定位中', locate(), true)
      if (mine === latest) arrived(found)
    } catch (error) {
      if (mine !== latest) return // a city was chosen meanwhile
      locationFailure()
      if (!(error instanceof NoPosition) || error.code !== 22) return
      toast('获取定位权限失败,请手动选择地区')
      locationPermission.value = true
      if (openPosition) return
      openPosition = true
      setTimeout(() => push('/pages/function/citychoose'), 400)
    }
  }

  async function checkOpenGPSService() {
    if ((await premissionCheck('ACCESS_FINE_LOCATION')) !== 1) {
      locationFailure()
      locationPermission.value = true
      if (!refusedOnce.get()) return refusedOnce.set(true)
      if (await confirm({ text: '定位权限已被拒绝，请手动前往设置', yes: '立即设置' })) await gotoAppPermissionSetting()
      return
    }
    locationPermission.value = false
    granted.set(true)
    positionShow.value = !isLocationOn()
    if (positionShow.value) locationFailure()
    else await getbeginlocation()
  }

  /** Takes a region over as the city; its centre is the position, for all pages. */
  function choose(region: RegionRecord) {
    latest++
    Object.assign(place, { city: region.region }, centreOf(region))
    getbeginshoplist()
  }

  let relocate: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(relocate)
  onShow(() => {
    if (positionShow.value) void checkOpenGPSService()
    const chosen = choosecity.get()
    choosecity.remove()
    if (chosen) choose(chosen)
    stop()
    relocate = setTimeout(() => place.useraddress === citySi && getbeginlocation(), relocateAfter)
  })
  onHide(stop)
  onUnmounted(stop)

  /** Once the page stands. */
  function begin() {
    if (place.city) return // a city was chosen before the first show
    if (granted.get()) return void checkOpenGPSService()
    locationPermission.value = true
    locationFailure()
  }

  return {
    place,
    scale,
    locationPermission,
    positionShow,
    onStart,
    begin,
    choose,
    checkOpenGPSService,
    getbeginlocation,
    getbeginshoplist,
  }
}
export type HomePlace = ReturnType<typeof usePlace>
