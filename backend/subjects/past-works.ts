/** Work that was done on the demo member's cars in the last years, at more shops than fit on a page. */
import { carsOf } from './cars'
import { demo } from '../members'
import { openOrder, works } from './workorders'
import { shops } from '../world/shops'
import { moment } from '../world/times'

const jobs: [project: string, payable: number][] = [
  ['全合成机油小保养', 268],
  ['前轮刹车片更换', 399],
  ['空调系统清洗', 128],
  ['四轮定位', 128],
]
const { car, caro, logo, owner } = carsOf(demo)[0]!
;[0, 6, 5, 0, 9, 2, 14, 22, 0, 31, 6, 47, 58, 63, 71, 84, 90].forEach((place, k) => {
  const [project, payable] = jobs[k % jobs.length]!
  const days = 30 + k * 34
  const work = openOrder(demo, { carPlate: car, carModel: caro, carLogo: logo, carOwner: owner }, shops[place]!, {
    state: undefined,
    project,
    payable,
    cPayable: 50,
    paid: payable + 50,
    enterTime: moment(-days * 1440 - 180),
    fulfilTime: moment(-days * 1440),
    leaveTime: moment(-days * 1440 + 45),
  })
  work.collected = true
  works.push(works.shift()!) // the newest stand first
})
