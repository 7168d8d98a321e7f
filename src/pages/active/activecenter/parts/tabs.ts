/** What each tab of the activity centre holds. */
import {
  allCoupons,
  allProducts,
  allServices,
  centerPackages,
  couponsByAmount,
  couponsOfType,
  newestCoupons,
  productsByPrice,
  productsBySales,
  recommendedProducts,
  servicesByPrice,
  servicesOfType,
  type CenterCoupon,
  type CenterService,
} from '@/subjects/activities/api'
import { onOtherUser } from '@/subjects/account/user'
import { claimCoupon, received } from '@/subjects/coupons/claim'
import type { NearProduct } from '@/subjects/home/api'
import { on } from '@/phone/events'
import { firstPage, kindsOf, useShelf, type Place } from './shelf'

/**
 * The first row of the default kind is shared: page 1 of the list under that kind is read through
 * shelf.first, which also serves as the first strip and as the gate.
 */
export function useCoupons(place: Place) {
  const shelf = useShelf<CenterCoupon>(
    place,
    '选择券类型',
    [
      { text: '全部券', rows: allCoupons },
      ...kindsOf(couponsOfType, ['通用券', '保养券', '车检券', '洗车券', '材料券', '工时券']),
    ],
    [
      { text: '优惠额度', rows: couponsByAmount },
      { text: '距离', rows: allCoupons },
    ],
    coupon => coupon.couponsId,
  )
  const amounts = firstPage(place, couponsByAmount)
  const newest = firstPage(place, newestCoupons)
  const strips = [shelf.first, amounts, newest]
  const loadStrips = () => Promise.all(strips.map(strip => strip.load()))
  // A claim is entered in the rows on screen first, then the strips are asked again, so the change
  // shows before any answer comes. The &&= passes over a strip whose row hasn't been found yet.
  on('couponClaimed', coupon => {
    const { list } = shelf
    list.rows.value = received(list.rows.value, coupon)
    if (list.footer.value === 'loading') void list.refresh() // its answer may be from before
    for (const { found } of strips) found.value &&= received(found.value, coupon)
    return loadStrips()
  })
  // One that was refused may be gone
  const claim = async (coupon: CenterCoupon) => (await claimCoupon(coupon)) === false && loadStrips()
  // Leaves out shelf.first, because the list loads it itself when it asks for page 1 of the first
  // kind.
  const getcoupon = () => Promise.all([shelf.list.restart(), amounts.load(), newest.load()])
  // Without a place there is nothing to ask for, so a change of user is then ignored.
  onOtherUser(() => place() && Promise.all([loadStrips(), shelf.list.refresh()]))
  return { shelf, amounts, newest, claim, gate: shelf.first, load: getcoupon }
}

/**
 * Kinds from kindsOf share one endpoint and differ by type: 美容装饰 is sent as 美容. 套餐 has an endpoint
 * of its own and sends no type. 距离 reads the same endpoint as 全部单项 but is a separate source
 * object, so choosing it goes past shelf.first.
 */
export function useServices(place: Place) {
  const shelf = useShelf<CenterService>(
    place,
    '选择服务类型',
    [
      { text: '全部单项', rows: allServices },
      ...kindsOf(servicesOfType, ['美容装饰', '洗车服务', '超值服务', '保养服务']),
      { text: '套餐', rows: centerPackages },
    ],
    [
      { text: '服务价格', rows: servicesByPrice },
      { text: '距离', rows: allServices },
    ],
    service => service.id,
  )
  const packages = firstPage(place, centerPackages)
  const getmeal = () => Promise.all([shelf.list.restart(), packages.load()])
  return { shelf, packages, gate: shelf.first, load: getmeal }
}

/**
 * With a single kind no sheet is opened: choosing 0 goes back to that kind, and choosing the
 * current tab again calls list.again(). The gate here is the recommended product, not shelf.first.
 */
export function useProducts(place: Place) {
  const shelf = useShelf<NearProduct>(
    place,
    '',
    [{ text: '全部', rows: allProducts }],
    [
      { text: '产品价格', rows: productsByPrice },
      { text: '销量', rows: productsBySales },
    ],
    product => product.id,
  )
  const recommended = firstPage(place, recommendedProducts)
  const getproduct = () => Promise.all([recommended.load(), shelf.list.restart()])
  return { shelf, gate: recommended, load: getproduct }
}
