/** Work that was done on the demo member's cars in the last years, at more shops than fit on a page. */
import { carsOf } from './cars'
import { demo } from '../members'
import { playOrder, works } from './workorders'
import { shops } from '../world/shops'
import { seed } from '../wire'

const jobs = ['全合成机油小保养', '前轮刹车片更换', '空调系统清洗', '四轮定位']
seed(() => {
  const { car, caro, logo, owner, vin } = carsOf(demo)[0]!
  ;[0, 6, 5, 0, 9, 2, 14, 22, 0, 31, 6, 47, 58, 63, 71, 84, 90].forEach((place, k) => {
    const ago = (30 + k * 34) * 1440
    const work = playOrder(
      demo,
      { carPlate: car, carModel: caro, carLogo: logo, carOwner: owner, vinId: vin },
      shops[place]!,
      {
        from: ago + 180,
        to: ago,
        project: jobs[k % jobs.length],
        mileage: 35_000 - k * 1800,
        report: k,
      },
    )
    work.collected = true
    work.evaluated = k > 11
    works.push(works.shift()!) // the newest stand first
  })
})
