/** The phone's own full-screen picture viewer. */
import { shallowRef } from 'vue'

export const viewed = shallowRef<{ pictures: string[]; index: number }>()

/** Opens the pictures at one of them, given by its place or its address. A long press offers to save it. */
export function $viewImage(pictures: string[], current: number | string = 0) {
  if (!pictures.length) return
  const index = typeof current === 'number' ? current : pictures.indexOf(current)
  viewed.value = { pictures: [...pictures], index: Math.min(Math.max(index, 0), pictures.length - 1) }
}
