/** A typed count as a whole number from 1 to `most`; 1 also where nothing is left. */
export const countWithin = (typed: string | number, most: number) =>
  Math.max(Math.min(Math.floor(Number(typed)) || 1, most), 1)
/** What waits behind an entry, for its badge: "9+" from 10 on, nothing for 0. */
export const waitingText = (count: number | null | undefined, most = 9) =>
  count && count > 0 ? (count > most ? `${most}+` : String(count)) : ''
