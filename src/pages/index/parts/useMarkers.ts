/** The shops of the feed on the map, behind the user's own place. */
import { shallowRef, watch } from 'vue'
import { listPositions } from '@/subjects/shops/api'
import type { MapMarker } from '@/phone/map'
import ownPin from '@/subjects/places/newuseraddress.svg'
import shopPin from '@/subjects/places/shopweizhi1.svg'
import { call } from '@/wire/ask'
import type { HomePlace } from './usePlace'
import type { ShopFeed } from './useShopFeed'

export interface ShopMarker extends MapMarker {
  /** The user's own place has none. */
  storeid?: string
}

const pin = { iconPath: shopPin, width: 24, height: 24 }

/** The map counts the sorts in its own way. */
const models = { 1: 0, 0: 1, 3: 3 } as const

export function useMarkers({ place }: HomePlace, { starts, chooseclassify, nextchoose }: ShopFeed) {
  const markers = shallowRef<ShopMarker[]>([])
  // Number of the newest request; an answer that carries an older one is dropped.
  let latest = 0

  async function getpunctuate() {
    const mine = ++latest
    const { city, latitude, longitude } = place
    const own = { id: 0, latitude, longitude, iconPath: ownPin, width: 24, height: 33, alpha: 0.5 }
    // The old shops leave the map at once, and a failed request leaves just the user's own pin.
    markers.value = [own]
    // Only sort 1, sent as model 0, passes the position along.
    const near = nextchoose.value === 1 ? { latitude, longitude } : {}
    const reply = await call(listPositions, {
      city,
      model: models[nextchoose.value],
      cooperate: false,
      type: chooseclassify.value,
      ...near,
    })
    if (mine !== latest || !reply.ok || !reply.data) return
    // Marker ids are numbers counted from 1, as 0 is the user's own; the shop's id moves to
    // storeid. The pin is spread after the shop's fields, so its icon and size win.
    markers.value = [own, ...reply.data.map(({ id, ...at }, n) => ({ ...at, ...pin, id: n + 1, storeid: id }))]
  }
  // Runs at once, then whenever the feed starts anew or its category or sort changes.
  watch([starts, chooseclassify, nextchoose], getpunctuate, { immediate: true })
  return markers
}
