/** A number that goes with the requests around an SMS code; the one drawn last counts. */
export function useSigns() {
  const signs = {
    last: 0,
    draw: () => (signs.last = Math.floor(8999 * Math.random()) + 1000),
  }
  return signs
}
export type Signs = ReturnType<typeof useSigns>
