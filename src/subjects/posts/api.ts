/** What all posts share: topics, articles and questions can be reported, and so can what is said below them. */
import { get, plain, post, rsa } from '@/wire/endpoint'

export const reportList = [
  '存在违反国家法律法规的内容',
  '存在泄露他人隐私信息的内容',
  '存在辱骂、中伤、诽谤他人的内容',
  '存在夸大、过度宣传、虚假宣传等内容',
  '存在色情、淫秽、低俗、封建迷信等内容',
  '存在影响未成年人的负面不良的内容',
]

/** `reason` joins the texts with commas; `reportId` joins the ids of the post, the comment and the reply with "_". */
type Report = { identity: 0; reason: string; reportId: string }
export const reportInTopic = post('/circle/driver-circle-discuss-report/save', rsa<Report>(), plain<null>())
export const reportAnswer = post('/consult/consult_report/save', rsa<Report>(), plain<null>())
/** An article (type 1) or a topic (type 2). */
export const reportPost = post(
  '/square_complaint/addComplaint',
  rsa<{ identity: 0; articleId: string; complaintContent: string[]; type: 1 | 2 }>(),
  plain<null>(),
)
export const reportArticleComment = post(
  '/complaint/addComplaint',
  rsa<{ identity: 0; articleId: string; criticId: string; complaintContent: string[] }>(),
  plain<null>(),
)

/** The user has seen who likes the user's posts. */
export const praiseOptime = get('/areaqv/useroptime/praise-optime', plain<null>())
