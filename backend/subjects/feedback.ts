/** What users report about the app. */
import { feedbackTypes, listMyFeedback, saveFeedback, type FeedbackEntry } from '@/subjects/feedback/api'
import { settings } from '@/settings'
import { desk } from '../desk'
import { demo, type Member } from '../members'
import { drawn } from '../pictures'
import { answer, pageOf, refuse } from '../wire'
import { moment } from '../world/times'

/**
 * The entry as the app knows it, plus its author, by whom the list is filtered.
 */
interface Kept extends FeedbackEntry {
  by: Member
}
/** The latest first. */
const entries: Kept[] = (
  [
    ['希望地图上能只看正在营业的门店。', 1, ['城市']],
    ['预约改期以后，日历里还是原来的时间，要退出重进才对。', 0, ['夜色', '车内仪表']],
    ['能不能给每辆车单独记保养里程？家里两台车老是记混，每次都要翻订单才知道上次是什么时候做的。', 1, ['车内']],
    ['上传行驶证时偶尔提示识别失败。', 0, ['风景', '海边', '城市']],
  ] as const
).map(([feedback, type, photos], k) => ({
  by: demo,
  feedbackType: feedbackTypes[type]!,
  feedback,
  feedbackImage: photos.map(name => drawn('photo', name)).join(','),
  storeName: settings.appName,
  time: moment(-(k * 23 + 4) * 1440 - k * 77, 'T'),
}))

answer(saveFeedback, ({ user, fields: { feedbackType, feedback, feedbackImage } }) => {
  // A member without a phone number counts as not logged in.
  if (!user.phone) refuse('请先登录')
  if (!feedback.trim()) refuse('意见不能为空')
  const storeName = settings.appName
  // Put in front to keep the latest first. The app's own name fills the place of a shop.
  entries.unshift({ by: user, feedbackType, feedback, feedbackImage, storeName, time: moment(0, 'T') })
  return null
})
// Filtered before the page is cut, so other people's entries don't use up places on it. The author
// is blanked in a copy, and the kept entry still has it.
answer(listMyFeedback, ({ user, fields: { pageSize } }) =>
  pageOf(
    entries.filter(({ by }) => by === user),
    pageSize,
  ).map(entry => ({ ...entry, by: undefined })),
)

// The id is just the place in the list and shifts with each new entry. These rows have no steps
// that would need a lasting one.
desk('问题与建议', () =>
  entries.map(({ by, feedbackType, feedback }, k) => ({
    id: String(k),
    text: `${by.nickname}【${feedbackType}】${feedback}`,
  })),
)
