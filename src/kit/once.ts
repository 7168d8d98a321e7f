import type { Reply } from '@/wire/ask'
import { success } from '@/wire/endpoint'
import { serverNow } from '@/wire/request'
import { findRows } from './paged-list'

/**
 * What the back end holds of the thing that is newer than the given moment: for each, what its answer would have given.
 * Undefined when nobody can tell.
 */
type Look<R> = (since: number) => Promise<readonly R[] | undefined>

/**
 * Sends each thing once. An answer may get lost although what was sent has arrived: before the same thing goes out
 * again, a look tells. `doubts` holds when the things in doubt first went out; whoever keeps them for later passes them
 * in.
 */
export function sendsOnce(doubts = new Map<string, number>()) {
  return async <R>(thing: string, send: () => Promise<Reply<R>>, look: Look<R>): Promise<Reply<R>> => {
    const doubted = doubts.get(thing)
    const since = doubted ?? serverNow()
    async function arrived(): Promise<Reply<R> | undefined> {
      const found = await look(since)
      if (!found) return { ok: false, code: '', message: '网络不给力，请稍后再试', data: null }
      if (!found.length) return undefined
      doubts.delete(thing)
      return { ok: true, code: success, message: '', data: found[0]! }
    }
    const before = doubted === undefined ? undefined : await arrived()
    if (before) return before
    doubts.set(thing, since)
    const reply = await send()
    if (reply.ok) doubts.delete(thing)
    else if (reply.code && doubted === undefined) doubts.delete(thing)
    // Refused, perhaps because the first try has arrived since
    else if (reply.code) {
      const after = await arrived()
      if (after?.ok) return after
    }
    return reply
  }
}

/** Looks whether a deletion is through: its row isn't found any more. `answer` is what the deletion gives then. */
export const isGone =
  <T, R>(load: (page: number) => Promise<T[] | undefined>, isIt: (row: T) => boolean, answer: R): Look<R> =>
  async () => {
    const left = await findRows(load, isIt)
    return left && (left.length ? [] : [answer])
  }
