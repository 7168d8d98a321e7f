/** The people of each shop. They are made up when somebody first asks for them, always the same. */
import { drawn } from '../pictures'
import { pick, shops, type Shop } from './shops'

/**
 * Hires the workers of a shop when staffOf is first asked for them and keeps them in a map by shop
 * id. The shop's place in shops and the worker's number k decide everything, so the order of shops
 * must hold for people to stay the same. workerOf reads the shop out of the worker's id and looks
 * only there, while workerWith goes through the staff of every shop and so hires all of them.
 */
export interface Worker {
  worId: string
  storeId: string
  phone: string
  name: string
  title: string
  life: number
  singular: number
  praise: number
  /** Whether the worker has made a profile. */
  certified: boolean
  skill: string
  introduction: string
  certificates: string[]
}

const surnames = [...'陈李王张刘杨黄赵周吴徐孙罗唐邓何谢曾']
const givenNames = ['志强', '小军', '文博', '建国', '雨桐', '海涛', '阿泽', '明远', '佳怡', '家豪', '立新', '思源']
const titles = ['高级技师(3级)', '中级技师(2级)', '初级技师(1级)', '中级技师(2级)', '']
/**
 * The keys are the kinds of work in a store's serve text. hire falls back on 保养 for a kind that
 * isn't here.
 */
const crafts: Record<string, { skill: string; introduction: string; certificate: string }> = {
  洗车: {
    skill: '精洗、轮毂去铁粉、内饰除味，对浅色真皮和麂皮的清洁有一套自己的办法。',
    introduction: '每台车先看漆面再动手，洗完会带您绕车走一圈。家里也养着一台十年的老车，知道车主在意什么。',
    certificate: '汽车美容师',
  },
  保养: {
    skill: '发动机与变速箱保养、空调系统、电瓶检测，熟悉大众、丰田和国产新能源车型。',
    introduction: '从学徒做起，习惯把换下的旧件摆出来给车主看。保养单上写什么就做什么，不推销。',
    certificate: '汽车维修工',
  },
  美容: {
    skill: '漆面抛光、镀晶、隐形车衣，能判断划痕深浅，能不动漆就不动漆。',
    introduction: '学过三年美术，调色和贴合都讲究。每次施工前后都会拍照留档，方便您对比。',
    certificate: '汽车美容师',
  },
  维修: {
    skill: '底盘异响诊断、刹车与悬挂、四轮定位，遇到疑难故障喜欢先试车再拆件。',
    introduction: '在 4S 店做了八年机电，后来回到社区开店。修车之前先把价格和方案讲清楚，您点头我再动手。',
    certificate: '汽车维修工',
  },
}

/**
 * Workers take the shop's kinds in turn. The certificate is split off so that only skill and
 * introduction are spread into the worker.
 */
function hire({ store }: Shop, seed: number, k: number): Worker {
  const kinds = store.serve.split(',')
  const { certificate, ...craft } = crafts[kinds[k % kinds.length]!] ?? crafts.保养!
  const title = titles[k % titles.length]!
  // A worker without a title, the fifth, has 0 years, so singular and praise come to 0 too. The
  // sixth still has at least 12 - 10 = 2.
  const life = title ? 12 - k * 2 + (seed % 4) : 0
  return {
    worId: `${store.id}7${k}`,
    storeId: store.id,
    phone: `136002${String(seed).padStart(2, '0')}${String(k).padStart(3, '0')}`,
    name: surnames[(seed * 5 + k * 7) % surnames.length]! + givenNames[(seed * 7 + k * 5) % givenNames.length]!,
    title,
    life,
    singular: life * (160 + ((seed * 37 + k * 61) % 140)),
    praise: life * 6,
    certified: k !== 4, // the fifth has just begun
    ...craft,
    certificates: title ? [certificate, `${title.slice(0, 4)}`].map(name => drawn('certificate', name)) : [],
  }
}

const staff = new Map<string, Worker[]>()
/** Six at the first shop, up to five elsewhere; a new shop has nobody yet. */
export function staffOf(storeId: string): Worker[] {
  if (!staff.has(storeId)) {
    // An unknown id gives -1 and so no shop; the count is then 0, hire is never called, and an
    // empty list is kept.
    const seed = shops.findIndex(({ store }) => store.id === storeId)
    const shop = shops[seed]
    const count = !shop?.visitorSize ? 0 : seed ? pick([2, 3, 5, 1, 4], seed) : 6
    staff.set(
      storeId,
      Array.from({ length: count }, (_, k) => hire(shop!, seed, k)),
    )
  }
  return staff.get(storeId)!
}
export const workerWith = (phone: string) =>
  shops.flatMap(({ store }) => staffOf(store.id)).find(worker => worker.phone === phone)
/**
 * Cuts off the 7 and the one digit of k to get the shop's id. This holds only while a shop has at
 * most ten workers.
 */
export const workerOf = (worId: string) => staffOf(worId.slice(0, -2)).find(worker => worker.worId === worId)
