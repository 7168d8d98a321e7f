/** Pop-ups that the home opens by itself: one at a time, and none over what the user is at. */
import { inject, onScopeDispose, shallowReactive, watch } from 'vue'
import { dialogs, pageKey, top } from '@/phone/pages'

/** Who opens first when several are due. */
const order = ['position', 'update', 'share', 'searchTip', 'extend', 'noshop', 'notice'] as const
type Name = (typeof order)[number]

/** Pop-ups due at about the same time still open in their order. */
const gather = 200

export function usePopups() {
  const page = inject(pageKey)!
  const due = shallowReactive(new Map<Name, () => unknown>())
  let shown: Name | undefined

  /** Opens a pop-up when its turn comes. `show` decides then whether there is still something to show. */
  function offer(name: Name, show: () => unknown) {
    if (name !== shown) due.set(name, show)
  }
  function next() {
    shown = order.find(name => due.has(name))!
    const show = due.get(shown)!
    due.delete(shown)
    show()
  }

  const free = () => top() === page && !page.popups.length && !dialogs.length
  let timer: ReturnType<typeof setTimeout> | undefined
  watch(
    () => (free() ? due.size : -1),
    waiting => {
      clearTimeout(timer)
      if (waiting < 0) return
      shown = undefined
      if (waiting) timer = setTimeout(next, gather)
    },
    { flush: 'post' },
  )
  onScopeDispose(() => clearTimeout(timer))
  return { offer }
}
export type HomePopups = ReturnType<typeof usePopups>
