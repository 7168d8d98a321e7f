/** How a plate is typed, one character a cell. */
const plateLength = 8

export interface PlateEntry {
  /** An empty text for an empty cell. */
  cells: string[]
  /** The cell that the next key fills; the length behind the last one. */
  cursor: number
  /** The cursor stands where a character was taken out, before the one that moved up: a key goes in between. */
  between: boolean
}

export const cellsOf = (plate: string) => Array.from({ length: plateLength }, (_, k) => plate[k] ?? '')
export const emptyEntry = (): PlateEntry => ({ cells: cellsOf(''), cursor: 0, between: false })

/** A tapped cell is chosen; beyond the text it is the first empty one. */
export function choose({ cells }: PlateEntry, tapped: number): PlateEntry {
  let cursor = tapped
  while (cursor > 0 && !cells[cursor] && !cells[cursor - 1]) cursor--
  return { cells, cursor, between: false }
}

export function press({ cells, cursor, between }: PlateEntry, key: string): PlateEntry {
  if (cursor >= plateLength) return { cells, cursor, between }
  const typed = cells.toSpliced(cursor, between ? 0 : 1, key).slice(0, plateLength)
  return { cells: typed, cursor: cursor + 1, between: false }
}

/** Empties the chosen cell, or the one before it when it is empty. */
export function erase({ cells, cursor, between }: PlateEntry): PlateEntry {
  const at = cells[cursor] && !between ? cursor : Math.max(cursor - 1, 0)
  return { cells: cells.with(at, ''), cursor: at, between: false }
}

/** Whoever keeps the plate hands it back as a text, in which the cells have closed up. */
export function accept({ cells, cursor }: PlateEntry, plate: string): PlateEntry {
  const own = cells.join('') === plate
  return {
    cells: cellsOf(plate),
    cursor: Math.min(cursor, plate.length),
    between: own && !cells[cursor] && cursor < plate.length,
  }
}
