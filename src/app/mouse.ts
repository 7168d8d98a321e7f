/** What lies under the mouse and scrolls sideways; nothing where a part takes such pushes itself. */
function stripAt(part: Element | null) {
  for (; part; part = part.parentElement) {
    const { overflowX, touchAction } = getComputedStyle(part)
    if (part.scrollWidth > part.clientWidth && /auto|scroll/.test(overflowX)) return part as HTMLElement
    if (touchAction !== 'auto' || part.matches('input, textarea, [contenteditable]')) return
  }
}

/** A mouse drags what a finger pushes sideways: no wheel moves that. */
export function dragStrips() {
  addEventListener('pointerdown', ({ pointerType, button, target, clientX }) => {
    const strip = pointerType === 'mouse' && !button ? stripAt(target as Element) : undefined
    if (!strip) return
    let from = clientX
    let moved = false
    const over = new AbortController()
    const on = <K extends keyof WindowEventMap>(name: K, run: (e: WindowEventMap[K]) => void) =>
      addEventListener(name, run, { capture: true, signal: over.signal })
    on('selectstart', e => e.preventDefault())
    on('dragstart', e => e.preventDefault())
    on('pointermove', e => {
      if (!e.buttons) return end() // let go outside the window
      if (!moved && Math.abs(e.clientX - from) < 8) return
      moved = true
      strip.style.scrollSnapType = 'none'
      strip.scrollLeft += from - e.clientX
      from = e.clientX
    })
    on('click', e => moved && e.stopPropagation())
    const end = () => {
      strip.style.scrollSnapType = ''
      setTimeout(() => over.abort()) // after the click that follows
    }
    on('pointerup', end)
    on('pointercancel', end)
  })
}
