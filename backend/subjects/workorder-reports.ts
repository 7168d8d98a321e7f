/** The documents that shops hand out about their work. */
import { reports, saving, type WorkCheckProblem } from '@/subjects/workorders/api'
import { settings } from '@/settings'
import { file } from '../hosts'
import { newId, type Member } from '../members'
import { pdf, type PdfSection } from '../pdf'
import { answer, refuse } from '../wire'
import { workOf, type Work } from './workorders'

const yuan = (amount: number | undefined) => `￥${amount ?? 0}`
const head = ({ order }: Work): PdfSection => ({
  head: order.storeName,
  rows: [
    ['工单单号', order.orderId],
    ['车辆车牌', order.carPlate],
    ['车辆车型', order.carModel],
    ['当前里程', `${order.mileage}KM`],
    ['进店时间', order.enterTime],
    ['完成时间', order.fulfilTime ?? ''],
  ],
})
const problems = (title: string, list: WorkCheckProblem[] = []): PdfSection => ({
  head: title,
  rows: list.length
    ? list.map(({ choice, notes, describe }) => [notes ? `${choice}-${notes}` : choice, describe] as const)
    : [['', '未发现问题']],
})
const documents = {
  maintenance: [
    '维保单',
    (work: Work): PdfSection[] => [
      head(work),
      {
        head: '材料与服务',
        rows: (work.steps?.stepItem ?? []).map(item => [
          `x ${item.materialSize}　${item.materialByo ? '自带' : yuan(item.materialPrice)}`,
          item.material,
        ]),
      },
      {
        head: '费用',
        rows: [
          ['材料费', yuan(work.steps?.materialCost)],
          ['工时费', yuan(work.steps?.manHourCost)],
          ['服务费', yuan(work.steps?.serviceCost)],
          ['车检费', yuan(work.order.cPayable)],
          ['已优惠', yuan(saving(work.order, work.steps ?? { payable: 0 }))],
          ['实付', yuan(work.order.paid)],
        ],
      },
    ],
  ],
  check: [
    '车检单',
    (work: Work): PdfSection[] => [
      head(work),
      problems('车辆问题', work.checks?.carBodyProblem),
      problems('其他问题', work.checks?.otherProblem),
    ],
  ],
} as const

function make(who: Member, orderIds: string[], [title, write]: (typeof documents)[keyof typeof documents]) {
  if (!orderIds.length) refuse('请选择订单')
  const all = orderIds.map(id => workOf(who, id))
  // Nobody can guess the address
  const path = `/reports/${newId()}${Math.random().toString(36).slice(2)}.pdf`
  file('web', path, pdf(title, all.flatMap(write)), 'application/pdf')
  return { imageList: [settings.webHost + path] }
}
for (const kind of ['maintenance', 'check'] as const)
  answer(reports[kind], ({ user, fields: { orderId } }) => make(user, orderId, documents[kind]))
