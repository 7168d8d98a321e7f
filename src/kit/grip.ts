/** Fingers on the screen, or the mouse with its button down, by their pointer's id. */
export type Fingers = Map<number, { x: number; y: number }>
/** The middle of the fingers. */
export interface Grip {
  x: number
  y: number
  /** Between two fingers; 0 for one. */
  apart: number
}
export function gripOf(fingers: Fingers): Grip {
  const [a, b] = [...fingers.values()]
  if (!b) return { ...a!, apart: 0 }
  return { x: (a!.x + b.x) / 2, y: (a!.y + b.y) / 2, apart: Math.hypot(a!.x - b.x, a!.y - b.y) }
}
