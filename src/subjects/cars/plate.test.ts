import { expect, test } from 'vitest'
import { accept, cellsOf, choose, emptyEntry, erase, press, type PlateEntry } from './plate'

/** "3" taps the cell 3, "<" deletes, other signs are keys. The form hands the plate back after each step. */
function type(plate: string, steps: string) {
  let entry: PlateEntry = { ...emptyEntry(), cells: cellsOf(plate) }
  for (const step of steps.split(' ')) {
    if (/^\d$/.test(step)) entry = choose(entry, Number(step))
    else {
      entry = step === '<' ? erase(entry) : press(entry, step)
      entry = accept(entry, entry.cells.join(''))
    }
  }
  return [entry.cells.join(''), entry.cursor]
}

test.each([
  ['', '5 川 A', '川A', 2], // a tap beyond the text lands on its end
  ['川A8K62P', '7 D', '川A8K62PD', 8],
  ['川A8K62PD', '7 D X', '川A8K62PD', 8], // full
  ['川A8K62P', '3 N', '川A8N62P', 4], // a chosen character is replaced
  ['川A8', '3 <', '川A', 2],
  ['川A8K62P', '3 <', '川A862P', 3], // the later ones move up
  ['川A8K62P', '3 < N', '川A8N62P', 4], // and give way again
  ['川A8K62P', '3 < < N', '川AN62P', 3],
  ['川A8K62PD', '7 D < <', '川A8K62', 6],
  ['', '0 <', '', 0],
])('%s, %s: %s with the cursor at %i', (plate, steps, typed, cursor) => {
  expect(type(plate, steps)).toEqual([typed, cursor])
})

test('a plate from elsewhere takes the place of what was typed', () => {
  const typed = press(choose({ ...emptyEntry(), cells: cellsOf('川A8K62P') }, 6), 'X')
  expect(accept(typed, '渝B12')).toEqual({ cells: cellsOf('渝B12'), cursor: 4, between: false })
})
