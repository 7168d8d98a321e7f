/**
 * What the phone asks a choice with. Each opens over the page and gives a promise: what was chosen, or undefined when
 * that was given up (a tap beside it, 取消, the back key).
 *
 *   const day = await pickDate({ value: '2025-03-02', min: today() })      // '2025-03-08'
 *   const month = await pickMonth({ value: '2025-03', min: '2024-03', max: '2025-03' })
 *   const time = await pickTime({                                          // '09:05'
 *     title: '请选择预约时间',
 *     accept: time => !isPast(time) || void toast('预约时间不能小于当前时间'),
 *   })
 *   const year = await pickOne([2025, 2024, 2023], { title: '历史账单年份选择', yes: '确认' })
 *   const place = await pickPlace(form)                                    // { name, address, latitude, longitude }
 *   const face = await cropPicture(photo, { width: 500, height: 500, round: true })   // a File to upload
 *   const password = await askPin({ title: '提现密码', leaving: '是否放弃提现' })       // six digits
 *
 * A few short choices read better on a `sheet` of phone/feedback.ts.
 */
import { shallowRef } from 'vue'
import type { NamedPlace } from './position'

/** A wheel offers the whole numbers between two, each under its text. */
export interface Wheel {
  from: number
  to: number
  text: (at: number) => string
}
export interface Wheels {
  title?: string
  /** The button that takes what the wheels show. */
  yes?: string
  at: number[]
  /** What each wheel offers while the others stand so. */
  wheels: (at: number[]) => Wheel[]
  /** After each turn of a wheel. */
  turned?: (at: number[]) => void
  /** Keeps the wheels open unless it says true. */
  accept?: (at: number[]) => boolean | void
}

/** Where the map opens; where the phone is, unless given. */
export interface Start {
  latitude?: number | string
  longitude?: number | string
}

export interface Crop {
  file: File
  /** The piece's size, in pixels. */
  width: number
  height: number
  /** It will be shown as a circle. */
  round?: boolean
  /** Offers to turn the picture. */
  turns?: boolean
}
export interface Pin {
  title: string
  /** What the back key asks before it gives up. */
  leaving?: string
}

interface Kinds {
  wheels: { wants: Wheels; gives: number[] }
  place: { wants: Start; gives: NamedPlace }
  crop: { wants: Crop; gives: File }
  pin: { wants: Pin; gives: string }
}
type Picking = {
  [K in keyof Kinds]: { kind: K; wants: Kinds[K]['wants']; finish: (given?: Kinds[K]['gives']) => void }
}[keyof Kinds]
/** What is open. */
export const picking = shallowRef<Picking>()

function pick<K extends keyof Kinds>(kind: K, wants: Kinds[K]['wants']) {
  picking.value?.finish()
  return new Promise<Kinds[K]['gives'] | undefined>(done => {
    const mine = {
      kind,
      wants,
      finish(given?: Kinds[K]['gives']) {
        if (picking.value === mine) picking.value = undefined
        done(given)
      },
    } as Picking
    picking.value = mine
  })
}

/** A place on the map: tapped, searched for, or where the phone is. */
export const pickPlace = ({ latitude, longitude }: Start = {}) => pick('place', { latitude, longitude })

/** A piece of a picture, moved and pinched under a frame of the given shape. */
export const cropPicture = (file: File, shape: Omit<Crop, 'file'>) => pick('crop', { file, ...shape })

/** A password of six digits, on a keypad that shows none of them and keeps nothing. */
export const askPin = (ask: Pin) => pick('pin', ask)

// ---- One of a list

export async function pickOne<T extends string | number>(
  items: T[],
  { title, yes, chosen }: { title?: string; yes?: string; chosen?: T } = {},
) {
  if (!items.length) return undefined
  const at = [Math.max(items.indexOf(chosen!), 0)]
  const wheel = { from: 0, to: items.length - 1, text: (at: number) => String(items[at]) }
  const given = await pick('wheels', { title, yes, at, wheels: () => [wheel] })
  return given && items[given[0]!]
}

// ---- Days and times

interface Moment {
  title?: string
  yes?: string
  /** Where the wheels stand at first: now, unless given. All of these are texts like the one that comes back. */
  value?: string
  min?: string
  max?: string
  turned?: (value: string) => void
  accept?: (value: string) => boolean | void
}
const units = ['年', '月', '日', '时', '分']
const between = ['', '-', '-', ' ', ':']

/** Wheels for the units from one to another, by their places above. */
async function pickMoment(first: number, last: number, { title, yes, value, min, max, turned, accept }: Moment) {
  const now = new Date()
  const year = now.getFullYear()
  const wanted = <T>(all: T[]) => all.slice(first, last + 1)
  const numbers = (text = '') => (text.match(/\d+/g) ?? []).map(Number)
  const textOf = (at: number[]) => at.map((n, k) => (k ? between[first + k] : '') + String(n).padStart(2, '0')).join('')

  const [lowest, highest] = [numbers(min), numbers(max)]
  function wheels(at: number[]) {
    const days = new Date(at[0]!, at[1]!, 0).getDate()
    const least = wanted([year - 60, 1, 1, 0, 0])
    const most = wanted([year + 10, 12, days, 23, 59])
    /** A bound holds for a wheel as long as all wheels before it stand at theirs. */
    const bound = (by: number[], k: number) => (at.slice(0, k).every((n, i) => n === by[i]) ? by[k] : undefined)
    return wanted(units).map((unit, k) => ({
      from: bound(lowest, k) ?? least[k]!,
      to: bound(highest, k) ?? most[k]!,
      text: (n: number) => n + unit,
    }))
  }
  const present = wanted([year, now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes()])
  const given = await pick('wheels', {
    ...{ title, yes, wheels, at: value ? numbers(value) : present },
    turned: at => turned?.(textOf(at)),
    accept: at => !accept || accept(textOf(at)),
  })
  return given && textOf(given)
}
/** A day, as "2025-03-02". */
export const pickDate = (ask: Moment = {}) => pickMoment(0, 2, { title: '选择日期', ...ask })
/** "2025-03" */
export const pickMonth = (ask: Moment = {}) => pickMoment(0, 1, { title: '选择月份', ...ask })
/** "09:05" */
export const pickTime = (ask: Moment = {}) => pickMoment(3, 4, { title: '选择时间', ...ask })
