/*
 * Checks that money and points leave the wallet once and return when they should, even where a
 * request's answer is lost. Balances are read before and after each act and compared, while press
 * settles payouts and refunds on the shop's side and desk supplies the codes sent by SMS. The
 * tests share one started app, and the last two use the same phone number, so points and money
 * carry over from one to the next.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { shops } from '../backend/world/shops'
import { loseAnswer, onPage, reach, said, startApp, topPage } from './app'

const { memberPhone, press, desk } = await startApp()
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
/**
 * Finds the row whose id is the phone number and takes the last six characters of its text as the
 * code. Call it after the page reports the message as sent; before that there may be no row, and
 * the lookup throws.
 */
async function smsCode(phone: string) {
  const { rows } = (await desk()).find(({ title }) => title === '短信验证码')!
  return rows.find(({ id }) => id === phone)!.text.slice(-6)
}
/** What can be withdrawn to Alipay. */
const available = async (page: Page) => Number(await topPage(page).locator('.owned dd').first().textContent())

test('an account is bound, a password set, and money withdrawn once', async () => {
  const phone = '13800138000'
  const page = await memberPhone(phone)
  await page.goto('/pages/user/product/productindex')
  await button(page, '我的余额').tap()
  await onPage(page, 'user/balance/userbalance')
  await button(page, '去提现').tap()
  const money = await onPage(page, 'user/balance/money')
  await said(page, '请先绑定提现账户，设置提现密码')
  // The amount is polled because the page may show before its figures arrive. More than 100 is
  // needed, as 100 and later 1 are withdrawn; the value kept in the next line is the base of the
  // sums below.
  await expect.poll(() => available(page)).toBeGreaterThan(100)
  const before = await available(page)
  await button(page, '立即提现').tap()
  await said(page, '请先绑定提现支付宝')

  await button(page, '立即绑定！').tap()
  await button(page, /^支付宝/).tap()
  await page.getByPlaceholder('手机号').fill(phone)
  await button(page, '获取验证码').tap()
  await page
    .getByText(/^已发送/)
    .first()
    .waitFor()
  await page.getByPlaceholder('短信校验码').fill(await smsCode(phone))
  await page.getByPlaceholder('真实姓名').fill('林岚')
  // The first attempt leaves the agreement unticked on purpose, and must be stopped with the
  // fields still filled, since they are not filled again.
  await button(page, '完成').tap()
  await said(page, '请阅读并同意服务协议')
  await page.getByRole('checkbox').tap()
  await button(page, '完成').tap()
  await page.getByText(`${phone}(林岚)`).first().waitFor()

  await button(page, /^设置提现密码/).tap()
  const pins = page.getByPlaceholder('请输入提现密码')
  await page.getByPlaceholder('请输入手机号').fill(phone)
  await button(page, '获取验证码').tap()
  await page
    .getByText(/^已发送/)
    .first()
    .waitFor()
  await page.getByPlaceholder('请输入验证码').fill(await smsCode(phone))
  await pins.first().fill('135791')
  await pins.last().fill('135792')
  await button(page, '确定').tap()
  await said(page, '提现密码输入不一致')
  await pins.last().fill('135791')
  // The password reaches the back end but the reply does not reach the page. The second tap
  // therefore sends the same code and password again and must end in success, not in a complaint
  // about a used code.
  await loseAnswer(page, '**/cash-pwd-user/insert')
  await button(page, '确定').tap()
  await said(page, '网络不给力')
  // It holds all the same, and its code has been used up
  await button(page, '确定').tap()
  await said(page, '设置成功')
  await page.getByText('已设置(去修改)').first().waitFor()
  await button(page, '返回').last().tap()

  await onPage(page, 'user/balance/money')
  const amount = money.getByPlaceholder('提现金额')
  // Taps the keypad digit by digit. The sixth digit submits by itself, so no button follows.
  const type = async (digits: string) => {
    for (const digit of digits) await button(page, digit).tap()
  }
  await amount.fill('100')
  await button(page, '立即提现').tap()
  await type('111111')
  await said(page, '提现密码错误')
  // A wrong password clears the amount and leaves the balance untouched, which is why the amount
  // is filled in again below.
  expect(await amount.inputValue()).toBe('')
  expect(await available(page)).toBe(before)

  await amount.fill('100')
  await button(page, '立即提现').tap()
  await type('1357')
  // Going back with four digits entered asks whether to give up. Cancelling must keep them, so 91
  // completes 1357 to 135791.
  await page.goBack()
  await page.getByText('是否放弃提现').first().waitFor()
  await button(page, '取消').tap()
  await type('91')
  await said(page, '提现申请已提交')
  await expect.poll(() => available(page)).toBe(before - 100)
  await button(page, '提现记录').tap()
  const records = await onPage(page, 'user/balance/detailPage')
  await button(page, '支出明细').tap()
  await records.getByText('-￥100').first().waitFor()

  // What could not be paid out is back, and only there
  await press('余额提现', '林岚', '打款失败')
  await button(page, '支出明细').tap()
  await records.getByText('暂无支出明细').first().waitFor()
  await page.goBack()
  await expect.poll(() => available(page)).toBe(before)

  // Where the answer is lost, the balance tells what became of it
  await loseAnswer(page, '**/cashout-user/save')
  await amount.fill('1')
  await button(page, '立即提现').tap()
  await type('135791')
  await said(page, '没有收到结果，请先查看提现记录')
  await expect.poll(() => available(page)).toBe(before - 1)
  expect(await amount.inputValue()).toBe('')
})

test('points are signed in for, exchanged and paid out', async () => {
  const page = await memberPhone('13900139000')
  await reach(page)
  await page.goto('/pages/integral/integral')
  const points = page.locator('.owned [role=img]')
  const count = async () => Number(await points.last().getAttribute('aria-label'))
  // Two quick taps must count as one sign-in, so the points stand at 10 and not at 20.
  await button(page, '立即签到').dblclick()
  await page.getByText('签到成功').first().waitFor()
  await button(page, '知道了').tap()
  await button(page, '已签到').waitFor()
  await expect.poll(count).toBe(10) // all that payments had earned went with their refunds

  await button(page, '积分提现').tap()
  const exchange = await onPage(page, 'integral/withdrawalCredit/withdrawalCredit')
  // All 10 points are worth 0.10 yuan, a hundred points to the yuan. The double click on the
  // exchange must not credit them twice: the balance below reads 0.1.
  await button(page, '全部').first().tap()
  await exchange.getByText('0.10').first().waitFor()
  await button(page, '确定兑换').dblclick()
  await exchange.getByText('当前可提现余额0.1元').first().waitFor()
  await button(page, '全部').last().tap()
  await button(page, '立刻提现').tap()
  await said(page, '请阅读并同意提现规则')
  await page.getByRole('checkbox').tap()
  await button(page, '立刻提现').tap()
  await exchange.getByText('当前可提现余额0元').first().waitFor()
  await button(page, '提现记录').tap()
  await exchange.getByText('提现未到账！').first().waitFor()
  // The payout is marked as paid while the records are open, so the change from not arrived to
  // succeeded has to appear without a reload; the reload afterwards shows that it was stored.
  await press('积分提现', '周骁', '打款')
  await exchange.getByText('提现成功！').first().waitFor()
  await page.reload()
  await button(page, '提现记录').tap()
  await exchange.getByText('提现成功！').first().waitFor()

  await page.goBack()
  await expect.poll(count).toBe(0)
  await button(page, '积分记录').tap()
  await button(page, '已消耗').tap()
  await page.getByText('积分兑换余额').first().waitFor()
})

test('a purchase stands in the bills and the points; given back, its money is in the wallet', async () => {
  const page = await memberPhone('13900139000')
  const shop = shops[0]!
  // Price and id are taken from the back end's own shop data, so the expected amounts follow when
  // that data changes.
  const { id, price } = shop.products.find(({ title }) => title.startsWith('长效防冻液'))!
  // Opens the wallet afresh and waits until its figures are no longer marked as coming; read
  // earlier, the number could be a placeholder.
  const sum = async () => {
    await page.goto('/pages/user/balance/userbalance')
    await page.locator('.owned:not(.coming)').waitFor()
    return Number(await page.locator('.hero').textContent())
  }
  const before = await sum()

  await page.goto(`/pages/shop/product/createproorder?id=${id}&shopid=${shop.store.id}`)
  await button(page, '去结算').tap()
  await onPage(page, 'shop/product/payproduct')
  await button(page, /^确认支付/).tap()
  await button(page, '支付').tap()
  // The points promised at payment are kept as text and must equal the newest entry in the points
  // record.
  const reward = await page.locator('.reward-points b').textContent()
  await page.goto('/pages/integral/IntegralRecord')
  const earned = page.locator('article', { hasText: '产生消费' }).first()
  expect(await earned.locator('.amount').textContent()).toBe(reward)

  await page.goto('/pages/user/bill')
  const bill = page.locator('article.bill').first()
  await bill.getByText(`-${price}元`).first().waitFor()
  await bill.tap()
  const detail = await onPage(page, 'user/billdetail')
  await detail.getByText('购买产品').first().waitFor()
  expect(await detail.textContent()).toContain(`-￥${price}`)

  await page.goto('/pages/order/product/takepro')
  await button(page, '退货').first().tap()
  await page.getByPlaceholder('请说明退货的原因').fill('买错型号了')
  await button(page, '发起退货').tap()
  await page.getByText('退货中').first().waitFor()
  await press('产品订单', '长效防冻液', '同意退货')
  await page.goto('/pages/user/bill')
  await bill.getByText('已退款').first().waitFor()
  // The first sum was taken before the purchase, so a rise by the full price means that the
  // payment itself did not draw on the wallet. Comparing to two decimals allows for floating-point
  // error.
  expect(await sum()).toBeCloseTo(before + price, 2)
})
