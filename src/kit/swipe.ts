/** Whether a touch moves something sideways itself, such as a row of chips. */
function scrolls({ target, currentTarget }: Event) {
  for (let part = target as Element | null; part && part !== currentTarget; part = part.parentElement)
    if (part.scrollWidth > part.clientWidth && /auto|scroll/.test(getComputedStyle(part).overflowX)) return true
  return false
}

/** The finger that may swipe. Kept here, as what it touches may be drawn anew meanwhile. */
let start: PointerEvent | undefined

/**
 * For v-on: tells of a swipe to the left (1) or to the right (-1), as between tabs, from a length in points. Without
 * `touch-action: pan-y pinch-zoom` on the element the browser takes the second for its own way back.
 */
export const swiped = (turn: (by: 1 | -1) => void, least = 60) => ({
  pointerdown: (e: PointerEvent) =>
    void (start = e.isPrimary && e.pointerType !== 'mouse' && !scrolls(e) ? e : undefined),
  // A finger that scrolls the page instead ends in a pointercancel, wherever it may go from there
  pointerup({ pointerId, clientX, clientY }: PointerEvent) {
    if (pointerId !== start?.pointerId) return
    const across = clientX - start.clientX
    const along = Math.abs(clientY - start.clientY)
    if (Math.abs(across) > least && Math.abs(across) > along) turn(across < 0 ? 1 : -1)
  },
})
