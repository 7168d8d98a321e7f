import { shallowRef } from 'vue'
import { call } from '@/wire/ask'
import { userBanner, type Banner, type BannerKind } from './api'

/** A strip's pictures, undefined while they are on their way. `load` asks again only after a failure. */
export function useBanners(type: BannerKind) {
  const banners = shallowRef<Banner[]>()
  let asked = false
  async function load() {
    if (asked) return
    asked = true
    const reply = await call(userBanner, { type })
    asked = reply.ok
    banners.value = reply.ok ? reply.data : []
  }
  void load()
  return { banners, load }
}
