/*
 * Translates between the topic requests and the common shape in which talk under a post is
 * handled. Comments and replies both become Said, told apart by thread: empty for a comment, the
 * comment's id for a reply. The functions that answer, like and delete choose their request or its
 * ids by that field.
 */
import { forMembers } from '@/subjects/account/gate'
import { countedLike } from '@/subjects/posts/like'
import type { Said, TalkRules } from '@/subjects/posts/talk'
import {
  commentOnTopic,
  deleteTopicComment,
  deleteTopicReply,
  forwardTopic,
  likeTopicComment,
  likeTopicReply,
  myTopics,
  replyOnTopic,
  topicComments,
  topicReplies,
  topicsIn,
  type Topic,
  type TopicReply,
} from '@/subjects/topics/api'
import { usePage } from '@/phone/pages'
import { ask, call } from '@/wire/ask'

const identity = 0
const fromReply = ({ commentId, beRepliedName, sonCommentContent, sonCommentImage, ...reply }: TopicReply): Said => ({
  ...reply,
  thread: commentId,
  to: beRepliedName,
  text: sonCommentContent,
  picture: sonCommentImage,
})

/** How comments on a topic travel. */
export function topicTalk(discussId: string, counted: TalkRules['counted'], reread: () => unknown): TalkRules {
  const { say } = usePage()
  return {
    async comments(pageSize) {
      const found = await ask(topicComments, { discussId, pageSize, identity })
      return found?.map(({ commentContent, commentImage, list, listSize, ...comment }) => ({
        ...comment,
        thread: '',
        text: commentContent,
        picture: commentImage,
        replies: (list ?? []).map(fromReply),
        size: listSize,
      }))
    },
    async replies({ id, thread }, pageSize) {
      // A comment has an empty thread, so its own id names the thread; a reply brings the id of
      // the comment it stands under.
      const found = await ask(topicReplies, { commentId: thread || id, discussId, pageCount: 10, pageSize, identity })
      return found?.map(fromReply)
    },
    comment: (commentContent, commentImage) =>
      call(commentOnTopic, { commentContent, commentImage, discussId, res: '' }),
    // Answering comment 5 sends commentId 5 and an empty beId. Answering reply 7 under comment 5
    // sends commentId 5 and beId 7.
    reply: (sonCommentContent, { id, thread, userId, userName }, sonCommentImage) =>
      call(replyOnTopic, {
        beId: thread && id,
        beRepliedId: userId,
        beRepliedName: userName,
        commentId: thread || id,
        discussId,
        res: '',
        sonCommentContent,
        sonCommentImage,
      }),
    forward: discussContent => call(forwardTopic, { discussId, discussContent, city: '' }),
    async forwarded(words) {
      // A forward is recognised by the topic it shares and by exactly the same words; only the
      // page of own topics fetched below is searched.
      const isIt = (own: Topic) => own.sharedDiscuss?.id === discussId && own.discussContent === words
      return topicsIn(await ask(myTopics, { pageSize: 1 }))
        ?.filter(isIt)
        .map(({ time }) => time)
    },
    like: forMembers(
      countedLike(async ({ id, thread }) => {
        if (!thread) return ask(likeTopicComment, { discussId, commentId: id })
        // Liking a reply goes through call, as its message is shown whether or not it succeeded; a
        // refusal then gives undefined.
        const { ok, message, data } = await call(likeTopicReply, { discussId, commentId: thread, sonId: id })
        say(message)
        return ok ? data : undefined
      }, reread),
    ),
    drop: ({ id, thread }) => (thread ? ask(deleteTopicReply, { ids: id }) : ask(deleteTopicComment, id)),
    counted,
    replyDropped: '评论已删除',
  }
}
