/** A circle's record on its way to the next page, as a value of the address. */
import type { Circle } from './api'

/** Without the faces of all its members and its announcement, which would make the address too long to load again. */
export const giveCircle = (circle: Circle) =>
  JSON.stringify({ ...circle, memberImage: '', memberPartImage: null, notice: null })
export function givenCircle(text = ''): Partial<Circle> {
  try {
    return (JSON.parse(text) as Partial<Circle> | null) ?? {}
  } catch {
    return {}
  }
}
