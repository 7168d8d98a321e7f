const glideTime = 300
/** Scrolls a box to an offset. The browser's own way takes the longer the farther it is. */
export function glide(box: Element, to: number) {
  const from = box.scrollTop
  const start = performance.now()
  function step(now: number) {
    const part = Math.min(Math.max((now - start) / glideTime, 0), 1)
    box.scrollTop = from + (to - from) * (1 - (1 - part) ** 3)
    if (part < 1) requestAnimationFrame(step)
  }
  requestAnimationFrame(step)
}
