/** What shops find on a car, what they use, and what they charge. */
import type { WorkCheckProblem, WorkCheckReport, WorkStepItem, WorkSteps } from '@/subjects/workorders/api'
import { accMul, add } from '@/kit/amounts'
import { newId } from '../members'
import { drawn } from '../pictures'

type Line = [material: string, price: number, more?: Partial<WorkStepItem>]

/** By the project's name. A text without "/" has no label; a service has no picture. */
const jobs: Record<string, Line[]> = {
  全车保养: [
    ['机油/全合成机油5W-30', 268, { manHourCost: 60 }],
    ['滤芯/机油滤清器', 40, { materialByo: 1 }],
    ['刹车/陶瓷静音前刹车片套装（适配朗逸2021款）', 180, { materialSize: 2, manHourCost: 100, serviceCost: 50 }],
    ['轮胎/静音舒适轮胎205/55R16', 399],
    ['防冻玻璃水', 31.5, { materialImage: [] }],
  ],
  全合成机油小保养: [
    ['机油/全合成机油5W-30', 168, { manHourCost: 60 }],
    ['滤芯/机油滤清器', 40],
  ],
  前轮刹车片更换: [['刹车/陶瓷静音前刹车片', 149.5, { materialSize: 2, manHourCost: 100 }]],
  空调系统清洗: [['滤芯/活性炭空调滤芯', 78, { serviceCost: 50 }]],
  四轮定位: [['检测/四轮定位', 28, { materialImage: [], manHourCost: 100 }]],
  免费安全检测: [['检测/二十项安全检测', 0, { materialImage: [] }]],
  内饰深度清洁: [['清洁/内饰清洁护理套装', 48, { manHourCost: 150 }]],
}
/** Found to be needed while the car is in work, one after the other. */
const extras: Line[] = [
  ['滤芯/活性炭空调滤芯', 58, { outImage: ['滤芯', '空调', '专修', '快修'].map(name => drawn('service', name)) }],
  ['雨刮/无骨雨刮一对', 59],
  ['电瓶/启停电瓶60Ah', 520, { manHourCost: 30 }],
]

const line = ([material, materialPrice, more]: Line): WorkStepItem => ({
  material,
  materialId: newId(),
  materialSize: 1,
  materialPrice,
  materialByo: 0,
  materialImage: [drawn('product', material)],
  outImage: [],
  outMaterial: '',
  carBuildTime: null,
  carBuildText: '',
  carBuildImage: [],
  serviceCost: 0,
  manHourCost: 0,
  ...more,
})

/** What these lines cost, kind by kind and together. */
export function priced(stepItem: WorkStepItem[], findProblem?: WorkCheckProblem[]): WorkSteps {
  const sum = (cost: (item: WorkStepItem) => number | undefined) =>
    stepItem.reduce((total, item) => add(total, cost(item)), 0)
  const materialCost = sum(item => (item.materialByo ? 0 : accMul(item.materialSize, item.materialPrice)))
  const manHourCost = sum(item => item.manHourCost)
  const serviceCost = sum(item => item.serviceCost)
  const payable = add(add(materialCost, manHourCost), serviceCost)
  return { stepItem, materialCost, manHourCost, serviceCost, payable, findProblem }
}
export const stepsFor = (project: string) =>
  priced(project.split(',').flatMap(name => (jobs[name] ?? jobs.全合成机油小保养!).map(line)))
export const extraSteps = (n: number) => priced([line(extras[n % extras.length]!)])

const pictures = (...names: string[]) => names.map(name => drawn('service', name))
/** Each car has something of its own; the third kind has nothing. */
export const reportFor = (n: number): WorkCheckReport =>
  [
    {
      carBodyProblem: [
        {
          choice: '左前轮胎',
          notes: '胎壁鼓包',
          describe: '胎壁有一处约两厘米的鼓包，建议尽快更换',
          list: pictures('轮胎', '定位'),
        },
        { choice: '前刹车片', notes: '磨损', describe: '剩余厚度3毫米', list: [] },
      ],
      otherProblem: [{ choice: '空调滤芯', notes: '脏污', describe: '滤芯发黑，出风有异味', list: pictures('空调') }],
      takeItAway: true,
    },
    {
      carBodyProblem: [{ choice: '右后车门', notes: '划痕', describe: '长约十厘米，未伤底漆', list: pictures('漆') }],
      otherProblem: [],
      takeItAway: false,
    },
    { carBodyProblem: [], otherProblem: [], takeItAway: false },
  ][n % 3]!
export const foundLater: WorkCheckProblem = {
  choice: '右后悬架',
  notes: '胶套老化',
  describe: '拆检时发现胶套开裂，暂不影响行驶',
  list: pictures('维修'),
}
/** What a line looks like once it is done. */
export const doneWords = '已按标准流程施工，旧件已留存备查'
export const doneWork = pictures('保养', '快修', '专修')
