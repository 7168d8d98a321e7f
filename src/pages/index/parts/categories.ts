import { push } from '../../../phone/pages'

/** Services that one searches for, in the order in which every place shows them. */
export const moresearchlist = [
  '洗车',
  '贴膜',
  '保养',
  '补胎',
  '美容',
  '抛光',
  '维修',
  '钣喷',
  '快修',
  '改装',
  '打蜡',
  '内饰清洁',
  '车内用品',
  '代办服务',
  '四轮定位',
]
/** Shops for a service; the type is the place of the category chosen last. */
export const searchService = (message: string, type: number) => push('/pages/shop/selectshoplist', { message, type })
