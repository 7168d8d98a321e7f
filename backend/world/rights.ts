/** What the rights package holds, what it costs, and who advises its members. */
import type { EquityPrice, LegalConsultant } from '@/subjects/rights/api'
import { drawn } from '../pictures'

interface Privilege {
  title: string
  /** Uses a month; below 0 they aren't counted. */
  monthly: number
  rule: string
}
/** The app names them by their places. */
export const privileges: Privilege[] = [
  { title: '添加玻璃水', monthly: 2, rule: '每次不超过2升,到店出示权益包即可,请在营业时间内到店' },
  { title: '添加防冻液', monthly: 1, rule: '每次补足到标准液位,更换全车防冻液不在此列,请提前一小时预约' },
  { title: '车检', monthly: 1, rule: '包含12项安全检查,检查后当场出具报告,是否施工由您决定' },
  { title: '道路救援', monthly: -1, rule: '市区绕城高速以内,搭电、换备胎、送油和30公里内拖车,不含零件和油费' },
  { title: '法律咨询', monthly: -1, rule: '工作日9:00至18:00,交通事故、保险理赔和买卖车辆的问题,电话咨询不限次数' },
  { title: '接驳服务', monthly: 4, rule: '到店养车时往返各一次,单程不超过10公里,请提前两小时预约' },
]

export const prices: EquityPrice[] = [
  { cost: 9.9, time: 1, equityType: 0 },
  { cost: 28, time: 3, equityType: 1 },
  { cost: 52, time: 6, equityType: 2 },
  { cost: 99, time: 12, equityType: 3 },
]

const lawyer = (k: number, name: string, workingTime: number, beGoodAt: string, introduce: string) => ({
  id: `990${k}`,
  name,
  image: drawn('person', name),
  beGoodAt,
  workingTime,
  phone: `028-8610220${k}`,
  introduce,
})
export const lawyers: LegalConsultant[] = [
  lawyer(1, '沈知远', 14, '交通事故责任、人身损害赔偿', '办理过三百多起交通事故案件，习惯先帮您理清证据，再谈赔偿。'),
  lawyer(2, '顾清禾', 9, '车辆保险理赔、定损争议', '曾在保险公司负责理赔，熟悉定损和拒赔的每一步。'),
  lawyer(3, '罗景行', 11, '二手车买卖、合同纠纷', '专注车辆交易，事故车、调表车和定金纠纷都可以问。'),
  lawyer(4, '钟以安', 6, '消费维权、维修质量纠纷', '为车主和门店都做过调解，多数问题一通电话就能说清。'),
]

/** Privileges that the user can add to the package, each with a web page of its own. */
export const extras = [
  { id: '801', name: '免费洗车', words: '每月一次外观快洗' },
  { id: '802', name: '代办年检', words: '上门取车，材料全免' },
  { id: '803', name: '免费补胎', words: '每年两次，限真空胎' },
]
