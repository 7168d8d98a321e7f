/** Short messages, waiting marks, dialogs and sheets. */
import { computed, shallowReactive, shallowRef } from 'vue'

export interface Notice {
  text: string
  icon?: 'success' | 'loading'
  /** Takes the taps meanwhile, also while a toast shows. */
  mask?: boolean
}

const toasted = shallowRef<Notice>()
/** The page on top. */
export const frontPage = shallowRef<unknown>()
/** Waiting marks, each with the page that waits: no other is held up by it. */
const waits = shallowReactive<(Notice & { page: unknown })[]>([])
const seen = computed(() => waits.filter(({ page }) => page === frontPage.value))
/** What shows now: a toast takes the place of a waiting mark until it goes. */
export const notice = computed(() => toasted.value ?? seen.value.at(-1))
export const masked = computed(() => seen.value.some(wait => wait.mask))

let timer: ReturnType<typeof setTimeout> | undefined
export function toast(text: string, { icon, ms = 1800 }: { icon?: 'success'; ms?: number } = {}) {
  if (!text) return
  clearTimeout(timer)
  toasted.value = { text, icon }
  timer = setTimeout(() => (toasted.value = undefined), ms)
}
/** To be called before a wait: its toast shows only while the same page is on top. */
export function sayHere() {
  const page = frontPage.value
  return (...notice: Parameters<typeof toast>) => void (page === frontPage.value && toast(...notice))
}

/** Time to read a message before the page changes. */
export const pause = (ms: number) => new Promise<void>(done => setTimeout(done, ms))

/** Shows a waiting mark until the returned function is called. It stays with the page that asked for it. */
export function loading(text = '', mask = false) {
  const wait = { text, icon: 'loading' as const, mask, page: frontPage.value }
  waits.push(wait)
  return () => {
    const at = waits.indexOf(wait)
    if (at >= 0) waits.splice(at, 1)
  }
}
/** Shows a waiting mark as long as the work takes, however it ends. */
export async function during<T>(text: string, work: Promise<T>, mask = false): Promise<T> {
  const done = loading(text, mask)
  try {
    return await work
  } finally {
    done()
  }
}

export interface Question {
  title?: string
  text: string
  yes?: string
  /** Without it there is one button. */
  no?: string
  /** Both buttons lead somewhere: a tap beside it gives up. */
  either?: boolean
}
export interface Choice {
  title?: string
  items: string[]
  cancel?: string
  /** Marks the present choice. */
  chosen?: number
  /** One that isn't taken lightly stands in red. */
  warning?: number
}
export type Asked =
  { question: Question; answer: (yes?: boolean) => void } | { choice: Choice; answer: (index: number) => void }
export const asked = shallowReactive<Asked[]>([])
export const cancel = (entry: Asked) => ('choice' in entry ? entry.answer(-1) : entry.answer())

function put<T>(make: (answer: (value: T) => void) => Asked): Promise<T> {
  return new Promise(done => {
    const entry = make(value => {
      const at = asked.indexOf(entry)
      if (at < 0) return // answered already
      asked.splice(at, 1)
      done(value)
    })
    // The second of two quick taps takes the place of the first.
    const same = asked.find(other => JSON.stringify(other) === JSON.stringify(entry))
    if (same) cancel(same)
    asked.push(entry)
  })
}
/** A dialog with two buttons: true for the right one, false for the left, undefined when the back key closes it. */
export const decide = (question: Question) =>
  put<boolean | undefined>(answer => ({ question: { title: '提示', yes: '确定', no: '取消', ...question }, answer }))
/** As `decide`, where only the right button counts. */
export const confirm = async (question: Question) => !!(await decide(question))
export const alert = (text: string, { title = '提示', yes = '确定' } = {}) =>
  put<boolean | undefined>(answer => ({ question: { title, text, yes }, answer }))
/** A sheet of choices from the bottom; the index chosen, or -1. */
export function sheet(choice: Choice) {
  toasted.value = undefined // it would lie over the choices
  return put<number>(answer => ({ choice: { cancel: '取消', ...choice }, answer }))
}
