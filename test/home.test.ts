/*
 * Checks that the home page keeps up: with another city or sort, after failed requests, with the
 * shop's work on appointments and cars, and with new versions of the app. `openHome` gives a fresh
 * member's phone to a test, while `press` changes things on the shop's side or publishes a
 * version. The app is started once for the file, so what is pressed in one test is done to the
 * same running app the others use. Most checks wait for a change to show, because it arrives
 * without a reload.
 */
import { expect, test } from 'vitest'
import { loseAnswer, onPage, reach, startApp } from './app'

const { memberPhone, press } = await startApp()

async function openHome() {
  const page = await memberPhone()
  await reach(page)
  return { page, home: await onPage(page, 'index/main') }
}

test('both tabs follow to another city, which another car keeps', async () => {
  const { page, home } = await openHome()
  const tap = (name: string) => home.getByRole('button', { name, exact: true }).tap()
  const firstShop = (of: string) => home.locator(`${of} .one-line`).first().innerText()
  await home.locator('.service .price').first().waitFor()
  // Read once prices are there, to be compared with the first recommendation in the other city.
  const before = await firstShop('.service-shop')
  await tap('去开启')
  await home.getByText('未开启位置权限').waitFor({ state: 'detached' })
  await tap('门店')
  await home.getByText('附近有 550 家').first().waitFor()
  // The tenth shop proves that the list is long enough to be scrolled down, which the return to
  // the top depends on.
  await home.locator('.store').nth(9).waitFor()
  await home.evaluate(box => box.scrollTo(0, 2500))

  await home.locator('.top-city', { hasText: '成都' }).tap()
  await (await onPage(page, 'function/citychoose')).getByRole('button', { name: '重庆' }).first().tap()
  await (await onPage(page, 'function/nextcitychoose')).getByText('重庆市_渝中区').tap()
  await onPage(page, 'index/main')
  await home.locator('.top-city', { hasText: '重庆' }).waitFor()
  await home.getByText('附近有 130 家').first().waitFor()
  await home.locator('.store').first().waitFor()
  // The new city's list must start at its top, although the old one had been scrolled by 2500.
  await expect.poll(() => home.evaluate(box => box.scrollTop)).toBe(0)
  await tap('推荐')
  await expect.poll(() => firstShop('.service-shop')).not.toBe(before)
  await home.locator('.car-bar').last().tap()
  // Waits for the request that the change of car causes. Its address carries the city
  // percent-encoded, so the name is encoded before comparing.
  const located = page.waitForResponse('**/center/listAll*')
  await (await onPage(page, 'user/addcar')).locator('.garage-car').last().tap()
  await onPage(page, 'index/main')
  expect((await located).url()).toContain(encodeURIComponent('重庆'))
  await tap('产品')
  await home.locator('.goods').first().tap()
  await onPage(page, 'shop/product/productdetail')
})

test('another sort shows from its first shop, however far the last one was read', async () => {
  const { home } = await openHome()
  await home.getByRole('button', { name: '门店', exact: true }).tap()
  const shops = home.locator('.store')
  await shops.nth(9).waitFor()
  await home.evaluate(box => box.scrollTo(0, 2500))
  await home.getByRole('button', { name: '综合排序' }).tap()
  const first = shops.filter({ hasText: '老陈汽修' })
  // The shop's upper edge has to come to rest between 250 and 350 pixels: 310, for example, is
  // divided to 3.1 and rounded to 3. A shop that isn't drawn counts as 0, and the check goes on
  // waiting.
  await expect.poll(async () => Math.round(((await first.boundingBox())?.y ?? 0) / 100)).toBe(3)
})

test('another try brings the shops, and all around them', async () => {
  const { page, home } = await openHome()
  // Shops, banners, adverts and orders all fail with 502 at once. One tap on the retry button has
  // to bring back the parts listed at the end, not just the shops.
  const lost = /\/(store\/user|banner-info|advertisement-multi|userOrderList)/
  await page.route(lost, route => route.fulfill({ status: 502 }))
  await page.reload()
  await home.getByRole('button', { name: '门店', exact: true }).tap()
  const again = home.getByRole('button', { name: '重试' })
  await again.waitFor()
  await page.unroute(lost)
  await again.tap()
  for (const part of [
    '.store',
    '.card.ad',
    '.home-banners img',
    '.near-strip img',
    '.best-cover img',
    '.sections .badge',
  ])
    await home.locator(part).first().waitFor()
})

test('cars in service that could not be loaded are there after another try', async () => {
  const { page, home } = await openHome()
  const orders = '**/userOrderList**'
  await page.route(orders, route => route.fulfill({ status: 502 }))
  await page.reload()
  await home.getByRole('button', { name: '门店', exact: true }).tap()
  await home.locator('.store').first().waitFor() // the start itself asks for them, too
  // Set up only after the start's own requests, so the failure it sees belongs to the tap on the
  // tab.
  const lost = page.waitForResponse(orders)
  await home.getByRole('button', { name: '服务车辆' }).tap()
  await lost
  const again = home.getByRole('button', { name: '重试' })
  await again.waitFor()
  await page.unroute(orders)
  await again.tap()
  await home.locator('.in-service', { hasText: '川AD20618' }).waitFor()
})

test('an appointment and a car follow what the shop does, by push', async () => {
  const { page, home } = await openHome()
  await home.getByRole('button', { name: '门店', exact: true }).tap()
  const badges = home.locator('.sections .badge')
  const appointments = home.getByRole('button', { name: '我的预约' })
  await appointments.tap()
  const card = home.locator('.appointment', { hasText: '[保养,维修]' })
  await card.getByText('已预约').first().waitFor()
  expect(await badges.first().innerText()).toBe('1')
  await press('预约', '保养,维修', '接受预约')
  // An accepted appointment leaves the waiting ones and is found under the next tab, with a new
  // label.
  await home.getByText('您暂时没有预约服务').first().waitFor()
  await home.getByRole('button', { name: '已预约', exact: true }).tap()
  await card.getByText('预约成功').first().waitFor()

  await home.getByRole('button', { name: '服务车辆' }).first().tap()
  const order = home.locator('.in-service', { hasText: '川AD20618' })
  // Pairs a step of the shop with the label the car shows after it. The label is awaited before
  // the next step, so the steps can't overtake the phone.
  for (const [step, tag] of [
    ['车主确认车检', '材料添加中'],
    ['材料添加完成', '材料出库中'],
    ['材料出库完成', '费用添加中'],
    ['费用添加完成', '施工确认'],
    ['车主确认施工', '车辆施工中'],
    ['施工完成', '待支付'],
  ] as const) {
    await press('维保工单', '川AD20618', step)
    await order.getByText(tag, { exact: true }).first().waitFor()
  }
  await press('维保工单', '川AD20618', '车主付款')
  await order.waitFor({ state: 'detached' })
  await home.getByRole('button', { name: '待取车辆' }).tap()
  // The pick-up counts although its answer gets lost, so the car must still leave the list.
  await loseAnswer(page, '**/updatePending')
  await order.getByRole('button', { name: '到店自取' }).tap()
  await order.waitFor({ state: 'detached' })
})

test('a version that is needed stays on offer, another one can be put off', async () => {
  // Published before the home is opened, so the offer meets the user at the start.
  await press('应用版本', 'app', '发布必须更新的版本')
  const { page, home } = await openHome()
  const offer = page.getByRole('dialog').filter({ hasText: '发现新版本 V1.1.0' })
  await offer.getByLabel('关闭').tap()
  await page.getByText('不更新将无法使用，退出app').first().waitFor()
  await page.getByRole('button', { name: '取消' }).tap()
  // Closing a needed version only brings a warning, and cancelling that leads back to the offer.
  await offer.waitFor()
  await press('应用版本', 'app', '撤回新版本')
  await press('应用版本', 'app', '发布新版本')
  await page.reload()
  await offer.getByLabel('关闭').tap()
  await offer.waitFor({ state: 'detached' })
  // The tap goes through only if nothing lies over the button any more, so it shows that the home
  // can be used.
  await home.getByRole('button', { name: '门店', exact: true }).tap()
})
