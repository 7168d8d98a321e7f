/*
 * Takes product orders through their whole life: payment, cancelling, collection, review, return
 * and exchange. The helpers place an order and leave the page on the list the test goes on from,
 * while press plays the shop's part or that of the payment service. Many requests are sent twice
 * through insist, so each of these steps also shows that a repeat after a lost answer does no
 * harm. Tests that expect the open page to change after a press begin with openHome.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { shops } from '../backend/world/shops'
import { loseAnswer, onPage, reach, startApp, topPage } from './app'

const { memberPhone, press } = await startApp()
const shop = shops[0]!
/**
 * Looks on the top page only, as pages below it in the stack may hold a button of the same name. A
 * pattern as name is matched as it is; exact matters for plain strings.
 */
const button = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name, exact: true }).first()
/**
 * Searches the whole page and takes the last match, since a dialog's button comes after one of the
 * same name on the page beneath.
 */
const dialog = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last()

/** The home tab has tied the phone to the member: pushes reach it from now on. */
async function openHome() {
  const page = await memberPhone('13900139000')
  await reach(page)
  return page
}
/** Orders some pieces of a product; `pay` also pays for them, and ends on the list of what can be collected. */
async function order(page: Page, title: string, { pieces = 1, pay = true } = {}) {
  // The start of the title is enough, but some product must have it: with none found, taking the
  // id apart throws at once.
  const { id } = shop.products.find(product => product.title.startsWith(title))!
  await page.goto(`/pages/shop/product/createproorder?id=${id}&shopid=${shop.store.id}`)
  // The page starts with one piece, so the loop begins at 1: two pieces need one tap, and one
  // piece needs none.
  for (let k = 1; k < pieces; k++) await button(page, '增加').tap()
  await button(page, '去结算').tap()
  await onPage(page, 'shop/product/payproduct')
  // An unpaid order already exists at this point, and the phone is left on its payment page.
  if (!pay) return
  await button(page, /^确认支付/).tap()
  await dialog(page, '支付').tap()
  await page.getByText('支付成功').first().waitFor()
  await page
    .getByRole('button', { name: /查看(订单详情|购买)/ })
    .last()
    .tap()
  await onPage(page, 'order/product/takepro')
}
/** Taps again after an answer that got lost: what was asked for has arrived all the same. */
async function insist(page: Page, address: string, target: Locator, told = '网络不给力') {
  // The loss is set up before the first tap. The target must still be there after the message,
  // because the second tap goes to the same button; told is the message this page shows for a
  // failed request.
  await loseAnswer(page, address)
  await target.tap()
  await page.getByText(told).first().waitFor()
  await target.tap()
}
const card = (page: Page, title: string) => topPage(page).locator('.card', { hasText: title }).first()

test('an unpaid order is cancelled for a reason, another is deleted', async () => {
  const page = await memberPhone('13900139000')
  await order(page, '车载香薰', { pay: false })
  await page.goBack()
  await onPage(page, 'shop/product/createproorder')
  // One piece more makes it a different order from the first, which stays unpaid. With the lost
  // answer in the next step, three requests are sent in all, yet the list must show two orders.
  await button(page, '增加').tap()
  await insist(page, '**/product-buy/buyProduct', button(page, '去结算'))
  await onPage(page, 'shop/product/payproduct')
  await page.goto('/pages/order/product/tobepaid')
  await page.getByText('待支付的产品订单(2)').first().waitFor()
  await card(page, '车载香薰').getByRole('button', { name: '复制' }).tap() // stays in the list
  await page.getByText('复制成功').first().waitFor()
  await card(page, '车载香薰').tap()
  await onPage(page, 'order/product/proorderdetail')
  await button(page, '取消订单').tap()
  // Confirming without a reason is refused and leaves the choice open, so the reason can be picked
  // right after.
  await page.getByRole('button', { name: '确定取消' }).tap()
  await page.getByText('请选择退货理由!').first().waitFor()
  await page.getByRole('radio', { name: '不想要了' }).tap()
  await insist(page, '**/productCancel', page.getByRole('button', { name: '确定取消' }))
  const hub = await onPage(page, 'user/product/productindex')
  await hub.getByRole('button', { name: /待付款/ }).tap()
  await onPage(page, 'order/product/tobepaid')
  await button(page, '管理').tap()
  await button(page, '确认删除').tap()
  await page.getByText('请选择删除订单！').first().waitFor()
  await button(page, '全选').tap()
  // The first request has already deleted the order, so the second asks for something that is
  // gone. The list must end up empty all the same.
  await insist(page, '**/product-buy/delete', button(page, '确认删除'), '删除失败')
  await page.getByText('没有待付款订单，去商城看看吧~').first().waitFor()
})

test('a paid order is collected in two parts, then reviewed for all to read', async () => {
  const page = await openHome()
  await order(page, '玻璃水', { pieces: 2 })
  const row = card(page, '玻璃水')
  await row.getByRole('button', { name: '取货' }).tap()
  await dialog(page, '确定').tap()
  await row
    .getByText(/取货码：\d{6}/)
    .first()
    .waitFor()
  // The card changes while the page stays open, without a reload, because openHome has made the
  // phone reachable. One of the two pieces is used now; the rest empties the list.
  await press('产品订单', '玻璃水', '核销一件')
  await row.getByText('已使用:x1').first().waitFor()
  await press('产品订单', '玻璃水', '核销全部')
  await page.getByText('没有待取的商品订单，去商城看看吧~').first().waitFor()

  await page.goto('/pages/order/product/proevaluate')
  await card(page, '玻璃水').getByText('正在施工中…').first().waitFor()
  await press('产品订单', '玻璃水', '完成施工')
  await page.reload()
  await button(page, '去评价').tap()
  await onPage(page, 'user/product/proreview')
  await button(page, '提交评论').tap()
  await page.getByText('请选择商品满意度').first().waitFor()
  await button(page, '2星').tap()
  await page.getByPlaceholder('请输入对该商品的评价').fill('瓶盖有点漏，店里换了一瓶。')
  await button(page, '添加照片').tap()
  // The promise is made before the tap and awaited afterwards, so the chooser cannot open
  // unnoticed.
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('从相册选择').tap()
  const picture = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg"/>')
  await (await chooser).setFiles([{ name: 'a.svg', mimeType: 'image/svg+xml', buffer: picture }])
  // The review is sent only when its picture is shown, or it could leave without it.
  await topPage(page).getByLabel('图片1', { exact: true }).waitFor()
  await insist(page, '**/product-comment/insert', button(page, '提交评论'))
  await onPage(page, 'order/product/proevaluate')

  const { id } = shop.products.find(({ title }) => title.startsWith('玻璃水'))!
  await page.goto(`/pages/shop/product/productdetail?id=${id}&shopid=${shop.store.id}`)
  await button(page, /^查看全部/).tap()
  const reviews = await onPage(page, 'shop/product/productevaluate')
  // Two stars count as a bad review. The 1 also proves that sending it twice stored it once.
  await button(page, '差评(1)').tap()
  await reviews.getByText('瓶盖有点漏，店里换了一瓶。').first().waitFor()
  await press('产品评价', '瓶盖有点漏', '回复')
  await page.reload()
  await page.getByText('感谢您的评价，期待下次光临！').first().waitFor()
})

test('a return is refused, then granted', async () => {
  const page = await openHome()
  await order(page, '长效防冻液', { pieces: 2 })
  const row = card(page, '长效防冻液')
  const ask = async () => {
    await row.getByRole('button', { name: '退货' }).tap()
    await page.getByPlaceholder('请说明退货的原因').fill('买错型号了')
    await insist(page, '**/returnGoodsSave', dialog(page, '发起退货'))
    await row.getByText('退货中').first().waitFor()
  }
  // First try without a reason: the message appears and the dialog has to be closed by hand before
  // the real request.
  await row.getByRole('button', { name: '退货' }).tap()
  await dialog(page, '发起退货').tap()
  await page.getByText('请输入退款理由').first().waitFor()
  await dialog(page, '取消').tap()
  await ask()
  // While the return is open, the goods cannot be collected. count() does not wait, which is why
  // ask ends only when the card shows the new state.
  expect(await row.getByRole('button', { name: '取货' }).count()).toBe(0)
  await press('产品订单', '长效防冻液', '拒绝退货')
  await row.getByRole('button', { name: '取货' }).waitFor()
  await row.tap()
  await (await onPage(page, 'order/product/proorderdetail')).getByText('退款失败').first().waitFor()
  await page.goBack()
  // A refusal does not end the matter: the same order can be sent back again, and its details must
  // then drop the earlier refusal.
  await ask()
  await row.tap()
  const detail = await onPage(page, 'order/product/proorderdetail')
  await detail.getByText('退货中').first().waitFor()
  expect(await detail.getByText('退款失败').count()).toBe(0)
  await page.goBack()
  await press('产品订单', '长效防冻液', '同意退货')
  await page.getByText('没有待取的商品订单，去商城看看吧~').first().waitFor()
  await page.goto('/pages/order/product/alllist')
  await card(page, '长效防冻液').getByText('已退货').first().waitFor()
  // The line must still show the price, both pieces and the state in this order, as in "89 x2
  // 已退货"; \s+ allows for the line breaks that innerText puts between them.
  expect(await card(page, '长效防冻液').locator('.product-line').innerText()).toMatch(/89\s+x2\s+已退货/)
})

/** On the list of what can be collected: exchanges the product for another and has the shop agree. */
async function exchange(page: Page, title: string, other: string) {
  await topPage(page).locator('.product-line', { hasText: title }).getByRole('button', { name: '换货' }).first().tap()
  await dialog(page, '确认换货').tap()
  const shelf = await onPage(page, 'shop/product/changeprolist')
  await shelf.locator('article', { hasText: other }).first().tap()
  await insist(page, '**/product-buy-exchange/save', dialog(page, '确定'))
  const sales = await onPage(page, 'order/product/aftersale')
  await sales.locator('article', { hasText: other }).getByText('待确认').first().waitFor()
  // The shop finds the order by the product first bought, while the phone lists the exchange under
  // the one chosen instead.
  await press('产品订单', title, '同意换货')
  await sales.locator('article', { hasText: other }).getByText('已同意').first().waitFor()
}

test('a dearer exchange holds the goods back until its difference is paid, an equal one does not', async () => {
  const page = await openHome()
  await order(page, '无骨雨刮')
  await exchange(page, '无骨雨刮', '长效防冻液')
  await button(page, '请支付差价 ￥30').tap()
  await onPage(page, 'order/product/paydifference')
  // Kept so that the payment page can be opened once more after the difference has been paid.
  const payment = page.url()
  await button(page, '确认支付 ￥30').tap()
  await dialog(page, '支付').tap()
  await page.getByRole('button', { name: '查看订单详情' }).tap()
  await onPage(page, 'order/product/aftersale')
  await button(page, '请支付差价 ￥30').waitFor({ state: 'detached' })
  await page.goto(payment) // nothing is left to pay there
  await onPage(page, 'order/product/takepro')

  await order(page, '车载香薰')
  // The product is exchanged for its own kind, so there is no difference to pay and it can be
  // collected as soon as the shop agrees.
  await exchange(page, '车载香薰', '车载香薰')
  await page.goto('/pages/order/product/takepro')
  for (const title of ['长效防冻液', '车载香薰'])
    await card(page, title).getByRole('button', { name: '取货' }).waitFor()
})

test('the products of one order are exchanged one after the other', async () => {
  const page = await openHome()
  await page.goto(`/pages/shop/product/shopprolist?shopid=${shop.store.id}`)
  for (const title of ['无骨雨刮', '长效防冻液']) {
    await topPage(page).locator('article', { hasText: title }).getByLabel('加入购物车').tap()
    await dialog(page, '确认添加').tap()
    await page.getByText('添加成功').first().waitFor()
  }
  await button(page, '购物车').tap()
  await dialog(page, '立刻购买').tap()
  await onPage(page, 'shop/product/createlistorder')
  await button(page, '去结算').tap()
  await onPage(page, 'shop/product/payproductlist')
  await button(page, /^确认支付/).tap()
  await dialog(page, '支付').tap()
  await page.getByText('支付成功').first().waitFor()
  for (const title of ['无骨雨刮', '长效防冻液']) {
    // Each exchange ends on the page of exchanges, so the list of what can be collected is opened
    // again for the next product.
    await page.goto('/pages/order/product/takepro')
    await exchange(page, title, '车载香薰')
  }
})

test('a product whose money arrives late is ordered again only on purpose', async () => {
  const page = await memberPhone('13900139000')
  // Changes how payments arrive for the whole running app, not for this order alone, and is
  // therefore set back further down.
  await press('支付', 'mode', '改为稍后到账')
  await page.goto('/')
  await order(page, '全合成发动机', { pay: false })
  const paid = page.url()
  await button(page, /^确认支付/).tap()
  await dialog(page, '支付').tap()
  await page.getByText('订单未支付').first().waitFor()
  await page.goBack()
  await onPage(page, 'shop/product/createproorder')
  await button(page, '去结算').tap()
  await onPage(page, 'shop/product/payproduct')
  // Nothing was changed on the order page, so the same address must come back: the order already
  // waiting is used again instead of a second one.
  expect(page.url()).toBe(paid)
  await page.goBack()
  await onPage(page, 'shop/product/createproorder')
  // Another piece would make a new order beside one that may already be paid, so now the app asks
  // first. Cancelling keeps the page as it is.
  await button(page, '增加').tap()
  await button(page, '去结算').tap()
  await page.getByText('如果支付宝已经付款').first().waitFor()
  await dialog(page, '取消').tap()
  // The money arrives while the order page is still open. The next tap must notice that and lead
  // to the finished purchase instead of ordering again.
  await press('支付', '已付款，未到账', '到账')
  await press('支付', 'mode', '改为立即到账')
  await button(page, '去结算').tap()
  await page.getByText('您之前的一笔付款').first().waitFor()
  await dialog(page, '查看购买').tap()
  await onPage(page, 'order/product/takepro')
})
