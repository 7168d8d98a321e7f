/** Hot words, and the advertisement that may stand among found and new shops. */
import { userSearchList } from '@/subjects/search/api'
import type { StoreListItem } from '@/subjects/shops/api'
import { desk } from '../desk'
import { drawn } from '../pictures'
import { answer } from '../wire'

/**
 * Answers the search page's fixed hot words and holds the switch that the desk turns for the
 * advertisement. withAdvert reads that switch on each call, so a change shows in the next list
 * built.
 */
const words = ['洗车', '小保养', '轮胎', '镀晶', '空调系统清洗', '刹车片', '四轮定位', '内饰深度清洁']
answer(userSearchList, () => words.map((sonTitle, index) => ({ id: String(index + 1), sonTitle })))

const advert = { type: 'advert', pic: drawn('strip', '雨季换新胎', '四条立减 200 元'), url: '/pages/shop/newshoplist' }
let running = false
/**
 * Lists of two or fewer pass unchanged; toSpliced copies, so the caller's array stays as it was.
 */
export const withAdvert = (list: StoreListItem[]) =>
  running && list.length > 2 ? list.toSpliced(2, 0, advert as StoreListItem) : list
desk('搜索结果广告', () => [
  {
    id: '1',
    text: running ? '投放中' : '未投放',
    steps: running ? { 停止投放: () => (running = false) } : { 投放: () => (running = true) },
  },
])
