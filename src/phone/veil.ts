import type { VNode } from 'vue'

const isMoving = (layer: EventTarget | null) => !!(layer as Element).getAnimations().length
let early = false
// Node loads this, too. A mouse may press while it rises, and let go when it stands.
globalThis.addEventListener?.('pointerdown', ({ target }) => (early = isMoving(target)), true)
/**
 * Whether a tap beside something that lies over the page was meant for it: while its veil still fades in, it is the
 * second of two quick taps on what has opened it.
 */
export const isMeant = ({ currentTarget }: Event) => !early && !isMoving(currentTarget)

/** What lies over the page is called by its heading, or by its first words; a picture's are in its place. */
export function nameLayer(layer: Element) {
  const head = layer.querySelector('h1, h2, h3, .title') ?? layer.querySelector('b, p, label span, img:not([alt=""])')
  if (head) layer.ariaLabel = head.textContent || head.getAttribute('alt')
}

const openers = new WeakMap<Element, HTMLElement>()
/** Whoever has opened it by a key goes on in it, */
export function enterLayer({ el }: VNode) {
  shieldPage()
  const opener = document.querySelector<HTMLElement>(':is(button, [tabindex]):focus-visible')
  if (!opener) return
  const layer = el as HTMLElement
  openers.set(layer, opener)
  // Not on its first button: the second of two quick presses of the key would press that, too
  const dialog = layer.querySelector<HTMLElement>('[aria-modal]') ?? layer
  dialog.tabIndex = -1
  dialog.focus()
}
/** and then where they were. */
export function leaveLayer({ el: layer }: VNode) {
  shieldPage()
  openers.get(layer as Element)?.focus()
}
/** For `v-bind` on what fills the whole screen. */
export const fullLayer = {
  role: 'dialog',
  'aria-modal': true,
  onVnodeMounted: enterLayer,
  onVnodeBeforeUnmount: leaveLayer,
}

/** Pop-ups tell theirs; all else lies over them. */
const heightOf = ({ style }: HTMLElement) => Number(style.zIndex) || 99
/** The keyboard goes round in what lies on top: nothing behind it takes the focus. */
function keepFocus(e: KeyboardEvent) {
  if (e.key !== 'Tab') return
  const layers = [...document.querySelectorAll<HTMLElement>('[aria-modal]:not(.pop-leave-active, [inert] *)')]
  const layer = layers.sort((a, b) => heightOf(a) - heightOf(b)).at(-1)
  const stops = [
    ...(layer?.querySelectorAll<HTMLElement>('a, button, input, textarea, iframe, [tabindex]') ?? []),
  ].filter(one => one.tabIndex >= 0 && one.matches(':not(:disabled, [inert] *)') && !!one.getClientRects().length)
  const [first, last] = e.shiftKey ? [stops.at(-1), stops[0]] : [stops[0], stops.at(-1)]
  const { activeElement } = document
  if (!layer || (![last, layer].includes(activeElement as HTMLElement) && layer.contains(activeElement))) return
  e.preventDefault()
  first?.focus()
}
globalThis.addEventListener?.('keydown', keepFocus)

let tapped = { clientX: 0, clientY: 0, timeStamp: -Infinity }
globalThis.addEventListener?.(
  'click',
  ({ clientX, clientY, timeStamp }) => (tapped = { clientX, clientY, timeStamp }),
  true,
)

/**
 * The second of two quick taps on what has changed the page, opened or closed a layer or taken a row out of a list falls
 * on this, not on whatever is there now.
 */
export function shieldPage() {
  const since = performance.now() - tapped.timeStamp
  if (since > 2000) return
  const shield = document.createElement('i')
  const { clientX, clientY } = tapped
  shield.style.cssText = `position:fixed;z-index:70;top:${clientY - 22}px;left:${clientX - 22}px;width:44px;height:44px`
  shield.addEventListener('mousedown', e => e.preventDefault()) // a field that has opened keeps its focus
  document.documentElement.append(shield) // the body is a narrower column on a wide screen
  const end = performance.now() + 1000
  function lift(ms: number) {
    const due = performance.now() + ms
    // A late timer tells of a busy phone: taps of that time are still waiting to be heard
    const isLate = () => performance.now() > due + 30 && due < end
    setTimeout(() => (isLate() ? lift(100) : shield.remove()), ms)
  }
  lift(Math.max(350 - since, 100))
}
