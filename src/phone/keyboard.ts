/** The system keyboard. A browser doesn't tell of it, but it comes whenever a text field takes the focus. */
import { onScopeDispose } from 'vue'

export function onKeyboard(rises: () => void) {
  const focused = ({ target }: FocusEvent) => {
    if ((target as Element).matches('input, textarea, [contenteditable]')) rises()
  }
  document.addEventListener('focusin', focused)
  onScopeDispose(() => document.removeEventListener('focusin', focused))
}
export const hideKeyboard = () => (document.activeElement as HTMLElement | null)?.blur()
