import { onScopeDispose } from 'vue'
import { usePage } from '@/phone/pages'
import { onPush } from '@/phone/push'

/** While the page is on top: shops tell of each step. */
export function onNews(read: () => unknown) {
  const page = usePage()
  onScopeDispose(onPush(() => void (page.isOnTop() && read())))
}
