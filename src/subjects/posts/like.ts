import { toggle } from '@/kit/toggle'
import { usePage } from '@/phone/pages'

/** Topics, questions and what is said below them mark a like with 1. */
interface Likeable {
  praise: number
  praiseSize: number
}
export function turnPraise(record: Likeable) {
  record.praiseSize += record.praise === 1 ? -1 : 1
  record.praise = record.praise === 1 ? 0 : 1
}
/**
 * A like whose answer is the new count, or -1 when it was refused. The record must be reactive to show it. The back end
 * turns whatever stands there: where its answer got lost, `reread` tells the next tap how it stands.
 *
 *   const like = countedLike((topic: Topic) => ask(likeTopic, { id: topic.id, identity: 0 }), topic.load)
 */
export function countedLike<T extends Likeable>(
  send: (record: T) => Promise<number | undefined>,
  reread: () => unknown,
) {
  const { say } = usePage()
  return toggle<T>(async record => {
    const count = await send(record)
    if (count === undefined) return void reread()
    if (Number(count) < 0) return say('点赞失败')
    record.praiseSize = Number(count)
    return count
  }, turnPraise)
}
