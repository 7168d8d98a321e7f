/** Reads what an order's record holds as JSON text. */
import type { ConfirmedItem, WorkCheckProblem, WorkCheckReport, WorkStepItem, WorkSteps } from './api'

function parse<T>(text: string | null | undefined) {
  try {
    return text ? ((JSON.parse(text) as T | null) ?? undefined) : undefined
  } catch {
    return undefined
  }
}
/** What nobody has filled in may come as null. */
const filled = <T>(rows: T[] | null | undefined) => (rows ?? []).filter(row => row !== null)
export function readChecks(text: string | null | undefined) {
  const report = parse<WorkCheckReport>(text)
  const { carBodyProblem, otherProblem } = report ?? {}
  return report && { ...report, carBodyProblem: filled(carBodyProblem), otherProblem: filled(otherProblem) }
}
export function readSteps(text: string | null | undefined) {
  const steps = parse<WorkSteps>(text)
  return steps && { ...steps, stepItem: filled(steps.stepItem), findProblem: filled(steps.findProblem) }
}
/** What was found during the work belongs to the car's problems, too. */
export const bodyProblems = (report?: WorkCheckReport, steps?: WorkSteps): WorkCheckProblem[] => [
  ...(report?.carBodyProblem ?? []),
  ...(steps?.findProblem ?? []),
]

/** A material's text is a short label, "/" and the name; each page has its own way with it. */
interface MaterialName {
  /** Shown in brackets; may be empty. */
  prefix: string
  name: string
}
export type MaterialLine = Required<WorkStepItem> & MaterialName

const split = (text: string): MaterialName => {
  const at = text.indexOf('/')
  return { prefix: text.slice(0, Math.max(at, 0)), name: text.slice(at + 1) }
}
export const materialNames = {
  /** As it came. */
  whole: (text: string): MaterialName => ({ prefix: '', name: text }),
  /** The detail of an order under way. */
  labelled: (text: string) => (text.startsWith('/') ? { prefix: '', name: text } : split(text)),
  /** The work sheet, and finished orders. */
  split,
  /** Items that were added to an order. */
  added: (text: string): MaterialName => ({ prefix: '', name: text.replace(/^\//, '') }),
}
export const materialLines = (steps: WorkSteps | undefined, name: (text: string) => MaterialName): MaterialLine[] =>
  (steps?.stepItem ?? []).map(item => ({
    ...item,
    ...name(item.material ?? ''),
    materialImage: filled(item.materialImage),
    outImage: filled(item.outImage),
    carBuildImage: filled(item.carBuildImage),
  }))
/** The lines chosen, as the back end wants them named. */
export const confirmedItems = (lines: MaterialLine[], chosen: ReadonlySet<number>) =>
  lines.flatMap(({ prefix, name, materialId, materialByo, materialSize }, index): ConfirmedItem[] =>
    chosen.has(index)
      ? [{ material: `${prefix}/${name}`, materialId, typeId: '', materialByo, materialSize, index }]
      : [],
  )
