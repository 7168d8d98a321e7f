/** The system keyboard. A browser doesn't tell of it, but it comes whenever a text field takes the focus. */
import { onScopeDispose, ref } from 'vue'

/** Points at the foot of the app that the keyboard covers, where it doesn't shrink the app instead. */
export const coveredFoot = ref(0)
function measure() {
  const { height, offsetTop, scale } = visualViewport!
  coveredFoot.value = scale > 1 ? 0 : Math.max(document.documentElement.clientHeight - height - offsetTop, 0)
}
visualViewport?.addEventListener('resize', measure)
visualViewport?.addEventListener('scroll', measure) // iPhones also push the app up

export function onKeyboard(rises: () => void) {
  const focused = ({ target }: FocusEvent) => {
    if ((target as Element).matches('input, textarea, [contenteditable]')) rises()
  }
  document.addEventListener('focusin', focused)
  onScopeDispose(() => document.removeEventListener('focusin', focused))
}
export const hideKeyboard = () => (document.activeElement as HTMLElement | null)?.blur()
