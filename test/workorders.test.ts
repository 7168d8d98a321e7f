/*
 * Follows repair orders from arrival to payment and evaluation, with the phone as the car's owner
 * and press as the shop. Many steps set one view against another: a second page of the same
 * browser, a delayed or lost answer, or a change made at the shop while the phone still shows the
 * old state. What is charged must be what the page last showed. All tests share one started app
 * and several orders, so what one test pays, confirms or changes is the starting point of later
 * ones, and their order matters.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { loseAnswer, onPage, reach, setHidden, startApp, swipe, topPage } from './app'

const { memberPhone, press, desk } = await startApp()
/**
 * Limited to the top page, because pages beneath it can hold buttons of the same name. Dialogs and
 * coupon sheets are reached through the page itself.
 */
const button = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name, exact: true })
const tab = (page: Page, name: string) => topPage(page).locator('.tabs button', { hasText: name })
const card = (page: Page, text: string) => topPage(page).locator('.card', { hasText: text }).first()
const said = (page: Page, text: string) => page.getByText(text, { exact: true }).first().waitFor()

/**
 * Opens the coupon row, marks a coupon and confirms at the foot. It does not wait for the new
 * price, so callers wait for the amount on the pay button before they rely on it.
 */
async function choose(page: Page, row: RegExp, coupon: string) {
  await button(page, row).tap()
  await page.locator('.coupon', { hasText: coupon }).tap()
  await page.locator('.bag-foot').getByRole('button').tap()
}

/**
 * Two tests share this car's order: one brings it to the work, the next finishes and pays it, so
 * they must run in that order. The same plate also has an order on hold at another shop, which is
 * why the shop's steps name the shop as well.
 */
const plate = '川A6T02Q'
/** The home tab, whose phone is told what the shop does. */
async function openHome() {
  await press('开屏广告', '501', '停止投放').catch(() => {}) // a walk before this one has
  const page = await memberPhone()
  await reach(page)
  await onPage(page, 'index/main')
  return page
}

test('what the page shows is charged, also while an earlier one lets go of its coupon', async () => {
  const page = await memberPhone()
  await page.goto('/pages/order/allorder?type=3')
  const toPay = () => card(page, '川AF88120').getByRole('button', { name: '去支付' }).tap()
  await toPay()
  await choose(page, /平台优惠券/, '平台通用券')
  await button(page, '确认支付 ￥143元').waitFor()
  let arrived = 0
  // Set up only after the first choice has been priced, so the first request caught is the one
  // sent on leaving the page. It is held for 1.5 seconds while later ones pass at once, and so it
  // arrives after the coupon has been chosen again. The 143 must survive that.
  await page.route('**/useCoupons', async route => {
    if (!arrived++) await new Promise(done => setTimeout(done, 1500))
    await route.continue()
  })
  await page.goBack()
  await toPay()
  await choose(page, /平台优惠券/, '平台通用券')
  await button(page, '确认支付 ￥143元').tap()
  const bill = page.getByRole('dialog', { name: '支付宝' })
  await bill.getByText('空调系统清洗').waitFor()
  await bill.getByText('￥143', { exact: true }).waitFor()
})

test('another page that lets go of the coupon changes nothing here, and another price is shown before it is paid', async () => {
  const page = await memberPhone()
  // The desk's row gives the order's id, which the payment address needs; the plate is what
  // identifies the row.
  const { id } = (await desk())
    .find(({ title }) => title === '维保工单')!
    .rows.find(row => row.text.includes('川AF88120'))!
  const address = `/pages/order/payment?order_id=${id}`
  const amount = page.getByRole('dialog', { name: '支付宝' }).locator('b')
  await page.goto(address)
  await choose(page, /平台优惠券/, '平台通用券')
  await button(page, '确认支付 ￥143元').waitFor()
  const other = await page.context().newPage()
  await other.goto(address)
  // The wait is set up before going back, so the answer cannot slip by unnoticed. Closing the page
  // is put off until it has come, or the request might be cut short.
  const released = other.waitForResponse('**/useCoupons')
  await button(other, '确认支付 ￥158元').waitFor()
  await other.goBack()
  await released
  await other.close()
  await button(page, '确认支付 ￥143元').tap()
  // Comparing the whole list also proves that a single payment sheet is open.
  await expect.poll(() => amount.allTextContents()).toEqual(['￥143'])
  await page.getByRole('button', { name: '放弃支付' }).tap()
  await page.getByText('订单未支付').first().waitFor()

  // Another coupon of the same worth makes another payment
  const answer = (data: number) => ({ json: { code: '00000', message: '', data } })
  // Faked for one request: the price stays 143, yet the coupon was chosen anew, so the payment
  // begun before may not simply be resumed and the page asks first.
  await page.route('**/useCoupons', route => route.fulfill(answer(143)), { times: 1 })
  await choose(page, /平台优惠券/, '平台通用券')
  await button(page, '确认支付 ￥143元').tap()
  await page.getByText('按￥143重新支付').waitFor()
  // Now the price comes back as 150 after 143 was agreed to. The page has to show the new amount
  // and wait for another tap; the count of 0 at the end proves that no payment sheet opened.
  await page.route('**/useCoupons', route => route.fulfill(answer(150)), { times: 1 })
  await page.getByRole('button', { name: '确定', exact: true }).tap()
  await said(page, '支付金额已更新，请确认后支付')
  await button(page, '确认支付 ￥150元').waitFor()
  expect(await amount.count()).toBe(0)
})

test('a car is followed from its arrival to the work', async () => {
  const page = await openHome()

  await press('车辆进店', plate, '开单车检')
  await press('维保工单', `云杉美车养护中心 ${plate}`, '车检完成')
  await page.getByText(`${plate} 车检已完成，请确认`).tap()
  await onPage(page, 'order/allorder')
  await card(page, plate).getByRole('button', { name: '车检确认' }).tap()
  const sheet = await onPage(page, 'active/maintaindetail')
  await sheet.getByText('左前轮胎-胎壁鼓包:').first().waitFor()
  await button(page, '查看全部检查项').tap()
  // One entry can name several checks separated by slashes, so the entries are joined and split
  // again before counting: "a/b" and "c" make three.
  const checks = await page.locator('.checks dd').allTextContents()
  expect(checks.join('/').split('/')).toHaveLength(78)
  await page.getByRole('button', { name: '关闭' }).tap()
  await button(page, '车检确认').tap()
  await said(page, '确认成功')
  await onPage(page, 'order/allorder')

  // The shop's steps build on each other and are pressed in this order; after the last one the
  // order awaits the owner's consent.
  for (const step of ['材料添加完成', '材料出库完成', '费用添加完成'])
    await press('维保工单', `云杉美车养护中心 ${plate}`, step)
  // This list was opened before the shop's steps, so the tab is left and entered again before the
  // order is looked for.
  await tab(page, '施工中').tap()
  await tab(page, '待确定').tap()
  await card(page, plate).getByRole('button', { name: '施工确认' }).tap()
  await sheet.getByText('总费用').first().waitFor()
  // This page loads the order before it is confirmed and is left alone until then, which gives it
  // an outdated view to confirm from later.
  const other = await page.context().newPage()
  await other.goto(page.url())
  await button(other, '施工确认').waitFor()

  // Without the tyre of 399 yuan, also after a look elsewhere
  await sheet.getByRole('checkbox', { name: '选择静音舒适轮胎205/55R16' }).tap()
  await setHidden(page, true)
  // Returning to the page reads the order again. Waiting for that answer matters, because the
  // fresh data could tick the tyre again, and a tap made earlier would not notice.
  const read = page.waitForResponse('**/userOrderId')
  await setHidden(page, false)
  await read
  await button(page, '施工确认').dblclick()
  await onPage(page, 'order/allorder')
  // The first page has confirmed the order already, so this one must be refused with a message,
  // and its button stays in place.
  await button(other, '施工确认').tap()
  await said(other, '订单已确认或状态有变化，请返回后重新打开')
  expect(await button(other, '施工确认').count()).toBe(1)
})

test('the work is paid for with two coupons, evaluated and put on record', async () => {
  const page = await openHome()
  await press('维保工单', `云杉美车养护中心 ${plate}`, '施工完成')
  await page.getByText(`${plate} 已完成施工，请支付`).tap()
  // The tyre of 399 yuan that was unticked in the test before is not in this sum. From here the
  // shop coupons take off 50 (869.5) or 10 (909.5).
  await card(page, plate).getByText('￥919.5').first().waitFor()
  await card(page, plate).getByRole('button', { name: '去支付' }).tap()
  await onPage(page, 'order/payment')
  await choose(page, /店铺优惠券/, '保养立减券')
  await button(page, '确认支付 ￥869.5元').waitFor()
  // It keeps to itself
  await choose(page, /平台优惠券/, '平台通用券')
  await said(page, '选择的商户优惠券不可与平台券叠加使用')
  await page.getByRole('button', { name: '关闭' }).tap()
  await choose(page, /店铺优惠券/, '洗车代金券')
  await button(page, '确认支付 ￥909.5元').waitFor()
  // No coupon is tapped here, so the sheet must open with one already marked. Confirming it takes
  // off 15 more: 909.5 becomes 894.5.
  await button(page, /平台优惠券/).tap()
  await page.locator('.bag-foot').getByRole('button').tap()
  const other = await page.context().newPage()
  const { id } = (await desk())
    .find(({ title }) => title === '维保工单')!
    .rows.find(row => row.text.includes('川AF88120'))!
  // A different order is given the same platform coupon, 158 less 15, and stays open while the
  // first one is paid.
  await other.goto(`/pages/order/payment?order_id=${id}`)
  await choose(other, /平台优惠券/, '平台通用券')
  await button(other, '确认支付 ￥143元').waitFor()
  await button(page, '确认支付 ￥894.5元').tap()
  await page.getByRole('button', { name: '支付', exact: true }).tap()
  await page.getByText('支付成功，本次共消费894.5元').first().waitFor()
  await page.getByRole('button', { name: '查看订单详情' }).tap()
  // The other order has the same coupon, which is spent now
  await button(other, '确认支付 ￥143元').tap()
  // The price returns to the full 158 instead of a payment being opened for 143.
  await button(other, '确认支付 ￥158元').waitFor()
  await other.close()

  await onPage(page, 'order/allorder')
  await card(page, plate).getByRole('button', { name: '去评价' }).tap()
  const form = await onPage(page, 'plus/evaluateorder')
  await button(page, '提交评论').tap()
  await said(page, '请对此订单评星')
  await form.getByRole('group', { name: '门店服务' }).getByLabel('5星').tap()
  await button(page, '技术过硬').tap()
  await form.getByPlaceholder('请输入对店铺的评价').fill('旧件都交还给我了')
  // The evaluation is sent, but its answer is lost. Sending it again has to end with the reward of
  // 15 points and not with a refusal because one exists.
  await loseAnswer(page, '**/comment-merchant/insert')
  await button(page, '提交评论').tap()
  await said(page, '网络不给力，请稍后再试')
  await button(page, '提交评论').tap()
  await page.getByText('+15').first().waitFor()
  await page.getByRole('button', { name: '知道了' }).tap()

  await page.goto('/pages/order/finishedorder')
  await card(page, plate).getByText('￥894.5').first().waitFor()
  await card(page, plate).getByRole('button', { name: '查看' }).tap()
  const finished = await onPage(page, 'order/finishorderdetail')
  await finished.getByText('-¥10').first().waitFor()
  // Makes the browser claim that it cannot show PDFs, so that the page offers a link to the
  // document. The file is then fetched through the page's own request context and known by its
  // first bytes.
  await page.evaluate(() => Object.defineProperty(navigator, 'pdfViewerEnabled', { value: false }))
  await button(page, '生成车检单并下载').tap()
  const report = await page.getByRole('link', { name: '打开文档' }).getAttribute('href')
  expect(await (await page.request.get(report!)).text()).toMatch(/^%PDF/)
})

test('what the shop adds is doubted, agreed to and refused; a doubted order comes back cheaper', async () => {
  const page = await memberPhone()
  const van = '橙子养车生活馆 川A3M91T'
  await page.goto('/pages/order/allorder?type=1')
  await topPage(page).getByText('子单待确定').first().waitFor()
  await card(page, '川A3M91T').getByRole('button', { name: '施工确认' }).tap()
  await onPage(page, 'active/maintaindetail')
  await button(page, '新增存疑').tap()
  const doubts = page.getByRole('dialog')
  await doubts.getByRole('button', { name: '确认' }).tap()
  await said(page, '请选择存疑原因')
  await doubts.getByRole('button', { name: '价格存疑' }).tap()
  // Even without an answer the page must return to the list, and the added item must no longer be
  // waiting there, as the doubt did reach the shop.
  await loseAnswer(page, '**/order-pre-sub/backFinance')
  await doubts.getByRole('button', { name: '确认' }).tap()
  await onPage(page, 'order/allorder')
  await topPage(page).getByText('子单待确定').first().waitFor({ state: 'detached' })

  await press('维保工单', van, '降价重报新增项')
  await page.goto('/pages/order/allorder?type=1')
  await card(page, '川A3M91T').getByRole('button', { name: '施工确认' }).tap()
  await topPage(page).getByText('￥647').first().waitFor()
  await button(page, '新增确定').tap()
  await page.getByRole('button', { name: '确定', exact: true }).tap()
  await topPage(page).getByText('客户已同意').first().waitFor()
  await topPage(page).getByText('￥699').first().waitFor()
  await press('维保工单', van, '新增项目')
  // The shop added another item while this page was open; the reload brings it in, with its button
  // to refuse it.
  await page.reload()
  await button(page, '拒绝').tap()
  await page.getByRole('button', { name: '确定', exact: true }).tap()
  await said(page, '拒绝成功')
  await button(page, '拒绝').waitFor({ state: 'detached' })

  const saloon = '云杉美车养护中心 川A8K62P'
  await page.goto('/pages/order/allorder?type=1')
  await card(page, '川A8K62P').getByRole('button', { name: '施工确认' }).tap()
  await topPage(page).getByText('￥1318.5').first().waitFor()
  await button(page, '订单存疑').tap()
  await page.getByRole('dialog').getByRole('button', { name: '价格存疑' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
  await onPage(page, 'order/allorder')
  // Read from the shop's side, to see that the chosen reason arrived there and not just that the
  // phone changed pages.
  const rows = (await desk()).find(({ title }) => title === '维保工单')!.rows
  expect(rows.find(({ text }) => text.includes(saloon))?.text).toContain('车主存疑：价格存疑')
  // The shop answers the doubt with a new price, 1258.5 after 1318.5, which the list shows once
  // reloaded.
  await press('维保工单', saloon, '费用添加完成')
  await page.reload()
  await card(page, '川A8K62P').getByText('￥1258.5').first().waitFor()
})

test('an order on hold is found and paid like the others', async () => {
  const page = await memberPhone()
  await page.goto('/pages/user/Registration/index')
  await topPage(page).getByText('共3单').first().waitFor()
  await topPage(page).getByPlaceholder('搜索订单号/车牌号').fill('川A6T02Q')
  await button(page, '搜索').tap()
  // The count of three going away shows that the search has narrowed the list, before a card is
  // picked from it.
  await topPage(page).getByText('共3单').first().waitFor({ state: 'detached' })
  await card(page, '橙子养车生活馆').getByRole('button', { name: '去支付' }).tap()
  await onPage(page, 'order/payment')
  await button(page, /^确认支付/).tap()
  await page.getByRole('button', { name: '支付', exact: true }).tap()
  await page.getByRole('button', { name: '查看订单详情' }).tap()
  await onPage(page, 'order/allorder')
  // Three orders were on hold, and paying one leaves two.
  await topPage(page).getByText('挂单列表(2)').first().waitFor()
})

test('a free order ends without a payment app, and one that is gone leads home', async () => {
  const page = await memberPhone('13900139000')
  await page.goto('/pages/order/allorder?type=3')
  await card(page, '免费安全检测').getByRole('button', { name: '去支付' }).tap()
  // With nothing to pay, one tap completes the order: no payment sheet is confirmed in between.
  await button(page, '确认支付 ￥0元').tap()
  await said(page, '支付成功')
  await onPage(page, 'order/allorder')
  await card(page, '免费安全检测').getByRole('button', { name: '去评价' }).waitFor()

  await page.goto('/pages/order/payment?order_id=1')
  await topPage(page).getByText('没有找到这个订单').first().waitFor()
  await button(page, '返回').tap()
  await onPage(page, 'index/main')
})

test('an order that is paid at the shop meanwhile is not paid again', async () => {
  const page = await memberPhone()
  await page.goto('/pages/order/allorder?type=3')
  await card(page, '川AF88120').getByRole('button', { name: '详情' }).tap()
  await onPage(page, 'order/orderdetail')
  await button(page, '去付款').first().tap()
  await onPage(page, 'order/payment')
  await button(page, '确认支付 ￥158元').waitFor()
  // The shop takes the money while the phone still offers to pay 158. The tap after it must find
  // this out and offer the order to look at instead of a payment.
  await press('维保工单', '川AF88120', '到店付款')
  await button(page, '确认支付 ￥158元').tap()
  await button(page, '查看订单').waitFor()
  // One step back must reach the order's details, so the payment page may not leave extra entries
  // in the history, and the details must show the new state.
  await page.goBack()
  await onPage(page, 'order/orderdetail')
  await button(page, '马上评价').waitFor()
  await topPage(page).getByText('已线下付款').first().waitFor()
})

test('a finger turns to the next list of orders and back, not to the page before', async () => {
  const page = await memberPhone()
  await page.goto('/pages/order/allorder')
  const shown = topPage(page).locator('.tabs [aria-current]')
  await shown.getByText('施工前').waitFor()
  await swipe(page, [330, 500], [60, 500])
  await shown.getByText('待确定').waitFor()
  // A swipe to the right is also how phones go back a page. Here it must return to the first list
  // while the orders page stays open.
  await swipe(page, [60, 500], [330, 500])
  await shown.getByText('施工前').waitFor()
})
