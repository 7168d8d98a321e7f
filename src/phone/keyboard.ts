/** The system keyboard. A browser doesn't tell of it, but it comes whenever a text field takes the focus. */
import { onScopeDispose, ref } from 'vue'

export function onKeyboard(rises: () => void) {
  const focused = ({ target }: FocusEvent) => {
    if ((target as Element).matches('input, textarea, [contenteditable]')) rises()
  }
  document.addEventListener('focusin', focused)
  onScopeDispose(() => document.removeEventListener('focusin', focused))
}
export const hideKeyboard = () => (document.activeElement as HTMLElement | null)?.blur()

/**
 * Points at the foot of the page that the keyboard covers. Most browsers make the page shorter, and it is 0; those on
 * iPhones lay it over the page, and push what has the focus into sight.
 */
export function useCoveredFoot() {
  const covered = ref(0)
  const seen = window.visualViewport
  const measure = () => {
    if (!seen || seen.scale > 1.01) return // zoomed in
    covered.value = Math.max(Math.round(innerHeight - seen.height), 0)
    if (covered.value) scrollTo(0, 0)
  }
  seen?.addEventListener('resize', measure)
  onScopeDispose(() => seen?.removeEventListener('resize', measure))
  return covered
}
