/*
 * Follows a car on its way to the shop and another on its way back, with the member's phone on one
 * side and `press` playing the shop on the other. In the first test one order goes through all its
 * stages to the payment, led partly by the messages that pop up on the phone. In the second, one
 * car is requested three times, and the requests end by refusal, by cancelling and by running out
 * of time. That test runs on a clock it can move forward.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { shops } from '../backend/world/shops'
import { onPage, startApp, topPage } from './app'

const { memberPhone, press } = await startApp()
const { id: shopId } = shops[0]!.store

const button = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name })
/**
 * Looks only inside status elements, so the same words elsewhere on the page don't count.
 */
const said = (page: Page, text: string) => page.getByRole('status').getByText(text).first().waitFor()

test('a car is fetched: asked for once, accepted, taken over, brought to the shop and paid for', async () => {
  const page = await memberPhone()
  await page.goto('/pages/index/main')
  await onPage(page, 'index/main')
  await page.waitForResponse(/user-device\/save/) // pushes reach this phone from now on
  await page.goto(`/pages/shop/shopdetail?id=${shopId}`)
  await topPage(page).getByText('去预约').tap()
  const form = await onPage(page, 'Access/accessdetail')
  const send = form.getByRole('button', { name: '确认发起' })
  await form.getByText('当前距离：0.99 KM').first().waitFor()

  // Returns as soon as the place is confirmed, without waiting for the new distance. That lets the
  // test choose a second place while the first is still being asked about.
  const moveTo = async (place: string) => {
    await button(page, /手动选择/).tap()
    const picker = page.getByRole('dialog', { name: '选择位置' })
    await picker.getByPlaceholder('搜索地点').fill(place)
    await picker.getByRole('button', { name: place }).tap()
    await picker.getByRole('button', { name: '确定' }).tap()
  }
  await moveTo('天府国际机场')
  await said(page, '该位置超出门店的接车范围')
  await form.getByText('接车范围：15.00KM').first().waitFor()
  // A late answer about one place says nothing of the next one.
  await page.route('**/getDeposit', route => setTimeout(() => route.continue(), 1000), { times: 1 })
  await moveTo('天府国际机场')
  await moveTo('成都南站')
  // The airport's answer is held back for a second, so the station's 3.42 KM shows first. The
  // pause after it lets the late answer arrive before the form is sent; the order must still name
  // the station.
  await form.getByText('当前距离：3.42 KM').first().waitFor()
  await page.waitForTimeout(1000)

  // The form complains about one thing at a time: first the missing car, then the missing consent.
  await send.tap()
  await said(page, '请选择您的爱车')
  await form.getByRole('radio', { name: '大众 朗逸' }).tap()
  await send.tap()
  await said(page, '请先阅读并同意接车风险及提示')
  await form.getByRole('checkbox').tap()
  let sent = 0
  // Adds 1 for a request whose address ends in the save path and 0 for others. The listener stands
  // before the double tap, which must lead to a single order.
  page.on('request', request => (sent += Number(request.url().endsWith('/store-pickup/save'))))
  await send.dblclick()
  const waiting = await onPage(page, 'Access/agreeaccessdetail')
  // The countdown runs from twenty minutes, so just after the request it reads between 19:00 and
  // 19:59.
  await waiting
    .getByText(/^19:\d\d$/)
    .first()
    .waitFor()
  await waiting.getByText('林岚(川A8K62P)').first().waitFor()
  await waiting.getByText('成都南站').first().waitFor()
  expect(sent).toBe(1)

  await press('接车', '成都南站', '指派司机')
  const home = await onPage(page, 'index/main')
  await home.getByRole('button', { name: /^查看接车/ }).waitFor()
  await page.getByText('川A8K62P 已指派接车人员').tap()
  const list = await onPage(page, 'Access/accessindex')
  // Found by the number plate on whatever tab is open, so this one locator follows the order from
  // tab to tab.
  const order = list.locator('article').filter({ hasText: '川A8K62P' })
  const turnTo = (tab: string) => list.getByRole('navigation').getByRole('button', { name: tab }).tap()
  await turnTo('进行中')
  await order.getByText('门店已指派技师接单').first().waitFor()
  await press('接车', '成都南站', '司机出发')
  await order.tap()
  const underWay = await onPage(page, 'Access/inaccessdetail')
  // The code shows once the driver has set out, and the shop's next step is to check it.
  await underWay.getByText('您的接车码').first().waitFor()
  await press('接车', '成都南站', '核对接车码并车检')
  await page.goBack()
  await order.getByText('技师已上传检查信息').first().waitFor()
  await press('接车', '成都南站', '开往门店')
  await press('接车', '成都南站', '到达门店')
  await page.getByText('川A8K62P 已到达门店').tap()
  await turnTo('待支付')
  await order.first().tap()
  const later = await onPage(page, 'Access/afteraccessdetail')
  await later.getByText('接车待支付订单').first().waitFor()
  expect(await later.getByAltText('车检图').count()).toBe(3)
  // A double tap again: it must open the payment once, and afterwards the finished order must
  // offer no payment any more.
  await later.getByRole('button', { name: '确认支付：￥27' }).dblclick()
  await page.getByRole('button', { name: '支付宝支付' }).tap()
  await page.getByRole('button', { name: '支付', exact: true }).tap()
  await page.getByText('支付成功，本次共消费27元').first().waitFor()
  await page.getByRole('button', { name: '查看订单详情' }).tap()
  await later.getByText('接车已完成订单').first().waitFor()
  expect(await later.getByText('确认支付').count()).toBe(0)
  await page.goBack()
  await turnTo('已完成')
  await order.filter({ hasText: '支付价格：￥27' }).waitFor()
})

test('a car waits to be brought back: the shop refuses, lets a request pass, and the owner cancels', async () => {
  const page = await memberPhone()
  // The clock has to be replaced before the page loads, so that the page's own timers run on it.
  await page.clock.install()
  await page.goto('/pages/index/main')
  const home = await onPage(page, 'index/main')
  await home.getByRole('button', { name: '门店', exact: true }).tap()
  await home.getByRole('button', { name: '服务车辆' }).first().tap()
  // Expects the home on top with its shop tab open, and gives back the page that waits for the
  // shop. That is why the test returns to the home before calling it again.
  async function request() {
    await home.getByRole('button', { name: '待取车辆' }).tap()
    await home.locator('.waiting-car', { hasText: '川A6T02Q' }).getByText('送车服务').tap()
    const form = await onPage(page, 'Tccess/tccessdetail')
    await form.getByText('日产 轩逸').first().waitFor()
    await form.getByRole('checkbox').tap()
    await form.getByRole('button', { name: '确认发起' }).tap()
    return onPage(page, 'Tccess/agreetccessdetail')
  }
  // Nothing moves under the finger while the home asks again what waits for its owner.
  await home.getByText('存在待确认订单').waitFor()
  // With the answer held back for a second, `count` looks at the page as it is during the reload.
  // A hint that vanished meanwhile would give 0.
  await page.route('**/userOrderList*', route => setTimeout(() => route.continue(), 1000), { times: 1 })
  await home.getByRole('button', { name: '待取车辆' }).tap()
  expect(await home.getByText('存在待确认订单').count()).toBe(1)

  let waiting = await request()
  await waiting
    .getByText(/^19:\d\d$/)
    .first()
    .waitFor()
  await press('送车', '川A6T02Q', '拒绝')
  await waiting.getByText('拒绝原因：今天送车人员已排满').first().waitFor()
  await page.goBack()

  waiting = await request()
  // Ten minutes forward take the countdown from 19 minutes and some seconds to 9 minutes and some.
  await page.clock.fastForward('10:00')
  await waiting
    .getByText(/^09:\d\d$/)
    .first()
    .waitFor()
  await waiting.getByRole('button', { name: '取消订单' }).tap()
  await page.getByRole('button', { name: '确认取消' }).tap()
  // Without a reason the cancelling is refused, and the dialog stays open for a second try.
  await said(page, '请输入取消原因')
  await page.getByRole('radio', { name: '已自行取走车辆' }).tap()
  await page.getByRole('button', { name: '确认取消' }).tap()
  await page.getByText('您的爱车“川A6T02Q”预定的送车服务，您已取消服务').first().waitFor()
  await page.getByRole('button', { name: '再次预约' }).tap()

  waiting = await request()
  await waiting
    .getByText(/^\d\d:\d\d$/)
    .first()
    .waitFor()
  // Twenty minutes is the whole span, so this passes the end whatever the countdown has reached.
  await page.clock.fastForward('20:00')
  await waiting.getByText('订单已经超时!').first().waitFor()

  await page.goto('/pages/Tccess/tccessindex')
  await button(page, /^已拒绝/).tap()
  const refused = topPage(page).locator('article', { hasText: '拒绝原因：今天送车人员已排满' })
  await refused.getByRole('button', { name: '联系商户' }).tap()
  await page.getByRole('button', { name: '在线联系' }).tap()
  await onPage(page, 'TUI-Chat/chat')
})
