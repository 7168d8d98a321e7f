/** Whether a touch moves something sideways itself, such as a row of chips. */
function scrolls({ target, currentTarget }: TouchEvent) {
  for (let part = target as Element | null; part && part !== currentTarget; part = part.parentElement)
    if (part.scrollWidth > part.clientWidth && /auto|scroll/.test(getComputedStyle(part).overflowX)) return true
  return false
}

/**
 * For v-on: tells of a swipe to the left (1) or to the right (-1), as between tabs, from a length in points. Without
 * `touch-action: pan-y pinch-zoom` on the element the browser takes the second for its own way back.
 */
export function swiped(turn: (by: 1 | -1) => void, least = 60) {
  let start: Touch | undefined
  return {
    touchstartPassive: (e: TouchEvent) =>
      void (start = e.touches.length === 1 && !scrolls(e) ? e.touches[0] : undefined),
    /** The finger scrolls the page instead, wherever it may go from there. */
    pointercancel: () => void (start = undefined),
    touchendPassive({ changedTouches: [end] }: TouchEvent) {
      if (!start || !end) return
      const across = end.clientX - start.clientX
      const along = Math.abs(end.clientY - start.clientY)
      if (Math.abs(across) > least && Math.abs(across) > along) turn(across < 0 ? 1 : -1)
    },
  }
}
