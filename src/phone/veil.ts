/**
 * Whether a tap beside something that lies over the page was meant for it: while its veil still fades in, it is the
 * second of two quick taps on what has opened it.
 */
export const isMeant = ({ currentTarget }: Event) => getComputedStyle(currentTarget as Element).opacity === '1'

let tapped = { bar: null as EventTarget | null, x: 0, time: 0 }
/**
 * Whether a tap in the title bar was meant for this page: buttons that close a page lie over those of the next one, which
 * then gets the second of two quick taps.
 */
export function isForThisBar({ currentTarget: bar, clientX: x, timeStamp: time }: MouseEvent) {
  const before = tapped
  tapped = { bar, x, time }
  return before.bar === bar || time - before.time > 300 || Math.abs(x - before.x) > 40
}
