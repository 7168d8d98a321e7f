/** The rights package of members: buying, using, and the shops and lawyers behind it. */
import {
  buyEquity,
  consultations,
  equityPrices,
  equityPurchases,
  equityUser,
  legalConsultants,
  receivedRights,
  rescueStores,
  saveConsultation,
  supportingStores,
  topStores,
  useRecords,
  type EquityPurchase,
  type EquityStore,
  type EquityUseRecord,
  type LegalConsultRecord,
} from '@/subjects/rights/api'
import { settings } from '@/settings'
import { split } from '@/wire/split'
import { desk } from '../desk'
import { file, webPage } from '../hosts'
import { demo, describeUser, memberOf, newId, type Member } from '../members'
import { paidBefore, sell } from '../payments'
import { drawn } from '../pictures'
import { push } from '../push'
import { banner, banners } from './banners'
import { script } from './campaigns'
import { distanceTo } from './shops'
import { extras, lawyers, prices, privileges } from '../world/rights'
import { shops, type Shop } from '../world/shops'
import { moment } from '../world/times'
import { answer, pageOf, refuse } from '../wire'

/**
 * What one member holds. An empty `endTime` means that the package was never bought. `uses` has
 * one list for each entry of `privileges`, in the same order, so changing that order would give
 * records to the wrong privilege.
 */
interface Package {
  endTime: string
  /** By the places of the privileges, the latest first. */
  uses: EquityUseRecord[][]
  purchases: EquityPurchase[]
  consulted: LegalConsultRecord[]
  /** Ids of the privileges that were added. */
  added: string[]
}
const packages = new Map<Member, Package>()
/**
 * Creates and stores an empty entry on the first request, so even reading adds a member to the
 * map.
 */
function packageOf(who: Member) {
  const mine = packages.get(who) ?? {
    endTime: '',
    uses: privileges.map(() => []),
    purchases: [],
    consulted: [],
    added: [],
  }
  packages.set(who, mine)
  return mine
}
/**
 * Compares times as text, which works because they begin with year, month and day. The empty text
 * sorts before every time, so a package never bought is not held.
 */
const isHeld = ({ endTime }: Package) => endTime > moment()
// Asks `has` first, so that describing a member does not create an entry.
describeUser(who => ({ equity: packages.has(who) && isHeld(packageOf(who)) ? 1 : 0 }))

// ---- Buying

function extend(who: Member, equityType: number, order: Omit<EquityPurchase, 'equityType'>) {
  const mine = packageOf(who)
  // A package still held is prolonged from its end, so no paid days are lost: held until 10 May,
  // one more month leads to 10 June. A lapsed one starts at the time of buying.
  const end = new Date(isHeld(mine) ? mine.endTime : order.buyTime)
  // A day that the target month lacks runs over: one month after 31 January falls in early March.
  end.setMonth(end.getMonth() + prices[equityType]!.time)
  // `moment` wants minutes from now, so the difference in milliseconds is divided by 60,000. For
  // an end in the past it is negative.
  mine.endTime = moment((end.getTime() - Date.now()) / 60_000)
  mine.purchases.unshift({ ...order, equityType })
}
/**
 * An unknown type is refused here, before any payment starts. The demo purchases pass their own
 * id, so that payment and purchase share it.
 */
const saleOf = (equityType: number, id = newId()) => {
  const { cost, time } = prices[equityType] ?? refuse('没有这个套餐')
  return {
    orders: [{ id, storeName: settings.appName, amount: cost }],
    orderType: 9,
    subject: `车主权益包 ${time}个月`,
  }
}
answer(equityPrices, () => prices)
answer(buyEquity, ({ user, fields: { equityType, payType } }) => {
  if (!user.phone) refuse('请先登录')
  const sale = saleOf(equityType)
  const [{ id, amount: paid }] = sale.orders as [(typeof sale.orders)[0]]
  return sell(user, {
    ...sale,
    payType,
    // The package grows only when the payment is through. `paid` keeps the amount of this sale,
    // whatever `prices` says later.
    paid: () => extend(user, equityType, { id, paid, buyTime: moment(), tradeNo: id }),
  })
})
answer(equityPurchases, ({ user, fields: { pageSize } }) => pageOf(packageOf(user).purchases, pageSize))

// ---- Using

const usedNow = (uses: EquityUseRecord[]) => uses.filter(({ time }) => time.slice(0, 7) === moment().slice(0, 7)).length
// Ids are the places in `privileges` counted from 1. What is left this month stops at 0: with 4 a
// month, 1 use leaves 3 and 6 uses leave 0. A negative `monthly` is passed on as -1 instead of
// being counted down.
answer(equityUser, ({ user }) => {
  const mine = packageOf(user)
  return {
    equity: isHeld(mine) ? 1 : 0,
    endTime: mine.endTime || null,
    userName: user.nickname,
    userImage: user.avatar,
    services: privileges.map(({ title, monthly, rule }, k) => ({
      id: String(k + 1),
      serviceTitle: title,
      serviceQuantity: monthly,
      monthQuantity: monthly < 0 ? -1 : Math.max(monthly - usedNow(mine.uses[k]!), 0),
      usedQuantity: mine.uses[k]!.length,
      rule,
      url: drawn('icon', title),
      nurl: drawn('pale-icon', title),
    })),
  }
})
// Turns the id back into a place: "3" reads `uses[2]`. An id that fits no privilege gives an empty
// page.
answer(useRecords, ({ user, fields: { useServiceId, pageSize } }) =>
  pageOf(packageOf(user).uses[Number(useServiceId) - 1] ?? [], pageSize),
)

/**
 * Only privileges with a positive monthly number can be used here, and only until this month's
 * uses reach it.
 */
const mayUse = (mine: Package, k: number) => {
  const { monthly } = privileges[k]!
  return monthly > 0 && usedNow(mine.uses[k]!) < monthly
}
const use = (mine: Package, k: number, { store }: Shop, time = moment()) =>
  void mine.uses[k]!.unshift({ time, storeName: store.name })
desk('车主权益包', () =>
  [...packages]
    .filter(([, mine]) => isHeld(mine))
    .map(([who, mine]) => ({
      id: who.id,
      text: `${who.nickname}，${mine.endTime.slice(0, 10)}到期`,
      steps: {
        ...Object.fromEntries(
          privileges.map(({ title }, k) => [
            title,
            mayUse(mine, k)
              ? () => {
                  // `supporting` is declared further down. That works because it is read when the
                  // step runs, after the module has loaded.
                  use(mine, k, supporting[0]!)
                  push(who, 123, supporting[0]!.store.name, `您已使用权益：${title}`)
                }
              : undefined,
          ]),
        ),
        // Ends the package at once, since `isHeld` wants an end later than now.
        到期: () => (mine.endTime = moment()),
      },
    })),
)

// ---- Shops and lawyers

const supporting = shops.filter(({ store }) => store.supportPlatform === 1 || store.cooperate === 1)
interface Near {
  city: string
  lat1: string
  lon1: string
}
/**
 * Shops name their city without 市, so 成都市 is shortened to 成都 before comparing. Shops in other
 * cities are dropped however close they are.
 */
const near = (found: Shop[], { city, ...from }: Near) =>
  found
    .filter(({ store }) => store.city === city.replace(/市$/, ''))
    .toSorted((a, b) => distanceTo(a, from) - distanceTo(b, from))
/**
 * `collection` is worked out from the number of visitors and stays below 90: 200 visitors give 20.
 */
const storeRow = (shop: Shop, from: Near): EquityStore => {
  const { id, name, plaque, location, latitude, longitude } = shop.store
  const { score, visitorSize } = shop
  const distance = distanceTo(shop, from)
  return { id, name, plaque, location, latitude, longitude, score, distance, collection: visitorSize % 90 }
}
answer(supportingStores, ({ fields }) =>
  pageOf(near(supporting, fields), fields.pageSize).map(shop => storeRow(shop, fields)),
)
answer(rescueStores, ({ fields }) => {
  // A shop qualifies by its name or by the work it offers; either is enough.
  const found = shops.filter(({ store }) => /救援|轮胎/.test(store.name) || store.serve.includes('维修'))
  return pageOf(near(found, fields), fields.pageSize).map(shop => storeRow(shop, fields))
})
// The nearest come first and are then sorted by score. As that sort is stable, shops with equal
// scores stay in order of distance. A shop without a score counts as 0.
answer(topStores, ({ fields }) =>
  near(shops, fields)
    .toSorted((a, b) => (b.score ?? 0) - (a.score ?? 0))
    .slice(0, 10)
    .map(shop => {
      const { storeNameLabel, freeServe, serve, plaque } = shop.store
      const { visitorSize, appointmentSize } = shop
      const told = { storeNameLabel, freeServe, serve, visitorSize, appointmentSize }
      // `plaque` comes after `storeRow` because it replaces the full text from there with the
      // first picture only.
      return { ...storeRow(shop, fields), ...told, plaque: split(plaque)[0] ?? '' }
    }),
)

answer(legalConsultants, ({ fields: { city } }) => (!city || city === '成都' ? lawyers : []))
// The request is the lawyer's id itself, turned into text because the ids in `lawyers` are
// compared as text.
answer(saveConsultation, ({ user, fields: id }) => {
  const { name } = lawyers.find(lawyer => lawyer.id === String(id)) ?? refuse('没有找到这位律师')
  packageOf(user).consulted.unshift({ date: moment(), inputerName: name })
  return null
})
answer(consultations, ({ user, fields: { pageSize } }) => pageOf(packageOf(user).consulted, pageSize))

// ---- Privileges that web pages add

const rightsPage = `${settings.webHost}/html/rights.html`
// Runs once on loading and puts both entries into the shared `banners`, all leading to the same
// page.
banners.set('Equity', [banner('strip', '车主权益包', '养车路上的六项特权', rightsPage)])
banners.set(
  'EquityIcon',
  extras.map(({ id, name }) => ({ id, image: drawn('icon', name), url: rightsPage, res: name })),
)
const extraOf = (query: URLSearchParams) => extras.find(({ id }) => id === query.get('id'))
// Without an id, or with an unknown one, the page falls back to general words instead of failing.
file('web', '/html/rights.html', query => {
  const { name, words } = extraOf(query) ?? { name: '车主权益', words: '救援、咨询、检测都包括' }
  return webPage(
    name,
    `${script}<img src="${drawn('banner', name, words)}" alt=""><p>${words}。加入权益包后即可使用。</p><button onclick="tell({type:1})">加入权益</button><button class="plain" onclick="fetch('/web/html/rights/add.json'+location.search).finally(()=>tell({type:2}))">附加权益</button>`,
  )
})
// The page calls this with its own query, so the token and the extra's id come along. The reply is
// the same whether or not something was added.
file('web', '/html/rights/add.json', query => {
  const member = memberOf(query.get('userToken') ?? '')
  const extra = extraOf(query)
  // The set drops repeats and keeps the first place, so adding an extra again moves it to the
  // front: 803 added to 801, 803 gives 803, 801.
  if (member && extra) packageOf(member).added = [...new Set([extra.id, ...packageOf(member).added])]
  return '{}'
})
answer(receivedRights, ({ user, fields: { pageSize } }) =>
  pageOf(packageOf(user).added, pageSize).map(id => {
    // Each id in `added` has to exist in `extras`. The page above adds only ids it found there,
    // and the demo ids below need to match too.
    const { name, words } = extras.find(extra => extra.id === id)!
    return { id, link: { equityUrl: drawn('banner', name, words), equityBanner: rightsPage } }
  }),
)

// The demo member has had the package for more than a year, bought by the month until the last time.
const ago = (days: number) => moment(-days * 24 * 60)
// From 454 days ago to 64 days ago in steps of 30, oldest first because `extend` puts each
// purchase in front. Only the last, at k = 0, is of type 1.
for (let k = 13; k >= 0; k--) {
  const equityType = k ? 0 : 1
  const id = newId()
  const sale = saleOf(equityType, id)
  const buyTime = ago(k * 30 + 64)
  paidBefore(demo, buyTime, { ...sale, payType: k % 3 ? '微信' : '支付宝' })
  extend(demo, equityType, { id, paid: sale.orders[0]!.amount, buyTime, tradeNo: id })
}
const demoPackage = packageOf(demo)
demoPackage.added.push('801', '803')
/**
 * The number of uses for each privilege, by its place.
 */
const often = [26, 9, 12, 0, 0, 3]
often.forEach((times, k) => {
  // Counts down so that the latest use ends up in front: for the first privilege from 390 days ago
  // to 15. The remainder picks among the first eight supporting shops, so there have to be that
  // many.
  for (let n = times; n > 0; n--) use(demoPackage, k, supporting[(n * 3 + k) % 8]!, ago(n * 15 + k))
})
// Written with the latest first, the order that `saveConsultation` keeps by adding at the front.
demoPackage.consulted.push({ date: ago(21), inputerName: '顾清禾' }, { date: ago(140), inputerName: '沈知远' })
