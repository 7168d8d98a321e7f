/** Lists show a post as its own page does: what one likes, says or follows there is seen on the way back. */
import { effectScope, isReactive, watch, type Ref, type ShallowRef } from 'vue'
import { emit, on } from '@/phone/events'

/** A topic or question is known by its `id`, an article by its `articleId`. */
type Post = Record<string, unknown>
declare module '@/phone/events' {
  interface Events {
    /** A post as it stands now. */
    postRead: object
  }
}
const ofOthers = ['browseSize', 'praiseSize', 'commentSize', 'sharedSize', 'praise', 'relation', 'comment']
const ofArticles = ['sumGlance', 'sumPraise', 'sumContent', 'sumShare', 'praiseStatus', 'relation']

/** For the page of one post, whose record must be reactive. An answer that comes once the page was left counts, too. */
export const tellCounts = (post: Ref<object | undefined>) =>
  effectScope(true).run(() => watch(post, found => found && emit('postRead', found), { deep: true }))

/** For a list of posts; `part` names the post where a row holds more than that. */
export function keepCounts<T>({ rows }: { rows: ShallowRef<T[] | undefined> }, part?: keyof T) {
  function change(meant: (post: Post) => boolean, now: Post) {
    const changed = <R>(row: R): R => (isReactive(row) ? (Object.assign(row as object, now) as R) : { ...row, ...now })
    const postIn = (row: T) => (part ? row[part] : row) as Post | undefined
    if (!rows.value?.some(row => meant(postIn(row) ?? {}))) return
    rows.value = rows.value.map(row => {
      if (!meant(postIn(row) ?? {})) return row
      return part ? { ...row, [part]: changed(row[part]) } : changed(row)
    })
  }
  on('postRead', read => {
    const post = read as Post
    const [key, counts] = 'articleId' in post ? (['articleId', ofArticles] as const) : (['id', ofOthers] as const)
    const now = Object.fromEntries(counts.filter(name => name in post).map(name => [name, post[name]]))
    change(row => row[key] === post[key] && counts[0]! in row, now)
  })
  on('authorFollowed', ({ id, state }) =>
    change(row => 'articleId' in row && String(row.userId) === String(id), { relation: state }),
  )
}
