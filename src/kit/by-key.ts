/** For `v-bind` on a card that opens at a tap: the keyboard reaches it, and Enter opens it. */
export const opensByKey = {
  tabindex: 0,
  onKeydown({ key, target, currentTarget }: KeyboardEvent) {
    if (key === 'Enter' && target === currentTarget) (target as HTMLElement).click()
  },
}
