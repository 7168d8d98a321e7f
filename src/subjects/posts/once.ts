/**
 * Sends words that stand below a post. An earlier try may have arrived although its answer didn't: they aren't sent
 * twice then. `hasArrived` gives undefined when nobody can tell.
 */
export function sendsOnce() {
  let doubtful = ''
  return async (words: string, send: () => Promise<unknown>, hasArrived: () => Promise<boolean | undefined>) => {
    const arrived = words === doubtful && (await hasArrived())
    if (arrived === undefined) return undefined
    doubtful = words
    const earned = arrived ? '' : await send()
    if (earned !== undefined) doubtful = ''
    return earned
  }
}
