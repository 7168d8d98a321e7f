/** Services and packages that members have bought. */
import {
  buyService,
  userList,
  userUsedList,
  type PurchasedItem,
  type PurchasedService,
  type RefundState,
} from '@/subjects/purchases/api'
import { isPackage, type IncludedProduct, type ServiceItem, type ServicePackage } from '@/subjects/services/api'
import { readTime } from '@/wire/times'
import { desk } from '../desk'
import { demo, newId, type Member } from '../members'
import { paidBefore, sell } from '../payments'
import { push } from '../push'
import { offerOf } from './services'
import { shopOf, shops } from '../world/shops'
import { staffOf } from '../world/staff'
import { moment } from '../world/times'
import { answer, pageOf, refuse } from '../wire'

export interface Purchase {
  owner: Member
  buyId: string
  bought: PurchasedService
  used: boolean
}
/** The newest first. */
export const purchases: Purchase[] = []

const day = 24 * 60
/** Puts a paid offer into the member's list. */
function addPurchase(
  owner: Member,
  offer: ServiceItem | ServicePackage,
  buyId = newId(),
  refundState: RefundState = null,
  time = moment(),
) {
  const { name, address, latitude, longitude } = shopOf(offer.storeId)!.store
  const { storeId, projectName, price, discountPrice, details, instructions } = offer
  const whole = { buyId, storeId, storeName: name, storeAdds: address, latitude, longitude, time, price, discountPrice }
  const work = ({ productName, size, unit, image }: Partial<IncludedProduct>) => ({
    productName: productName ?? projectName,
    size: size ?? 1,
    unit: unit ?? '次',
    image: image ?? '',
    getTime: null,
    inputer: null,
  })
  const described = { projectName, refundState, details, instructions }
  const bought: PurchasedService = isPackage(offer)
    ? {
        setMeal: {
          packagesId: offer.id,
          ...described,
          setMeal: offer.list.map((item): PurchasedItem => {
            const { give, giveDay = 0 } = item
            return { ...whole, ...work(item), give, giveDay, giveTime: give ? moment(giveDay * day) : '' }
          }),
        },
      }
    : { singleDTO: { id: offer.id, state: 0, ...described, ...whole, ...work(offer.productItem ?? {}) } }
  const purchase: Purchase = { owner, buyId, bought, used: false }
  purchases.unshift(purchase)
  return purchase
}

/** The shop has done the work. */
function perform({ bought: { singleDTO, setMeal } }: Purchase, time = moment()) {
  const done = singleDTO ? [singleDTO] : setMeal!.setMeal
  const inputer = staffOf(done[0]!.storeId)[0]?.name ?? '店长'
  for (const item of done) Object.assign(item, { getTime: time, inputer })
  if (singleDTO) singleDTO.state = 1
}
const use = (purchase: Purchase, time?: string) => {
  perform(purchase, time)
  purchase.used = true
}

answer(buyService, ({ user, fields: { serviceId, payType, type } }) => {
  if (!user.phone) refuse('请先登录')
  const { offer, shop } = offerOf(serviceId)
  if (isPackage(offer) !== (type === 2)) refuse('没有找到这项服务')
  if (shop.store.status < 0 || !shopOf(offer.storeId)) refuse('店铺异常，无法购买')
  // Packages are sold past their date, as their page says.
  if (!isPackage(offer) && readTime(offer.validTime) < Date.now()) refuse('活动已结束')
  const orderId = newId()
  return sell(user, {
    orders: [{ id: orderId, storeName: shop.store.name, amount: offer.discountPrice }],
    orderType: 3,
    subject: `${shop.store.name} ${offer.projectName}`,
    payType,
    paid: () => {
      offer.sold++
      addPurchase(user, offer, orderId)
    },
  })
})

const listed = (who: Member, used: boolean, page: string) => ({
  list: pageOf(
    purchases.filter(purchase => purchase.owner === who && purchase.used === used),
    page,
  ).map(({ bought }) => bought),
})
answer(userList, ({ user, fields: { pageSize } }) => listed(user, false, pageSize))
answer(userUsedList, ({ user, fields: { pageSize } }) => listed(user, true, pageSize))

desk('已购服务', () =>
  purchases
    .filter(({ used }) => !used)
    .map(purchase => {
      const { owner, buyId, bought } = purchase
      const { storeName } = bought.singleDTO ?? bought.setMeal!.setMeal[0]!
      const { projectName } = (bought.singleDTO ?? bought.setMeal)!
      return {
        id: buyId,
        text: `${owner.nickname}，${storeName}，${projectName}`,
        steps: {
          完成服务: () => {
            use(purchase)
            push(owner, 123, storeName, `${projectName}已完成`)
          },
        },
      }
    }),
)

// What the demo member has bought so far: more than a page of it, with a refund in every state.
const refunds: RefundState[] = [null, null, 0, null, -1, null, 1]
const selling = shops.filter(shop => shop.services.length).slice(0, 16)
selling.toReversed().forEach(({ store, services, packages }, k) => {
  const age = (selling.length - k) * 3 * day
  const offer = k % 5 === 2 ? packages[0]! : services[k % services.length]!
  const purchase = addPurchase(demo, offer, undefined, refunds[(selling.length - 1 - k) % 7], moment(-age))
  paidBefore(demo, moment(-age), {
    orders: [{ id: purchase.buyId, storeName: store.name, amount: offer.discountPrice }],
    orderType: 3,
    subject: offer.projectName,
    payType: k % 3 ? '支付宝' : '微信',
  })
  if (k < 4) use(purchase, moment(-age + 2 * day))
})
