/** Where the user looks around: the phone's position, a chosen city, or the default one. */
import { onUnmounted, reactive, ref } from 'vue'
import type { RegionRecord } from '@/subjects/places/api'
import {
  centreOf,
  choosecity,
  cityNameOf,
  currentLocation,
  defaultCity,
  img,
  latitude,
  locationGranted,
  longitude,
  thiscity,
} from '@/subjects/places/city'
import { reading } from '@/kit/busy'
import { confirm, during } from '@/phone/feedback'
import type { Spot } from '@/phone/map'
import { onHide, onShow, push, usePage } from '@/phone/pages'
import { gotoAppPermissionSetting, premissionCheck } from '@/phone/permission'
import { isLocationOn, locate, NoPosition, type Place } from '@/phone/position'
import { stored } from '@/phone/storage'

/** The user has refused to be located once. */
const refusedOnce = stored('locationPermissionOne', false)

const relocateAfter = 300_000
/** The region that the user has chosen. It outlives the home page, until they ask to be located. */
let chosen: RegionRecord | undefined

/** Within some two hundred metres: the same shops are near. */
const isNear = (one: Spot, other: Spot) =>
  Math.hypot(Number(one.latitude) - Number(other.latitude), Number(one.longitude) - Number(other.longitude)) < 0.002

export function usePlace() {
  const page = usePage()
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
  /** How often the location service was found off, 0 when it is on: a pop-up offers its settings, and each show looks again. */
  const positionShow = ref(0)
  const scale = ref(13)
  let citySi = '' // where the last fix was
  let openPosition = false // the city page has opened by itself
  let latest = 0

  const starts: (() => unknown)[] = []
  /** Called whenever the city or position was decided: the lists begin anew. */
  const onStart = (begin: () => unknown) => void starts.push(begin)
  /** Resolves when the list on screen has come. */
  function getbeginshoplist() {
    place.city = cityNameOf(place.city)
    place.useraddress = place.city
    thiscity.set(place.city)
    latitude.set(place.latitude)
    longitude.set(place.longitude)
    return Promise.all(starts.map(begin => begin()))
  }

  function locationFailure() {
    Object.assign(place, defaultCity)
    img.set(defaultCity.city)
    return getbeginshoplist()
  }

  // 成都市 is 成都 in every request
  const short = (name = '') => name.slice(0, -1)
  function arrived({ address, ...found }: Place, quiet: boolean) {
    const known = { ...place }
    Object.assign(place, found, { city: short(address.city), district: short(address.district) })
    citySi = place.city
    currentLocation.set(address)
    img.set(place.city)
    scale.value = scale.value === 13 ? 13.01 : 13 // centres the map again, also on the same place
    if (!quiet || known.city !== place.city || !isNear(known, found)) return getbeginshoplist()
  }

  /** Quiet: nobody asked for it, so the lists stay as they are unless the user has moved. */
  async function getbeginlocation(quiet = false) {
    const mine = ++latest
    try {
      const found = await (quiet ? during('获取定位中', locate()) : reading('获取定位中', locate()))
      if (mine === latest) await arrived(found, quiet)
    } catch (error) {
      if (mine !== latest) return // a city was chosen meanwhile
      const code = error instanceof NoPosition ? error.code : 0
      if (code === 22) locationPermission.value = true
      // The phone's service gives nothing. A look that follows an earlier fix by itself bothers nobody with it.
      if (code === 2 && !(quiet && citySi)) positionShow.value++
      if (quiet) return // nobody has asked: the place that is known serves on
      const lists = locationFailure()
      if (code === 3) page.say('定位超时，请稍后再试')
      if (!code) page.say('未获取到位置，请稍后再试')
      if (code !== 22) return void (await lists)
      page.say('获取定位权限失败,请手动选择地区')
      setTimeout(() => {
        if (openPosition || !page.isOnTop()) return
        openPosition = true
        void push('/pages/function/citychoose')
      }, 400)
    }
  }

  /** `asked`: the user has tapped, and hears at once why it can't be. */
  async function checkOpenGPSService(quiet = false, asked = false) {
    if (!quiet) chosen = undefined
    if ((await premissionCheck('ACCESS_FINE_LOCATION')) !== 1) {
      if (!quiet) void locationFailure()
      locationPermission.value = true
      if (!asked && !refusedOnce.get()) return refusedOnce.set(true)
      if (quiet) return
      if (await confirm({ text: '定位权限已被拒绝，请手动前往设置', yes: '立即设置' })) await gotoAppPermissionSetting()
      return
    }
    locationPermission.value = false
    locationGranted.set(true)
    positionShow.value = isLocationOn() ? 0 : positionShow.value + 1
    if (!positionShow.value) await getbeginlocation(quiet)
    else if (!quiet) await locationFailure()
  }

  /** Takes a region over as the city; its centre is the position, for all pages. */
  function choose(region: RegionRecord) {
    chosen = region
    latest++
    positionShow.value = 0
    Object.assign(place, { city: region.region, district: '' }, centreOf(region))
    return getbeginshoplist()
  }

  let relocate: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(relocate)
  onShow(() => {
    const region = choosecity.get()
    choosecity.remove()
    if (region) void choose(region)
    else if (positionShow.value) void checkOpenGPSService(true)
    stop()
    relocate = setTimeout(() => !chosen && place.useraddress === citySi && getbeginlocation(true), relocateAfter)
  })
  onHide(stop)
  onUnmounted(stop)

  /** Where the phone was the last time: the lists needn't wait for the satellites. */
  function resume() {
    if (!thiscity.get() || thiscity.get() !== img.get()) return undefined // another city was chosen
    const district = short(currentLocation.get()?.district)
    Object.assign(place, { city: thiscity.get(), latitude: latitude.get(), longitude: longitude.get(), district })
    return getbeginshoplist()
  }
  /** The first decision. Resolves when the list on screen has come. */
  function begin() {
    const region = choosecity.get() ?? chosen
    if (region) {
      choosecity.remove()
      locationPermission.value = !locationGranted.get()
      return choose(region)
    }
    if (!locationGranted.get()) {
      locationPermission.value = true
      return locationFailure()
    }
    const lists = resume()
    const located = checkOpenGPSService(!!lists)
    return lists ?? located
  }

  /** Called by the pages above after the car or an order has changed. */
  const shuaxin = () => (chosen || locationPermission.value ? getbeginshoplist() : getbeginlocation())

  return {
    place,
    scale,
    locationPermission,
    positionShow,
    onStart,
    begin,
    choose,
    checkOpenGPSService,
    getbeginshoplist,
    shuaxin,
  }
}
export type HomePlace = ReturnType<typeof usePlace>
