/** Reads what an order's record holds as JSON text. */
import type { ConfirmedItem, WorkCheckProblem, WorkCheckReport, WorkStepItem, WorkSteps } from './api'

function parse<T>(text: string | null | undefined) {
  try {
    return text ? ((JSON.parse(text) as T | null) ?? undefined) : undefined
  } catch {
    return undefined
  }
}
export const readChecks = (text: string | null | undefined) => parse<WorkCheckReport>(text)
export function readSteps(text: string | null | undefined) {
  const steps = parse<WorkSteps>(text)
  return steps && { ...steps, stepItem: steps.stepItem ?? [] }
}
/** What was found during the work belongs to the car's problems, too. */
export const bodyProblems = (report?: WorkCheckReport, steps?: WorkSteps): WorkCheckProblem[] => [
  ...(report?.carBodyProblem ?? []),
  ...(steps?.findProblem ?? []),
]

/**
 * A material's text is a short label, "/" and the name. Encrypted replies bring "+" for a blank, and each page has its
 * own way with both.
 */
interface MaterialName {
  /** Shown in brackets; may be empty. */
  prefix: string
  name: string
}
export type MaterialLine = WorkStepItem & MaterialName

const split = (text: string): MaterialName => {
  const at = text.indexOf('/')
  return { prefix: text.slice(0, Math.max(at, 0)), name: text.slice(at + 1) }
}
export const materialNames = {
  /** As it came. */
  whole: (text: string): MaterialName => ({ prefix: '', name: text }),
  /** The detail of an order under way. */
  labelled: (text: string) => (text.startsWith('/') ? { prefix: '', name: text } : split(text)),
  /** Finished orders. */
  finished: (text: string) => ({ ...split(text), name: split(text).name.replaceAll('+', ' ') }),
  /** The work sheet, by the way on which its order was read. */
  sheet: split,
  sheetByNumber: (text: string) => split(text.replaceAll('+', '')),
  /** Items that were added to an order. */
  added: (text: string): MaterialName => ({ prefix: '', name: text.replaceAll('+', '').replace(/^\//, '') }),
}
export const materialLines = (steps: WorkSteps | undefined, name: (text: string) => MaterialName): MaterialLine[] =>
  (steps?.stepItem ?? []).map(item => ({ ...item, ...name(item.material ?? '') }))
/** The lines chosen, as the back end wants them named. */
export const confirmedItems = (lines: MaterialLine[], chosen: ReadonlySet<number>) =>
  lines.flatMap(({ prefix, name, materialId, materialByo, materialSize }, index): ConfirmedItem[] =>
    chosen.has(index)
      ? [{ material: `${prefix}/${name}`, materialId, typeId: '', materialByo, materialSize, index }]
      : [],
  )
