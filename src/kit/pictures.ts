import { onScopeDispose } from 'vue'
import { toast } from '@/phone/feedback'
import { usePage } from '@/phone/pages'

const unsent = new Set<() => boolean>()
/** Pictures of a form that failed, or are still on their way. */
export function notePictures(missing: () => boolean) {
  const page = usePage()
  const here = () => page.isOnTop() && missing()
  unsent.add(here)
  onScopeDispose(() => unsent.delete(here))
}
/** Tells the user when a picture of the shown page hasn't arrived: the form doesn't go out without it. */
export function lacksPictures() {
  const lacks = [...unsent].some(missing => missing())
  if (lacks) toast('还有图片没有上传成功，请重试或删除')
  return lacks
}
