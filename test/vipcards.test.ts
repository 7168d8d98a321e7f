/*
 * Walks VIP cards through their life: found, shared, bought, used, refunded and expired. The phone
 * acts as the customer, while press plays the shop's side on the matching row of the desk, and the
 * phone's open page must then show the outcome. The first two tests sign in with the same number
 * and share one started app, so cards bought in the first are still there in the second.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { onPage, reach, startApp, topPage } from './app'

const { memberPhone, usedPhone, press } = await startApp()
/**
 * Looks within the top page, so a button of the same name on a page beneath is not hit. Sheets and
 * dialogs are searched from the page itself instead.
 */
const button = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name, exact: true })

/** From a card's page to the user's own cards. */
async function buy(page: Page, app: '支付宝' | '微信') {
  await button(page, '立即购买').tap()
  await onPage(page, 'active/payvipcard')
  await page.getByRole('radio', { name: `${app}支付` }).tap()
  // The double click stands for an impatient finger: it must lead to one payment, which the first
  // test checks by the count of one card.
  await button(page, /^确认支付/).dblclick()
  await page.getByRole('button', { name: '支付', exact: true }).tap()
  await page.getByText('查看订单详情').tap()
  return onPage(page, 'user/active/useractivecard')
}

test('a card is found nearby, shared, bought, and its refund asked for, taken back and refused', async () => {
  const page = await memberPhone('13900139000')
  await reach(page)
  await page.goto('/pages/active/squarevip')
  const nearby = await onPage(page, 'active/squarevip')
  await nearby.getByText('洗车畅享卡').first().tap()
  const card = await onPage(page, 'active/activedetail')
  await card.getByText('品名：精致洗车').first().waitFor()
  await button(page, '分享').tap()
  await page.getByRole('button', { name: '微信好友' }).tap()
  await page.getByText('链接已复制').first().waitFor()
  // The clipboard holds words around the address, so the address is cut out up to the next white
  // space. It is then fetched without a browser, so the card's name has to be in the HTML the
  // server sends.
  const link = (await page.evaluate(() => navigator.clipboard.readText())).match(/http\S+/)![0]
  expect(await (await fetch(link)).text()).toContain('洗车畅享卡')
  await page.getByRole('button', { name: '取消' }).tap()

  const mine = await buy(page, '微信')
  await mine.getByText('共购买1张VIP卡').first().waitFor()
  await mine.getByText('洗车畅享卡').tap()
  const bought = await onPage(page, 'active/useractivedetail')
  await bought.getByText('共10次 已使用0次 剩余10次').first().waitFor()

  // Sends the form empty first to see the reason demanded, then with a reason. It can run again
  // after a withdrawn request, as it starts from the refund button on the card's page.
  const ask = async (reason: string) => {
    await button(page, '申请退款').tap()
    await page.getByRole('button', { name: '提交退款' }).tap()
    await page.getByText('请输入退款理由！').first().waitFor()
    await page.getByPlaceholder('请输入退款原因').fill(reason)
    await page.getByRole('button', { name: '提交退款' }).tap()
    await bought.getByText('退款中...').first().waitFor()
    await bought.getByText(reason).first().waitFor()
  }
  await ask('买错门店了')
  await button(page, '取消退款').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect.poll(() => bought.getByText('退款中...').count()).toBe(0)
  await ask('离家太远')
  // After a reload nothing typed is left in the page, so the reason shown now comes from the
  // stored request.
  await page.reload()
  await bought.getByText('离家太远').first().waitFor()
  await press('VIP卡', '周骁', '拒绝退款')
  await bought.getByText('退款失败').first().waitFor()
  await page.goBack()
  // Opening the card again from the list shows that the refusal lasts, and that a refused card
  // offers no second request.
  await mine.getByText('洗车畅享卡').tap()
  await bought.getByText('退款失败').first().waitFor()
  await bought.getByText('不支持退款').first().waitFor()
  expect(await button(page, '申请退款').count()).toBe(0)
})

test('of the cards of a shop one is used there, one given back, and one expires', async () => {
  const page = await memberPhone('13900139000')
  await reach(page)
  const buyHere = async (name: string) => {
    await page.goto('/pages/active/activehall?id=1660000000000000001')
    await topPage(page).locator('article', { hasText: name }).tap()
    await onPage(page, 'active/activedetail')
    return buy(page, '支付宝')
  }
  // One customer holds several cards here, so the row is picked by customer, shop and card
  // together.
  const step = (name: string, what: string) => press('VIP卡', `周骁，云杉美车养护中心，${name}`, what)

  const mine = await buyHere('养护无忧卡')
  await step('养护无忧卡', '使用一次')
  await mine.getByText('养护无忧卡').tap()
  const bought = await onPage(page, 'active/useractivedetail')
  await bought.getByText('共3次 已使用1次 剩余2次').first().waitFor()
  // One use of three is enough to take the refund button away.
  expect(await button(page, '申请退款').count()).toBe(0)
  await button(page, '已执行历史').tap()
  await page.getByText('执行技师:').first().waitFor()

  await buyHere('内饰焕新卡')
  // The earlier locators still serve, since they describe where to look and are resolved anew at
  // each call.
  await mine.getByText('内饰焕新卡').tap()
  await button(page, '申请退款').tap()
  await page.getByPlaceholder('请输入退款原因').fill('不需要了')
  await page.getByRole('button', { name: '提交退款' }).tap()
  await bought.getByText('退款中...').first().waitFor()
  await step('内饰焕新卡', '同意退款')
  await bought.getByText('退款成功').first().waitFor()
  await step('养护无忧卡', '到期')
  await page.goBack()
  // The two are the refunded card and the one that expired with two uses left.
  await button(page, /失效2张/).tap()
  await mine.getByText('养护无忧卡').first().waitFor()
  await mine.getByText('内饰焕新卡').tap()
  await bought.getByText('退款成功').first().waitFor()
})

test('a visitor sees a card by its link, and is led to the login to buy it, unless it is over', async () => {
  const page = await usedPhone()
  await page.goto('/pages/active/activedetail?id=202500014&shopId=1660000000000000001&type=shop')
  // The first card is over and its button is disabled, while the second can still be bought, so
  // the visitor is sent to the login rather than to payment.
  expect(await button(page, '活动结束').isDisabled()).toBe(true)
  await page.goto('/pages/active/activedetail?id=202500010&shopId=1660000000000000001&type=shop')
  await button(page, '立即购买').tap()
  await onPage(page, 'login/index')
})
