/** What topics and articles have in common: points for writing, and complaints, which the office decides on. */
import { praiseOptime, reportArticleComment, reportInTopic, reportPost } from '@/subjects/posts/api'
import type { Article } from '@/subjects/articles/api'
import type { Topic } from '@/subjects/topics/api'
import { settings } from '@/settings'
import { jiemi } from '@/wire/codecs'
import { desk } from '../desk'
import { file, webPage } from '../hosts'
import { demo, type Member } from '../members'
import { answer, refuse } from '../wire'
import { articleOf, articles, type KeptArticle } from '../world/articles'
import { circleOf } from '../world/circles'
import { faceOf, remark, setLike, some, type Post, type Remark } from '../world/posts'
import { questions, type KeptQuestion } from '../world/questions'
import { moment } from '../world/times'
import { topics, type KeptTopic } from '../world/topics'
import { accountOf, countMessages, memberBehind } from './chat'
import { credit } from './points'

/** By their place among the rewards. */
const deeds = { post: 2, comment: 3, forward: 4, circle: 5, answer: 11, question: 12 }
/** Writing earns points a few times a day; the answer is "true" then. */
export const earn = (who: Member, deed: keyof typeof deeds) => String(credit(who, deeds[deed], { most: 3 }))

/** Everybody sees what hasn't been taken down; its author sees that, too. */
export const isOpen = ({ state }: Post) => state !== 0
/**
 * A post names its author by account and not by member, hence `accountOf`. One with a complaint,
 * state -1, stays open to everybody; only state 0 hides it.
 */
export const mayRead = (post: Post, who: Member) => isOpen(post) || post.by === accountOf(who)
export const circleNameOf = ({ circleId }: Post) => circleOf(circleId)?.circleName ?? ''
/**
 * `crowd` adds likes that belong to no listed account.
 */
export const likeCount = ({ likes, crowd = 0 }: Pick<Post, 'likes'> & { crowd?: number }) => likes.length + crowd
/** Finds posts that say these words, whatever their markup. */
export const saying = (words: string) => (post: { title: string; text: string }) =>
  (post.title + post.text.replace(/<[^>]*>/g, '')).includes(words)
/** What the platform recommends. */
export const mostTalked = <P extends Post>(posts: P[]) => posts.toSorted((a, b) => b.remarks.length - a.remarks.length)
/** A few of those who take part. */
export const facesBelow = ({ remarks }: Post) =>
  [...new Set(remarks.map(({ by }) => faceOf(by).image))].filter(Boolean).slice(0, 4)

/** A comment or a reply below a post, and the list it stands in. */
export function findRemark({ remarks }: Post, id: string) {
  // The comments themselves come first, then the replies of each. The list is handed out along
  // with the find because removing must happen in the right one, and `thread` is the comment at
  // the top, also for a reply.
  for (const list of [remarks, ...remarks.map(({ replies }) => replies)]) {
    const found = list.find(one => one.id === String(id))
    if (found) return { found, list, thread: list === remarks ? found : remarks.find(r => r.replies === list)! }
  }
  return undefined
}
/**
 * Takes what `findRemark` returned. Either the writer of the remark or, with `ownPost`, the owner
 * of the post may remove it. The list is the live one, so a comment goes together with its
 * replies, while a reply leaves its comment standing.
 */
export function dropRemark(who: Member, place: { found: Remark; list: Remark[] } | undefined, ownPost: boolean) {
  if (!place) refuse('评论已删除')
  if (place.found.by !== accountOf(who) && !ownPost) refuse('你没权限删除该评论')
  place.list.splice(place.list.indexOf(place.found), 1)
  return null
}
/** Words that arrive must say something. */
export function wordsOf(text: string, most = 200) {
  // Spaces alone count as nothing, but otherwise the text is kept as it came: spaces at its ends
  // stay and count towards the limit.
  if (!text.trim()) refuse('内容不能为空')
  if (text.length > most) refuse(`内容不能超过${most}字`)
  return text
}

// ---- Likes that members get

/** On a member's own posts, the latest first. */
export const likesReceived = <P extends Post>(posts: P[], who: Member) =>
  posts
    .filter(({ by }) => by === accountOf(who))
    .flatMap(post => post.likes.filter(({ by }) => by !== accountOf(who)).map(like => ({ ...like, post })))
    .sort((a, b) => (a.time < b.time ? 1 : -1))
/** When members have last looked at them. */
const looked = new Map<string, string>([[demo.id, moment(-20 * 60)]])
/**
 * Somebody who never looked has the empty text, which lies before every time, so all likes are
 * new.
 */
const fresh = (posts: Post[], who: Member) =>
  likesReceived(posts, who).filter(({ time }) => time > (looked.get(who.id) ?? '')).length
countMessages(who => {
  const [discussPraise, publishPraise] = [fresh(topics, who), fresh(articles, who)]
  return { praise: discussPraise + publishPraise, discussPraise, publishPraise }
})
// One look covers topics and articles alike, so both counts fall to 0 together.
answer(praiseOptime, ({ user }) => {
  looked.set(user.id, moment())
  return null
})

// ---- The web page of a shared post, which travels in its address

type SharedPost = Partial<Topic & Article>
file(
  'web',
  '/html/article/',
  query => {
    // Only the first parameter is read: its name tells topic from article, its value holds the
    // post. Without any, both are undefined and the page for an expired share follows.
    const [as, value] = [...query][0] ?? []
    let post: SharedPost
    // A link that was cut off can fail at each of the three steps, in decoding, deciphering or
    // parsing, and all of them end at the same page.
    try {
      post = JSON.parse(jiemi(atob(value ?? ''), settings.shareKey)) as SharedPost
    } catch {
      return webPage('分享已失效', '<p>请让好友重新分享一次。</p>')
    }
    const isTopic = as === 'itemList'
    // Tags go first, or their brackets would be turned into visible text. Then the signs that are
    // left become numeric references, except an "&" that already begins one: "R&D" becomes
    // "R&#38;D", while "&amp;" stays as it is.
    const plain = (text = '') =>
      text.replace(/<[^>]*>/g, ' ').replace(/[<>"]|&(?!#?\w+;)/g, sign => `&#${sign.charCodeAt(0)};`)
    // Topics and articles keep their id under different names and open on different pages of the
    // app.
    const page = isTopic
      ? `topicDetails/topicDetails?id=${encodeURIComponent(post.id ?? '')}`
      : `articleDetails/articleDetails?id=${encodeURIComponent(post.articleId ?? '')}`
    return webPage(
      plain(post.discussTitle ?? post.articleTitle),
      `<p>${plain(post.userName)}</p><p>${plain(post.discussContent ?? post.articleContent)}</p><a href="/pages/square/${page}"><button>在App中打开</button></a>`,
    )
  },
  'text/html; charset=utf-8',
)

// ---- Complaints

interface Complaint {
  /**
   * The words themselves and not a reference, so the office can still read them after the post or
   * comment is gone.
   */
  about: string
  reason: string
}
const complaints: Complaint[] = []
/**
 * Callers pass undefined for a post or remark they didn't find, and that is refused here for all
 * of them. The reason may be one text or several, and `String` joins several with commas.
 */
export function complain(about: string | undefined, reason: string | string[]) {
  if (!about) refuse('内容已删除')
  if (!reason.length) refuse('请选择举报内容')
  complaints.unshift({ about, reason: String(reason) })
  return null
}
/**
 * Posts without a title go by the first 20 characters of their text, counted after the tags are
 * gone.
 */
const nameOf = (post: KeptTopic | KeptArticle | KeptQuestion) =>
  post.title || post.text.replace(/<[^>]*>/g, '').slice(0, 20)

answer(reportPost, ({ fields: { articleId, type, complaintContent } }) => {
  // Type 1 means an article; everything else is looked up among the topics.
  const post = type === 1 ? articleOf(articleId) : topics.find(({ id }) => id === articleId)
  complain(post && `《${nameOf(post)}》`, complaintContent)
  // `complain` has refused a missing post by now, so it exists here. Only an open post changes to
  // -1; one the office has taken down stays at 0, and a complaint can't bring it back into view.
  if (post!.state === 1) post!.state = -1
  return null
})
answer(reportInTopic, ({ fields: { reportId, reason } }) => {
  // The three ids arrive joined by underscores, and the last is missing when the complaint is
  // about a comment. The most exact one is looked up, and since `findRemark` goes through replies
  // as well, either kind is found.
  const [topicId, commentId, replyId] = reportId.split('_')
  const topic = topics.find(({ id }) => id === topicId)
  return complain(topic && findRemark(topic, (replyId || commentId)!)?.found.text, reason)
})
// Complaints about a comment are only noted; the state of the article around it stays as it was.
answer(reportArticleComment, ({ fields: { articleId, criticId, complaintContent } }) => {
  const article = articleOf(articleId)
  return complain(article && findRemark(article, criticId)?.found.text, complaintContent)
})

// Lists what waits for a decision and what was taken down. Restoring sets the state to 1, which
// removes the post from this list, and taking down is offered only while that hasn't happened yet.
// The complaints below are there to read and have no steps.
desk('广场审核', () => [
  ...[...topics, ...articles, ...questions]
    .filter(({ state }) => state !== 1)
    .map(post => ({
      id: post.id,
      text: `${faceOf(post.by).name}《${nameOf(post)}》${post.state ? '被投诉' : '已下架'}`,
      steps: { 恢复: () => (post.state = 1), 下架: post.state ? () => (post.state = 0) : undefined },
    })),
  ...complaints
    .slice(0, 10)
    .map(({ about, reason }, k) => ({ id: `complaint${k}`, text: `举报：${about}\n${reason}` })),
])

/** Others answer what members have written. */
desk('广场互动', () =>
  [...topics, ...articles]
    .filter(({ by, state }) => state === 1 && memberBehind(by))
    .sort((a, b) => (a.time < b.time ? 1 : -1))
    .slice(0, 6)
    .map(post => {
      // The first of the drawn accounts that hasn't liked the post yet. When all of them have,
      // there is no step to offer.
      const [next] = some(30, 3).filter(account => !post.likes.some(({ by }) => by === account))
      const [speaker] = some(1, post.remarks.length)
      const latest = post.remarks[0]
      return {
        id: post.id,
        text: `${faceOf(post.by).name}《${nameOf(post)}》`,
        steps: {
          点赞: next ? () => setLike(post, next, true) : undefined,
          // A new comment goes to the front and is the one answered next, while replies are added
          // at the end of their thread.
          评论: () => post.remarks.unshift(remark(speaker!, '写得真好，学到了')),
          回复: latest && (() => latest.replies.push(remark(speaker!, '我也想知道', { to: latest.by }))),
        },
      }
    }),
)
