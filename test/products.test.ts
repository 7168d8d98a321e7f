/*
 * Drives the product pages through a browser, from search and cart to checkout and payment, on one
 * app started for the whole file. Each test opens a phone of its own, but the tests share the
 * app's data, so a cart or an order that one of them leaves can reach a later one with the same
 * member. The pages answer asynchronously, so most steps wait for a page, a text or a polled value
 * before the next tap. Where a shop has to act in the middle of a purchase, `press` does it from
 * outside the page.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { shops } from '../backend/world/shops'
import { login, loseAnswer, onPage, startApp, topPage } from './app'

const { memberPhone, usedPhone, press } = await startApp()
const [shop, , , , , other] = shops
/**
 * A regular expression ignores `exact`, so only names given as strings must match in full.
 * `first()` lets a tap go ahead when several buttons of the top page carry the name, where
 * Playwright would otherwise refuse to choose.
 */
const button = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name, exact: true }).first()
/**
 * The title need only begin with the given words, and the first such product is taken. Words that
 * begin no title throw here, before a page is opened.
 */
const productPage = (title: string, of = shop!) =>
  `/pages/shop/product/productdetail?shopid=${of.store.id}&id=${of.products.find(p => p.title.startsWith(title))!.id}`

test('a product is found, kept, bought with two coupons and paid', async () => {
  const page = await memberPhone()
  await page.goto(`/pages/shop/product/shopprolist?shopid=${shop!.store.id}`)
  await button(page, '机油').tap()
  await button(page, '全合成').tap()
  await page.getByRole('button', { name: '半合成' }).tap()
  // The taps change the list asynchronously, so the titles are polled until just the one product
  // is left.
  await expect.poll(() => page.locator('h3').allTextContents()).toEqual(['半合成机油 10W-40 4L'])
  await page.getByPlaceholder('查找商品').fill('全合成发动机')
  await page.keyboard.press('Enter')
  const search = await onPage(page, 'shop/product/searchprolist')
  await search.getByRole('article').first().tap()

  const detail = await onPage(page, 'shop/product/productdetail')
  await button(page, '收藏').tap()
  await page.getByText('收藏成功').first().waitFor()
  await detail.getByRole('button', { name: /立即购买/ }).tap()
  const checkout = await onPage(page, 'shop/product/createproorder')
  await button(page, '增加').tap()
  await button(page, /^商户优惠券/).tap()
  await page.locator('[role=dialog] article', { hasText: '洗车代金券' }).tap()
  await button(page, /^平台优惠券/).tap()
  await page.locator('[role=dialog] article', { hasText: '材料' }).tap()
  // The total also fixes the order of the two coupons: with the 10 taken off first it would be
  // (536 − 10) × 0.9 = 473.4.
  await checkout.locator('.foot').getByText('￥472.4').first().waitFor() // (536 × 0.9) − 10
  await button(page, '去结算').tap()
  await onPage(page, 'shop/product/payproduct')
  await button(page, '确认支付 ￥472.4元').tap()
  // The exact name matters, because the button of the pay page, 确认支付 ￥472.4元, contains the same
  // word.
  await page.getByRole('button', { name: '支付', exact: true }).tap()
  await page.getByText('支付成功，本次共消费472.4元').first().waitFor()
  await page.getByRole('button', { name: '查看订单详情' }).tap()
  await onPage(page, 'order/product/takepro')
  // The pattern accepts either of the two coupons, so one check serves both lists.
  for (const wallet of ['cardbag', 'couponcenter']) {
    await page.goto(`/pages/plus/${wallet}`)
    await button(page, '已使用').tap()
    await topPage(page)
      .getByText(/9折|洗车代金券/)
      .first()
      .waitFor()
  }

  await page.goto('/pages/user/product/productcollection')
  await (await onPage(page, 'user/product/productcollection')).getByText('全合成发动机').first().waitFor()
})

test('the carts of two shops are paid at once, with the counts that show', async () => {
  const page = await memberPhone('13900139000')
  await page.goto(productPage('玻璃水'))
  await button(page, '加入购物车').tap()
  const sheet = page.getByRole('dialog')
  await sheet.getByLabel('数量').fill('0')
  // A count of 0 is not kept: the field goes back to 1, and that is what the cart must hold
  // further down.
  await expect.poll(() => sheet.getByLabel('数量').inputValue()).toBe('1')
  await sheet.getByRole('button', { name: '确定' }).tap()
  await page.getByText('添加成功').first().waitFor()
  await page.goto(`/pages/shop/product/shopprolist?shopid=${other!.store.id}`)
  const add = (title: string) => topPage(page).locator('article', { hasText: title }).getByLabel('加入购物车').tap()
  // A slow answer leaves the next product's sheet alone
  let go = () => {}
  // The promise runs its callback at once, so `go` is already the real release when the route
  // below is set.
  const held = new Promise<void>(done => (go = done))
  // Just one save is held; later ones pass straight through.
  await page.route('**/product-shopping-cart/save', async route => (await held, await route.continue()), { times: 1 })
  await add('车载香薰')
  await sheet.getByRole('button', { name: '确认添加' }).tap()
  await sheet.getByLabel('关闭').tap()
  // `sheet` is looked up anew at each use, so the old sheet must be gone before the next opens, or
  // the following steps could act on the wrong one.
  await sheet.waitFor({ state: 'detached' })
  await add('无骨雨刮')
  go()
  // The cart button shows that the held save has been answered, so what follows really happens
  // after the late answer.
  await button(page, '购物车').waitFor()
  // This tap needs the second sheet to be still open. Had the late answer closed it, the tap would
  // time out.
  await sheet.getByLabel('关闭').tap()
  await sheet.waitFor({ state: 'detached' })
  await button(page, '购物车').tap()
  // The purchase doesn't outrun the count
  await sheet.getByLabel('增加').tap()
  await sheet.getByRole('button', { name: '立刻购买' }).tap()
  // Two at 49 make 98; the count from before the tap would give 49.
  await (await onPage(page, 'shop/product/createlistorder')).getByText('98.00').first().waitFor()

  await page.goto('/pages/user/shoppingcar/shoppingcar')
  const cart = await onPage(page, 'user/shoppingcar/shoppingcar')
  // The wipers are missing here because their sheet was closed without confirming, so they never
  // went into the cart.
  for (const [title, count] of [
    ['玻璃水', '1'],
    ['车载香薰', '2'],
  ]) {
    const line = cart.locator('article', { hasText: title })
    await expect.poll(() => line.getByLabel('数量').inputValue()).toBe(count)
    await line.getByRole('checkbox').tap()
  }
  // The count goes from 1 to 2 with no wait before the purchase. A purchase with the old count
  // would come to 15.9 + 98 = 113.9.
  await cart.locator('article', { hasText: '玻璃水' }).getByLabel('增加').tap()
  await button(page, '立即购买').tap()
  const checkout = await onPage(page, 'shop/product/createlistorder')
  await checkout.getByText('2家店铺订单').first().waitFor()
  await checkout.getByText('129.80').first().waitFor() // 2 × 15.9 + 2 × 49
  await button(page, '去结算').tap()
  await onPage(page, 'shop/product/payproductlist')
  await button(page, '确认支付 ￥129.8元').tap()
  await page.getByRole('button', { name: '支付', exact: true }).tap()
  await page.getByText('支付成功，本次共消费129.8元').first().waitFor()
  await page.goto('/pages/user/shoppingcar/shoppingcar')
  // Paying has to take the lines of both shops out of the cart.
  await page.getByText('购物车空空如也~').first().waitFor()
})

test("a shop's whole cart is emptied, also what lies beyond the first page", async () => {
  const page = await memberPhone()
  await page.goto(`/pages/shop/product/shopprolist?shopid=${shop!.store.id}`)
  // By the keyboard: the second of two quick presses doesn't empty the cart that the first has opened
  await button(page, '购物车').focus()
  for (const key of ['Enter', 'Enter']) await page.keyboard.press(key)
  // Something that must not happen can't be waited for, so the page gets half a second in which a
  // wrong emptying would show.
  await page.waitForTimeout(500)
  expect(await page.getByText('已清空').count()).toBe(0)
  // Tab moves from the focused place to the next control, and Enter there does empty the cart.
  for (const key of ['Tab', 'Enter']) await page.keyboard.press(key)
  await page.getByText('已清空').first().waitFor()
  // The button goes away only when nothing is left, so items remaining beyond the first page would
  // keep it there.
  await button(page, '购物车').waitFor({ state: 'detached' })
})

test('what is sold out or off the shelf is told before the payment', async () => {
  const page = await memberPhone('13900139000')
  await page.goto(productPage('越野全地形轮胎'))
  await button(page, /立即购买/).tap()
  await onPage(page, 'shop/product/createproorder')
  await button(page, '去结算').tap()
  await onPage(page, 'shop/product/payproduct')
  // The product sells out while the pay page is already open, so the refusal has to come from the
  // tap on the pay button.
  await press('产品', '越野全地形轮胎', '售罄')
  await button(page, /^确认支付/).tap()
  await page.getByText('已售罄').first().waitFor()
  // `count()` doesn't wait, so it is read after the message has shown; the payment app must not
  // have opened.
  expect(await page.getByText('放弃支付').count()).toBe(0)
  await page.goBack()
  await (await onPage(page, 'shop/product/createproorder')).getByText('商品已售完').first().waitFor()
  await press('产品', '越野全地形轮胎', '下架')
  await page.goto(productPage('越野全地形轮胎'))
  await page.getByText('商品已下架，无法购买').first().waitFor()
})

test('a visitor fills the cart and logs in to buy what it holds', async () => {
  const page = await usedPhone()
  await page.goto(productPage('全包围脚垫'))
  // From the product page a visitor is sent to the login, while the list below lets the same
  // visitor add a product without one.
  await button(page, '加入购物车').tap()
  await onPage(page, 'login/index')
  await page.goto(`/pages/shop/product/shopprolist?shopid=${shop!.store.id}`)
  await topPage(page).locator('article', { hasText: '无骨雨刮' }).getByLabel('加入购物车').tap()
  // Only the answer gets lost: a second tap doesn't add another one
  await loseAnswer(page, '**/product-shopping-cart/save')
  await page.getByRole('button', { name: '确认添加' }).tap()
  await page.getByText('网络不给力').first().waitFor()
  await page.getByRole('button', { name: '确认添加' }).tap()
  // One item, although the save was sent twice.
  await page.getByText('购物车中已有1件').first().waitFor()
  await button(page, '立刻购买').tap()
  const checkout = await onPage(page, 'shop/product/createlistorder')
  await button(page, '去结算').tap()
  await login(page, '13900139000', 'demo2024')
  // After the login the checkout comes back with what the visitor had chosen.
  await checkout.getByText('无骨雨刮').first().waitFor()
  // The order is made, but the app doesn't hear of it
  await loseAnswer(page, '**/shoppingCartProduct')
  await button(page, '去结算').tap()
  // With the answer lost, the way on is the list of unpaid orders, where the order can be paid
  // without making it again.
  await button(page, '查看待付款订单').tap()
  await onPage(page, 'order/product/tobepaid')
  await button(page, '去付款').tap()
  await button(page, '确认支付 ￥59元').waitFor()
})
