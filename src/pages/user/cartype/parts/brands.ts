/*
 * Fetches the car brands as soon as it is called, with a loading notice until they arrive.
 */
import { onScopeDispose } from 'vue'
import type { BrandFile } from '@/subjects/cars/api'
import { useLoaded } from '@/kit/loaded'
import { loading } from '@/phone/feedback'
import { settings } from '@/settings'
import { fetchFile } from '@/wire/ask'

/** The list of brands, fetched at once. */
export function useBrands() {
  // Does nothing until a notice is up, so leaving the page can call it at any time.
  let arrived = () => {}
  onScopeDispose(() => arrived())
  const { found, failed, load } = useLoaded(async () => {
    arrived = loading('加载中')
    const brands = await fetchFile<BrandFile>(`${settings.webHost}/car/carbarnd.json`)
    arrived()
    return brands
  })
  void load()
  return { brands: found, failed, load }
}
