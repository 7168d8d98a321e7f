import { toggle } from '@/kit/toggle'
import { usePage } from '@/phone/pages'

/** Topics, questions and what is said below them mark a like with 1. */
interface Likeable {
  praise: number
  praiseSize: number
}
/**
 * A like whose answer is the new count, or -1 when it was refused. The record must be reactive to show it.
 *
 *   const like = countedLike((topic: Topic) => ask(likeTopic, { id: topic.id, identity: 0 }))
 */
export function countedLike<T extends Likeable>(send: (record: T) => Promise<number | undefined>) {
  const { say } = usePage()
  return toggle<T>(
    async record => {
      const count = await send(record)
      if (count === undefined) return undefined
      if (Number(count) < 0) return say('点赞失败')
      record.praiseSize = Number(count)
      return count
    },
    record => {
      record.praiseSize += record.praise === 1 ? -1 : 1
      record.praise = record.praise === 1 ? 0 : 1
    },
  )
}
