/** Complaints about shops, from the form to the platform's answer and what the user thinks of it. */
import {
  complaintInfo,
  complaintTypes,
  insertComplaint,
  listComplaints,
  rateComplaint,
  type Complaint,
  type ShopComplaint,
} from '@/subjects/complaints/api'
import { desk } from '../desk'
import { demo, newId, onLogin, type Member } from '../members'
import { drawn } from '../pictures'
import { answer, pageOf, refuse } from '../wire'
import { shopOf, shops } from '../world/shops'
import { moment } from '../world/times'

/**
 * auditStatus runs from 0 (waiting) through 1 (taken up) to 2 (settled), and stars is -1 until the
 * user rates the outcome. The owner is compared by identity and may change at login.
 */
interface Filed {
  id: string
  by: Member
  storeId: string
  record: Omit<ShopComplaint, 'userName'>
}
/** The latest first. */
const filed: Filed[] = []

/**
 * Puts the complaint at the front whatever its time, so complaints with past dates have to be
 * filed oldest first.
 */
function file(by: Member, { storeId, type, comment, picture }: Omit<Complaint, 'placeOrder'>, minutes = 0) {
  const one: Filed = {
    id: newId(),
    by,
    storeId,
    record: {
      type: type ?? null,
      comment,
      picture,
      time: moment(minutes, 'T'),
      auditStatus: 0,
      handleName: '',
      handleTime: '',
      auditOpinion: '',
      auditImage: null,
      stars: -1,
    },
  }
  filed.unshift(one)
  return one
}
const takeUp = ({ record }: Filed) => void (record.auditStatus = 1)
/**
 * Works from either earlier status, so a complaint can be settled without being taken up. Each
 * picture address in auditImage is followed by a comma, the last one included.
 */
function settle({ record }: Filed, minutes = 0) {
  Object.assign(record, {
    auditStatus: 2,
    handleName: '平台客服小唐',
    handleTime: moment(minutes, 'T'),
    auditOpinion: '已与门店核实，门店向您致歉，并免费为您返工一次。您可以直接到店，无需预约。',
    auditImage: [drawn('service', '维修'), drawn('photo', '刹车返工')].map(address => `${address},`).join(''),
  })
}

const reasons = ['服务态度', '施工质量', '价格收费', '其他问题']
const words = [
  '等了一个小时没人接待。',
  '换完刹车片还是有异响。',
  '结账比报价多了三十元。',
  '雨天没有给车内垫脚垫。',
  '电话打了三次都说在忙，到店才知道师傅不在。',
  '洗完车门缝里还有泡沫，玻璃上全是水痕。',
  '说好工时费全免，最后还是收了五十元。',
  '座椅和后视镜都被调过，没有调回来。',
  '问旧件在哪里，前台说不清楚，也不去问。',
  '做完四轮定位，方向盘还是往右偏。',
  '页面上写着送玻璃水，到店说活动早就结束了。',
  '约好十点，十一点半才开始施工。',
]
// Counts from 11 down to 0 so that the oldest is filed first and the list ends up latest first.
Array.from({ length: 12 }, (_, k) => 11 - k).forEach(k => {
  // Complaints lie 17 days apart: k = 2 gives -(2 * 17 + 1) * 1440, which is 35 days ago.
  const minutes = -(k * 17 + 1) * 1440
  const picture = [drawn('photo', '刹车蹭漆'), drawn('photo', '车内')].slice(0, k % 3).join(',')
  const complaint = { storeId: shops[k * 3]!.store.id, type: reasons[k % 4], comment: words[k]!, picture }
  const one = file(demo, complaint, minutes)
  // Covers each stage: k = 0 is waiting, 1 is taken up, 2 is settled but not yet rated, and from 3
  // on they carry 3 to 5 stars, such as 5 - 2 = 3 for k = 5.
  if (k === 1) takeUp(one)
  if (k > 1) settle(one, minutes + 900)
  if (k > 2) one.record.stars = 5 - (k % 3)
})

answer(complaintTypes, () => [
  { typeName: '服务态度', res: '态度冷淡,言语不当,推诿责任,长时间无人接待' },
  { typeName: '施工质量', res: '故障未排除,返工多次,损坏车辆,使用劣质材料' },
  { typeName: '价格收费', res: '与报价不符,重复收费,强制消费' },
  { typeName: '其他问题', res: '虚假宣传,泄露信息,环境脏乱' },
])
answer(insertComplaint, ({ user, fields }) => {
  // nameOf takes for granted that the shop of a filed complaint exists, so an unknown id has to be
  // turned away before filing.
  if (!shopOf(fields.storeId)) refuse('没有找到这家门店', { state: '没有找到这家门店' })
  file(user, fields)
  return { state: '提交成功' }
})

const nameOf = ({ storeId }: Filed) => shopOf(storeId)!.store.name
const own = (user: Member) => filed.filter(({ by }) => by === user)
// Hands what was filed before login to the member who logged in. own returns a new array, so
// changing owners while going through it skips nothing.
onLogin((visitor, who) => own(visitor).forEach(one => (one.by = who)))
answer(listComplaints, ({ user, fields: { pageSize } }) =>
  pageOf(own(user), pageSize).map(one => {
    const { type, comment, time, handleTime, auditStatus, handleName } = one.record
    const handle = handleName || null
    return { plaintId: one.id, storeName: nameOf(one), type, comment, time, handleTime, auditStatus, handle }
  }),
)
const find = (user: Member, id: string) => own(user).find(one => one.id === id) ?? refuse('没有找到这条投诉')
// The name is added on reading and not kept in the record, so it follows changes of nickname and
// owner.
answer(complaintInfo, ({ user, fields: { id } }) => ({ ...find(user, id).record, userName: user.nickname }))
answer(rateComplaint, ({ user, fields: { id, stars } }) => {
  const { record } = find(user, id)
  if (record.auditStatus !== 2) refuse('投诉处理完成后才能评价')
  if (record.stars >= 0) refuse('您已评价过处理结果')
  // Written as a negated range so that NaN or a missing value is refused too: every comparison
  // with those is false.
  if (!(stars >= 1 && stars <= 5)) refuse('请选择满意度')
  record.stars = stars
  return null
})

const states = ['待处理', '处理中', '已处理']
// Steps vanish as the status moves on: taking up is offered only at 0, settling at 0 and 1.
desk('投诉与申报', () =>
  filed.map(one => {
    const { type, comment, auditStatus, stars } = one.record
    const rated = stars > 0 ? `，满意度 ${stars} 星` : ''
    return {
      id: one.id,
      text: `${nameOf(one)}（${states[auditStatus]}${rated}）\n${one.by.nickname}：${type ? type + '，' : ''}${comment}`,
      steps: {
        受理: auditStatus ? undefined : () => takeUp(one),
        处理完成: auditStatus === 2 ? undefined : () => settle(one),
      },
    }
  }),
)
