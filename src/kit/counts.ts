/** A typed count as a whole number from 1 to `most`; 1 also where nothing is left. */
export const countWithin = (typed: string | number, most: number) =>
  Math.max(Math.min(Math.floor(Number(typed)) || 1, most), 1)
