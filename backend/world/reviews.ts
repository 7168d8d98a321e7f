/** What buyers say of a product. Made up when somebody first asks for it, always the same. */
import type { Product, ProductReview } from '@/subjects/products/api'
import { drawn } from '../pictures'
import { names, thanks } from './comments'
import { moment } from './times'

/**
 * Makes a product's reviews out of arithmetic: the end of its id and each review's position k
 * choose the buyer, stars, words and pictures, so the same product gets the same choices.
 * reviewsOf calls write the first time a product object is asked for and keeps the array in a map
 * under that object. Later calls return the same array, so a review added to it stays there.
 */
const good = [
  '师傅当面拆封验码，还帮忙看了刹车油。下次保养还买这款。',
  '和原厂的一样，扫码能查到批次，用着放心。',
  '下单当天就到店领了，包装完好，安装没有另外收钱。',
  '已经第二次买了，价格比外面便宜，质量稳定。',
  '到店当场就弄好了，前后不到半小时。',
]
const middling = ['东西没问题，周六人多，等了四十分钟才轮到。', '质量可以，就是包装有点压坏了。']
const bad = ['拿到的和下单的不是一款，店里说要等补货，还在等。']
const photos = ['车内', '轮胎', '山路', '城市', '海边', '内饰']

/**
 * One review for every four sales, 36 at the most: 50 sales give 12 reviews, 3 sales give none.
 */
function write({ id, title, saleCount }: Product): ProductReview[] {
  const seed = Number(id.slice(-3))
  return Array.from({ length: Math.min(saleCount >> 2, 36) }, (_, k) => {
    // The test for 2 stars comes first and wins: k = 29 fits both tests and gets 2. Otherwise k =
    // 5 gets 4, k = 9 gets 3, and k = 0 gets 5.
    const stars = k % 11 === 7 ? 2 : k % 4 === 1 ? 4 - (k % 3 === 0 ? 1 : 0) : 5
    const words = stars === 5 ? good : stars > 2 ? middling : bad
    const name = names[(seed + k * 5) % names.length]!
    const shown = [0, 2, 0, 6, 1][(k + seed) % 5]!
    // Each review is about three days older than the one before, which keeps the list newest
    // first. The first is two days old, so a shop's reply ten hours after a review still lies in
    // the past.
    const minutes = -(k * 3 + 2) * 24 * 60 - k * 37
    const comment = words[(k + seed) % words.length]!
    return {
      userImage: k % 9 === 4 ? '' : drawn('person', name),
      userName: k === 1 ? '周末总想开车去看山的林先生' : name,
      serviceStar: stars,
      time: moment(minutes, 'T'),
      comments: comment,
      busComment: comment,
      picture: photos
        .slice(0, shown)
        .map((photo, n) => (n ? drawn('photo', photo + k) : drawn('product', title)))
        .join(','),
      ...(k % 5 === 2 && { storeReply: thanks[k % thanks.length]!, replyTime: moment(minutes + 600, 'T') }),
    }
  })
}

const written = new Map<Product, ProductReview[]>()
/** The newest first; a new one goes to the front. */
export function reviewsOf(product: Product) {
  const known = written.get(product) ?? write(product)
  written.set(product, known)
  return known
}
