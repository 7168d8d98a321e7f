import { refusalText } from '@/wire/ask'
import { changing } from './loaded'

/**
 * A mark that the back end keeps: liked, followed, collected. It turns at the tap, and back again when that is refused;
 * further taps wait for the answer. `send` reads the record as it was and gives undefined after a refusal; `turn` undoes
 * itself when it is called again. Where an answer got lost, a refusal of the next tap means that the first has arrived.
 *
 *   const like = toggle((post: Post) => ask(post.liked ? unlike : praise, post.id), post => {
 *     post.likes += post.liked ? -1 : 1
 *     post.liked = !post.liked
 *   })
 */
export function toggle<T extends object>(send: (record: T) => Promise<unknown>, turn: (record: T) => void) {
  const sending = new WeakSet<T>()
  const doubted = new WeakSet<T>()
  /** Whether it was done. */
  return async (record: T) => {
    if (sending.has(record)) return false
    sending.add(record)
    const answer = changing(send(record))
    turn(record)
    const answered = (await answer) !== undefined
    const refused = !answered && !!refusalText()
    const done = answered || (refused && doubted.has(record))
    if (answered || refused) doubted.delete(record)
    else doubted.add(record)
    if (!done) turn(record)
    sending.delete(record)
    return done
  }
}
