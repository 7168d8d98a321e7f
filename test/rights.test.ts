/*
 * Follows what a member holds, namely the rights package, coupons and bought services, from
 * getting it to using it, its lapse or its refund. The pages are driven by taps, while `press`
 * plays the shop's side, and the open page or the next one visited must then show the change.
 * `button` looks in the top page and `over` in whatever lies above it, so a step has to use the
 * one that fits the layer it acts on. Slow and lost answers are set up before the tap that sends
 * the request.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { holdBack, loseAnswer, onPage, reach, startApp, topPage } from './app'

const { memberPhone, press } = await startApp()
/**
 * Without `first()` a name must fit a single button, or Playwright refuses the tap. Where several
 * may fit, the caller narrows it down.
 */
const button = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name, exact: true })
/** In a sheet, a dialog or the payment app. */
const over = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last()

/**
 * Expects the pop-up with the payment methods to be open. The second tap confirms in the payment
 * app; its exact name can't match the method's button, such as 微信支付.
 */
async function pay(page: Page, app: '支付宝' | '微信') {
  await over(page, `${app}支付`).tap()
  await over(page, '支付').tap()
}

test('the rights package is bought, renewed and used', async () => {
  const page = await memberPhone('13900139000')
  await page.goto('/pages/user/index')
  await button(page, '去看看').tap()
  const home = await onPage(page, 'user/legalright/legalindex')
  await home.getByText('您还未开通权益包').first().waitFor()
  // The first answer is slow, and its pop-up closed when it comes
  const go = await holdBack(page, '**/buy/buyEquity')
  await button(page, /1个月/).tap()
  await over(page, '支付宝支付').tap()
  // Closes the pop-up while the order for one month is still unanswered, so that its answer finds
  // another choice on the page.
  await page.getByRole('button', { name: '关闭' }).tap()
  await button(page, /3个月/).tap()
  await over(page, '微信支付').tap()
  go()
  // 28 in WeChat belongs to the later choice, three months. The late answer for one month by
  // Alipay must not take its place.
  await page.getByRole('dialog', { name: '微信' }).getByText('￥28').waitFor()
  await over(page, '放弃支付').tap()
  await page.getByText('订单未支付').first().waitFor()
  // The pop-up has stayed open; the other app makes a payment of its own
  await over(page, '支付宝支付').tap()
  // Changing the app after an unfinished payment asks for a confirmation first.
  await over(page, '确定').tap()
  await over(page, '支付').tap()
  await page.getByText('获取购买信息中').first().waitFor()
  // The reload cuts off the look for the result, and the page must take it up again and still
  // announce the payment.
  await page.reload()
  await page.getByText('支付成功，本次共消费28元').first().waitFor()
  await over(page, '查看订单详情').tap()
  await onPage(page, 'user/legalright/legalbuyRecord')
  await page.goBack()
  await button(page, '去使用').tap()
  await home
    .getByText(/(89|90|91)天后到期/)
    .first()
    .waitFor()

  await button(page, '续费').tap()
  await button(page, /1个月 立即续费/).tap()
  await pay(page, '微信')
  // Below ten yuan there are no points, and the page ends
  const me = await onPage(page, 'user/index')
  await me.getByRole('button', { name: '去使用' }).tap()
  // The renewal is added to the time left: about 90 days and 30 more make 120, which the pattern
  // accepts as 110 to 129. A month counted from today would show about 30.
  await home
    .getByText(/1[12]\d天后到期/)
    .first()
    .waitFor()
  await button(page, '购买记录').tap()
  const records = await onPage(page, 'user/legalright/legalbuyRecord')
  // The newest comes first, and the one-month order that was given up at the start is not among
  // the records.
  await expect
    .poll(() => records.getByText('购买时长').allTextContents())
    .toEqual(['购买时长：一个月', '购买时长：三个月'])
  await page.goBack()

  // The shop records a use of the privilege. One used and one left, as checked below, make two in
  // a month.
  await press('车主权益包', '周骁', '添加玻璃水')
  await button(page, '免费添加玻璃水').tap()
  const detail = await onPage(page, 'user/legalright/legaldetail')
  await detail.getByText('本月剩余1次').first().waitFor()
  await detail.getByText('您已使用1次').first().waitFor()
  await page.goBack()

  // A web page adds a privilege to the package; the list that led there shows it
  await page.goto('/pages/user/earnedInterest/earnedInterest')
  await button(page, '领取权益').tap()
  await button(page, '免费洗车').tap()
  await onPage(page, 'active/advertview')
  // The web page lives in an iframe, which the page's own locators don't look into.
  await page.frameLocator('iframe').getByRole('button', { name: '附加权益' }).tap()
  await button(page, /1个月 立即续费/).waitFor()
  await page.goBack()
  // The list was open before the privilege was added, so it has to be brought up to date on the
  // way back.
  await topPage(page).getByAltText('已领权益').tap()
  await page.frameLocator('iframe').getByText('每月一次外观快洗').first().waitFor()
})

test('each privilege shows what it has', async () => {
  const page = await memberPhone()
  await reach(page)
  await page.goto('/pages/user/legalright/legaldetail')
  const detail = await onPage(page, 'user/legalright/legaldetail')
  const headings = ['使用规则', '挂件预览图', '使用记录', '支持门店', '咨询律师', '咨询接驳服务']
  // Returns the headings that are present, in the order of `headings` and not of the page. Counts
  // of 1, 0, 1, 1, 0, 0 give 使用规则, 使用记录 and 支持门店, so the expected lists below must keep that order
  // too.
  const seen = async () => {
    const found = await Promise.all(headings.map(text => detail.getByText(text, { exact: true }).count()))
    return headings.filter((_, k) => found[k])
  }
  // The whole list is compared, so a section left over from the privilege before fails as much as
  // a missing one.
  for (const [name, sections] of Object.entries({
    免费添加玻璃水: ['使用规则', '使用记录', '支持门店'],
    免费道路救援: ['使用规则', '支持门店'],
    免费法律咨询: ['使用规则', '使用记录', '咨询律师'],
    免费接驳服务: ['使用规则', '使用记录', '支持门店', '咨询接驳服务'],
    专属头像挂件: ['挂件预览图'],
  })) {
    await button(page, new RegExp(name)).tap()
    await expect.poll(seen).toEqual(sections)
  }

  await button(page, /免费添加玻璃水/).tap()
  const rows = detail.locator('tbody tr')
  await expect.poll(() => rows.count()).toBe(10)
  await button(page, '查看更多').first().tap()
  // The second page is added below the first: 10 rows become 20.
  await expect.poll(() => rows.count()).toBe(20)
  // Used at the shop meanwhile: the figure and the records follow, and the place in them is kept
  await detail.getByText('您已使用26次').first().waitFor()
  await press('车主权益包', '林岚', '添加玻璃水')
  // The figure goes from 26 to 27 with no reload or tap in between.
  await detail.getByText('您已使用27次').first().waitFor()
  await expect.poll(() => rows.first().textContent()).toContain('云杉美车')
  // Still 20: the new record takes the first row, and the list neither grows to 21 nor falls back
  // to its first 10.
  expect(await rows.count()).toBe(20)
  await button(page, '收起').tap()
  await expect.poll(() => rows.count()).toBe(10)
  await detail.getByText('云杉美车养护中心').last().tap()
  await over(page, '导航到店铺').tap()
  await over(page, '高德地图').waitFor()
  await over(page, '取消').tap()

  await button(page, /免费法律咨询/).tap()
  await detail.getByText('沈知远').last().tap()
  await over(page, '电话咨询').tap()
  await over(page, /^拨打/).tap()
  await expect.poll(() => rows.count()).toBe(3)
})

test('a shop coupon is recommended, used at its shop, and lapses', async () => {
  const page = await memberPhone()
  await page.goto('/pages/plus/cardbag')
  const wallet = await onPage(page, 'plus/cardbag')
  const here = wallet.locator('article', { hasText: '云杉美车' })
  await here.first().waitFor()
  const names = () => here.locator('.coupon-text > b').allTextContents()
  // Read once without polling, which works because the first card has been waited for.
  expect(await names()).toEqual(['保养立减券', '洗车代金券', '门店优惠券'])
  await here.first().getByRole('button', { name: '推荐给' }).tap()
  await over(page, '微信好友').tap()
  await page.getByText('链接已复制').first().waitFor()
  const text = await page.evaluate(() => navigator.clipboard.readText())
  expect(text).toContain('推荐优惠券保养立减券\n满399立减50\n云杉美车养护中心')
  // The link is fetched without a browser, so the coupon's name must already stand in the served
  // page and not be filled in by a script.
  expect(await (await fetch(text.match(/http\S+/)![0])).text()).toContain('保养立减券')
  await over(page, '取消').tap()

  await press('优惠券', '云杉美车养护中心，保养立减券', '到店使用')
  await press('优惠券', '云杉美车养护中心，洗车代金券', '到期')
  // The usable tab comes last on purpose of the tap after the loop: `here` then matches a single
  // card, and with more Playwright would refuse to tap.
  for (const [tab, held] of [
    ['已使用', ['保养立减券']],
    ['已过期', ['洗车代金券']],
    ['可使用', ['门店优惠券']],
  ] as const) {
    await button(page, tab).tap()
    await expect.poll(names).toEqual(held)
  }
  await here.tap()
  await onPage(page, 'shop/shopdetail')
})

test('a platform coupon leads to the shops around', async () => {
  const page = await memberPhone()
  await page.goto('/pages/plus/couponcenter')
  await button(page, '可使用(2)').waitFor()
  await topPage(page).getByText('去使用').first().tap()
  await over(page, '立即使用').tap()
  await onPage(page, 'shop/shoplist')
})

test('a bought service is given back within three days, but not later', async () => {
  const page = await memberPhone()
  await reach(page)
  const list = async () => {
    await page.goto('/pages/user/purchased/userpurchased')
    return onPage(page, 'user/purchased/userpurchased')
  }
  await (await list()).getByRole('article').nth(1).tap()
  const bought = await onPage(page, 'user/purchased/purchaseddetail')
  // Waits for the details first; on a page still loading, the missing refund button would prove
  // nothing.
  await bought.getByText('购买日期').first().waitFor()
  expect(await button(page, '申请退款').count()).toBe(0)
  await (await list()).getByRole('article').first().tap()
  await button(page, '申请退款').tap()
  await page.getByPlaceholder('请输入退款原因').fill('买错项目了')
  await loseAnswer(page, '**/service_user_buy_return/save')
  await over(page, '提交退款').tap()
  await page.getByText('网络不给力').first().waitFor()
  // The first request may have been stored although its answer was lost, so sending it again must
  // end in success and not in a refusal.
  await over(page, '提交退款').tap()
  await page.getByText('申请成功！').first().waitFor()
  await bought.getByText('买错项目了').first().waitFor()
  await press('已购服务', '买错项目了', '同意退款')
  // The open page follows the shop's consent without a reload.
  await bought.getByText('已退款').first().waitFor()
  await (await list()).getByText('退款成功').first().tap()
  await bought.getByText('已退款').first().waitFor()
})
