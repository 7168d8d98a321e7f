import { ref } from 'vue'
import { typeInfo } from '@/subjects/banners/api'
import { stored } from '@/phone/storage'
import { ask } from '@/wire/ask'

/** Whole strips as JSON texts: once read, they are never asked for again. */
const strips = { discussType: stored('discussType', ''), articleType: stored('articleType', '') }

function readStrip(text: string): string[] | undefined {
  try {
    const strip: unknown = JSON.parse(text)
    return Array.isArray(strip) && strip.length ? strip.map(String) : undefined
  } catch {
    return undefined
  }
}
/** The filters of a feed: four of its own, then the types that the platform keeps. */
export function useFilters(scene: keyof typeof strips) {
  const own = ['全部', '推荐', '附近', '关注']
  const known = readStrip(strips[scene].get())
  const filters = ref(known ?? own)
  /** Again after a failure; nothing once they are known. */
  async function readFilters() {
    if (filters.value.length > own.length) return
    const found = await ask(typeInfo, { scene })
    if (!found) return
    filters.value = [...own, ...found.map(({ type }) => type)]
    strips[scene].set(JSON.stringify(filters.value))
  }
  void readFilters()
  return { filters, readFilters }
}
