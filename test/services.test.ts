/*
 * Buys services, packages and quick washes through the pay page and checks that every disturbance,
 * be it a double tap, a reload, a lost answer or late money, leaves the right number of orders and
 * payments. `payPage` opens the pay page directly, `count` watches how many orders are sent, and
 * `purchases` reads the outcome. `press` changes how and when payments arrive, a setting of the
 * app that all tests here share, so a test that changes it sets it back before it ends.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { formerShops, shops } from '../backend/world/shops'
import { holdBack, login, loseAnswer, onPage, setHidden, startApp } from './app'

const { memberPhone, usedPhone, press } = await startApp()
/**
 * A name that no shop has gives undefined despite the `!`, and the error comes at the first use of
 * the result.
 */
const shopNamed = (name: string) => shops.find(({ store }) => store.name === name)!
const [shop] = shops

/**
 * Looks through the whole page, payment app and dialogs included, and must match a single button
 * for a tap.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
const payButton = (page: Page) => button(page, /^确认支付/)
/** Counts the requests to a path. */
function count(page: Page, path: string) {
  const seen = { times: 0 }
  // The path has to end the address, so a request with a query after it is not counted. `Number`
  // turns the match into 1 or 0.
  page.on('request', request => void (seen.times += Number(request.url().endsWith(path))))
  // The object is handed out and not the number, so the caller reads the count as it stands at
  // that moment.
  return seen
}
/**
 * Type 0 is a single service and 1 a package; the id must come from the matching list of the shop.
 */
const payPage = (type: 0 | 1, id: string) => `/pages/shop/payservice?type=${type}&id=${id}`
/** The names in the list of purchases, the newest first. */
async function purchases(page: Page) {
  const list = await onPage(page, 'user/purchased/userpurchased')
  // The titles are read once without waiting, so the first entry has to be there before. An empty
  // list therefore fails here instead of returning nothing.
  await list.getByText('购买时间').first().waitFor()
  return list.locator('article .title').allTextContents()
}

test('a service is found by name, shared, given up, then paid by Alipay, and stands in the purchases', async () => {
  const page = await memberPhone()
  await page.goto(`/pages/shop/shopservice/moreservice?shopid=${shop!.store.id}`)
  const field = page.getByPlaceholder('输入搜索单项服务名称')
  await field.fill('没有这项')
  await page.keyboard.press('Enter')
  await page.getByText('没有找到相关服务').first().waitFor()
  await button(page, '清空').tap()
  // Clearing the field must bring the services back, so the next search starts from a filled list.
  await page.locator('.catalogue .name').first().waitFor()
  await field.fill('空调')
  await page.keyboard.press('Enter')
  await expect.poll(() => page.locator('.catalogue .name').allTextContents()).toEqual(['空调系统清洗'])
  const serviceComes = await holdBack(page, '**/service-info/selectId*')
  await page.getByText('空调系统清洗').tap()
  const detail = await onPage(page, 'shop/shopservice/singlemealdetail')

  await button(page, '分享').tap() // it waits for what is shared
  // The tap on 分享 came before this release, so the sharing sheet has to open by itself once the
  // service arrives.
  serviceComes()
  await button(page, '微信好友').tap()
  await page.getByText('链接已复制').first().waitFor()
  const link = (await page.evaluate(() => navigator.clipboard.readText())).match(/http\S+/)![0]
  expect(await (await fetch(link)).text()).toContain('空调系统清洗')
  await button(page, '取消').tap()

  await detail.getByRole('button', { name: '立即购买' }).tap()
  await onPage(page, 'shop/payservice')
  const orders = count(page, '/buy/service')
  // The second click falls into the first one's request and must not send another order; the count
  // at the end covers this too.
  await payButton(page).dblclick()
  await button(page, '放弃支付').tap()
  await page.getByText('订单未支付').first().waitFor()
  // The same order is paid at the second attempt, after a look at another app.
  await payButton(page).tap()
  await page.getByText('放弃支付').first().waitFor()
  await setHidden(page, true)
  await setHidden(page, false)
  // Leaving and returning while the payment is still undecided must not start a look for its
  // result.
  expect(await page.getByText('获取购买信息中').count()).toBe(0)
  await button(page, '支付').tap()
  await page.getByText('支付成功，本次共消费128元').first().waitFor()
  // One order for the double click and the later attempt together.
  expect(orders.times).toBe(1)
  await button(page, '查看订单详情').tap()
  expect((await purchases(page))[0]).toBe('空调系统清洗')
  // The way back leads to the service, past the pay page that has done its work.
  await page.goBack()
  await onPage(page, 'shop/shopservice/singlemealdetail')
})

test('a payment that arrives late is not made twice, whatever happens to its page', async () => {
  const page = await memberPhone()
  const address = payPage(1, shop!.packages[0]!.id)
  const orders = count(page, '/buy/service')
  // From here on money that is paid doesn't arrive until the desk says so, which leaves the page
  // without a result.
  await press('支付', 'mode', '改为稍后到账')
  await page.goto(address)
  await page.getByRole('radio', { name: '微信支付' }).tap()
  await payButton(page).tap()
  await button(page, '支付').tap()
  // Before the first look, after it, and when the same is bought once more
  for (const leave of [
    () => page.reload(),
    () => page.getByText('订单未支付').first().waitFor(),
    async () => {
      await page.getByText('订单未支付').first().waitFor()
      await page.goBack()
      await onPage(page, 'index/main')
      await page.goto(address)
    },
  ]) {
    // Each round leaves the page in another way and then tries to pay again. The payment app has
    // to know the order as paid, which it can only if the page still uses the first one.
    await leave()
    await page.getByRole('radio', { name: '微信支付' }).tap()
    await payButton(page).tap()
    await button(page, '支付').tap()
    await page.getByText('订单已支付，请勿重复付款').first().waitFor()
    await button(page, '放弃支付').tap()
  }
  await page.getByText('订单未支付').first().waitFor()
  // Four taps on the pay button so far, and a single order.
  expect(orders.times).toBe(1)
  // The other app would make a payment of its own.
  await page.getByRole('radio', { name: '支付宝支付' }).tap()
  await payButton(page).tap()
  // Changing the app would open a second payment while the first may still arrive, so the page
  // warns, and the test stays with WeChat.
  await page.getByText('如果微信已经付款').first().waitFor()
  await button(page, '取消').tap()
  await press('支付', '四季养护套餐', '到账')
  // Sets the shared mode back, so that later tests get their payments at once.
  await press('支付', 'mode', '改为立即到账')
  await page.reload()
  await page.getByText('支付成功，本次共消费368元').first().waitFor()
  // The pay page is gone after a reload, and its list opens all the same.
  await page.reload()
  await button(page, '查看订单详情').tap()
  expect((await purchases(page))[0]).toBe('四季养护套餐')
})

test('money for an earlier purchase is told as that, and only a new tap buys again', async () => {
  const page = await memberPhone()
  // The price is above 10 because a purchase below that ends with another message and other
  // buttons.
  const service = shop!.services.find(({ discountPrice }) => discountPrice > 10)!
  const address = payPage(0, service.id)
  await press('支付', 'mode', '改为稍后到账')
  await page.goto(address)
  await payButton(page).tap()
  await button(page, '支付').tap()
  await page.getByText('订单未支付').first().waitFor()
  // Leaves before the money arrives, so the result has to be told at the next visit.
  await page.goBack()
  await press('支付', service.projectName, '到账')
  await press('支付', 'mode', '改为立即到账')
  await page.goto(address)
  // The message names an earlier payment, so it can't be taken for the purchase that the page was
  // opened for now.
  await page.getByText(`之前的一笔付款￥${service.discountPrice}已到账`).waitFor()
  await button(page, '继续购买').tap()
  await payButton(page).tap()
  await button(page, '支付').tap()
  await button(page, '查看订单详情').tap()
  // The two newest entries are the same service: the late payment and the new one each made a
  // purchase.
  expect((await purchases(page)).slice(0, 2)).toEqual([service.projectName, service.projectName])
})

test('a link from outside announces no payment', async () => {
  const page = await memberPhone()
  // The first text is valid JSON that claims a payment, the second breaks off and can't be parsed.
  // Both must end on the home page without a success message.
  for (const data of ['{"price":99999,"purchases":"/pages/user/webView"}', '{']) {
    await page.goto(`/pages/invite/invite?state=1&data=${encodeURIComponent(data)}`)
    await onPage(page, 'index/main')
    expect(await page.getByText('支付成功').count()).toBe(0)
  }
})

test('a lost reply, a refusal and a failed look leave one payment', async () => {
  const page = await memberPhone('13900139000')
  const quick = shop!.services.find(service => service.discountPrice < 10)!
  await page.goto(payPage(0, quick.id))
  // The order is created, but the app doesn't hear of it.
  await loseAnswer(page, '**/buy/service')
  await payButton(page).tap()
  await page.getByText('网络不给力').first().waitFor()
  // Asks for the order again after the lost answer; the list at the end shows that no second
  // purchase came of it.
  await payButton(page).tap()
  // Just one look for the result fails. The next tap on the pay button looks again and finds the
  // payment made.
  await page.route('**/userPayState*', route => route.abort(), { times: 1 })
  await button(page, '支付').tap()
  await page.getByText('暂时查不到付款结果').first().waitFor()
  await payButton(page).tap()
  // Below ten yuan there are no points.
  await page.getByText('支付成功!').first().waitFor()
  await button(page, '查看购买').last().tap()
  // Compares the whole list of this member, so a purchase made with the same number in an earlier
  // test would break it.
  expect(await purchases(page)).toEqual([quick.projectName])

  await page.goto(payPage(0, shopNamed('南门钣喷工坊').services[0]!.id))
  await payButton(page).tap()
  await page.getByText('店铺异常，无法购买').first().waitFor()
  // Read after the refusal has shown: the payment app must not open for an order that was turned
  // down.
  expect(await button(page, '放弃支付').count()).toBe(0)
})

test('when the payment app does not come up the page is free again', async () => {
  const page = await memberPhone('13900139000')
  await page.goto(payPage(0, shop!.services[0]!.id))
  // The payment app is a script loaded when needed; blocking it stands for a connection that fails
  // at that moment.
  await page.route('**/PaySheet*.js', route => route.abort())
  await payButton(page).tap()
  await page.getByText('网络不给力').first().waitFor()
  await page.unroute('**/PaySheet*.js')
  // The page must accept a new tap and load the script again, instead of staying busy or keeping
  // the failed attempt.
  await payButton(page).tap()
  await button(page, '放弃支付').tap()
  await page.getByText('订单未支付').first().waitFor()
  await page.goBack()
  await onPage(page, 'index/main')
})

test('a quick wash is ordered by a visitor who logs in, paid by WeChat and deleted', async () => {
  const page = await usedPhone()
  const { id, name } = shopNamed('蓝鲸快洗').store
  await page.goto(`/pages/shop/payquick?storeid=${id}`)
  await button(page, '去登录').tap()
  // Set before the login, because the wash is ordered as soon as the visitor is known.
  await loseAnswer(page, '**/insertQuickWash')
  await login(page, '13900139000', 'demo2024')
  await button(page, '重试').tap()
  await page.getByText(`${name}-快洗订单详情`).first().waitFor()
  await payButton(page).tap()
  await button(page, '放弃支付').tap()
  await page.getByText('订单未支付').first().waitFor()
  // Its payment may still arrive: no other wash is ordered
  await page.goto(`/pages/shop/payquick?storeid=${id}`)
  await page.getByRole('radio', { name: '微信支付' }).tap()
  await payButton(page).tap()
  // The first attempt went through the preselected app, so the change to WeChat has to be
  // confirmed.
  await button(page, '确定').tap()
  await button(page, '支付').tap()
  await button(page, '查看订单详情').tap()
  const list = await onPage(page, 'order/quickorder')
  await list.getByText('订单进行中').first().waitFor()
  await press('快洗', name, '洗车完成')
  await page.reload()
  await list.getByText('完成时间').first().waitFor()
  await loseAnswer(page, '**/deleteOrder')
  await list.getByLabel('删除').tap()
  await page.getByText('网络不给力').first().waitFor()
  // The wash may already be deleted when this second request comes, and the list must still end up
  // empty.
  await list.getByLabel('删除').tap()
  await list.getByText('暂时没有快洗订单').first().waitFor()
})

test('what may not be sold can be looked at, but not bought', async () => {
  const page = await usedPhone()
  for (const [{ id, storeId }, text] of [
    [shopNamed('南门钣喷工坊').services[0]!, '店铺异常，无法购买'],
    [formerShops[0]!.services[0]!, '店铺已注销，无法购买'],
    [shopNamed('百川轮胎中心').services.at(-1)!, '活动结束'],
  ] as const) {
    await page.goto(`/pages/shop/shopservice/singlemealdetail?id=${id}&shop_id=${storeId}`)
    await page.getByText(text).first().waitFor()
    // Playwright waits for a button to be enabled before it taps, so a disabled one runs into the
    // timeout. Half a second keeps the expected failure short.
    await expect(button(page, /立即购买|活动结束/).tap({ timeout: 500 })).rejects.toThrow()
  }
  // A bought package leads to what its shop sells, and to nothing once that is gone
  const { id, storeId } = shop!.packages[0]!
  await page.goto(`/pages/shop/shopservice/singlemealdetail?id=${id}&shop_id=${storeId}&kind=package`)
  await page.getByText('一次买齐').first().waitFor()
  // No package has the id 0, so this shows the page of one that is gone, with a way back.
  await page.goto(`/pages/shop/shopservice/setmealdetail?id=0&shop_id=${storeId}`)
  await page.getByText('该服务已下架').first().waitFor()
  await page.locator('.blank').getByRole('button', { name: '返回' }).waitFor()
})

test('a price that the shop has raised meanwhile shows before it is paid', async () => {
  const page = await memberPhone()
  // Another shop than the one the tests above buy from, so the raised price doesn't disturb their
  // amounts. The old price is taken out before the raise and stays as it was.
  const { store, services } = shops[1]!
  const { id, discountPrice } = services[0]!
  await page.goto(payPage(0, id))
  await button(page, `确认支付 ￥${discountPrice} 元`).waitFor()
  await press('门店', store.name, '服务涨价10元')
  // The first click finds the new price, and the second must not pay it: the amount has to be seen
  // and confirmed by a new tap.
  await payButton(page).dblclick()
  await page.getByText('支付金额已更新，请确认后支付').first().waitFor()
  await button(page, `确认支付 ￥${discountPrice + 10} 元`).tap()
  await button(page, '支付').tap()
  await page
    .getByText(`本次共消费${discountPrice + 10}元`)
    .first()
    .waitFor()
})
