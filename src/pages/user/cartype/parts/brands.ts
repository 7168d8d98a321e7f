import { onScopeDispose, ref, shallowRef } from 'vue'
import type { BrandFile } from '../../../../api/cars'
import { loading } from '../../../../phone/feedback'
import { settings } from '../../../../settings'
import { fetchFile } from '../../../../wire/ask'

/** The list of brands, fetched at once. */
export function useBrands() {
  const brands = shallowRef<BrandFile>()
  const failed = ref(false)
  let arrived = () => {}
  async function load() {
    failed.value = false
    arrived = loading('加载中')
    brands.value = await fetchFile<BrandFile>(`${settings.webHost}/car/carbarnd.json`)
    failed.value = !brands.value
    arrived()
  }
  void load()
  onScopeDispose(() => arrived())
  return { brands, failed, load }
}
