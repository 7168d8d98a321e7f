/*
 * Walks an account through the running app in a browser: login, registration, changes of password
 * and number, logout, closing, a lost session and pushes. One back end serves the whole file, so a
 * changed password or a closed account stays so for the tests after it, while each phone is a
 * browser context with its own storage. SMS codes are read at the back end's desk, and pushes are
 * sent from there. Besides what a test expects, an error thrown in a page fails it as well,
 * through the hook that `startApp` registers.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { agree, fill, login, loseAnswer, onPage, startApp, topPage } from './app'
import { settings } from '@/settings'

/**
 * Awaited at the top level, so the server and browser are up before a test runs. `phone` gets
 * another name because the tests use that word for numbers.
 */
const { phone: newPhone, usedPhone, memberPhone, desk, press } = await startApp()
const tap = (page: Page, name: string) => topPage(page).getByRole('button', { name, exact: true }).tap()
/**
 * The row's id is the number, and the code follows the full-width colon. Without a row for the
 * number this throws, so callers first wait until the app reports the code as sent.
 */
const smsCode = async (phone: string) =>
  (await desk())
    .find(({ title }) => title === '短信验证码')!
    .rows.find(({ id }) => id === phone)!
    .text.split('：')[1]!

test('a visitor logs in at the gate and goes on from there', async () => {
  const page = await newPhone()
  await page.goto('/pages/shop/shopdetail?id=1660000000000000006')
  // Only a description for now: it is looked up at the wait after the login. The button is tapped
  // once, as a visitor, and must then show as pressed without a second tap.
  const collected = page.getByRole('button', { name: '收藏', pressed: true })
  await tap(page, '收藏')
  await onPage(page, 'login/index')
  await tap(page, '登录')
  await topPage(page).getByText('手机号不能为空！').first().waitFor()
  await login(page, '13800138000', 'wrong')
  await page.getByText('手机号或密码错误').first().waitFor()
  // Only the password is typed again: the number and the ticked agreement must outlast the
  // refusal. `login` would tap the ticked box once more.
  await fill(page, { 请输入密码: 'demo2024' })
  await tap(page, '登录')
  await onPage(page, 'shop/shopdetail')
  await collected.waitFor()
  await tap(page, '咨询')
  await page.getByRole('button', { name: '咨询商家' }).tap()
  await onPage(page, 'TUI-Chat/chat')
  await page.goBack()
  // The shop was opened by its address, with no home before it, yet a step back from it has to
  // lead to the home.
  await page.goBack()
  await onPage(page, 'index/main')

  // This phone hasn't seen the guide yet, which takes nobody's session.
  await page.goto('/')
  await page.getByLabel('跳过').first().tap()
  await (await onPage(page, 'index/main')).getByText('当前车辆').first().waitFor()
})

test('what was read as a visitor is read again for the member', async () => {
  const page = await usedPhone()
  await page.goto('/pages/index/questionsList')
  await topPage(page).getByText('去提问').tap()
  await login(page, '13800138000', 'demo2024')
  await onPage(page, 'index/questionsList')
  // This wait comes first because the next one also passes on a page that is still empty.
  await topPage(page).getByText('空调吹出来有霉味').first().waitFor()
  await topPage(page).getByText('去提问').waitFor({ state: 'hidden' })
})

/** Its answer gets lost; the next tap finds that it has arrived. */
async function sendTwice(page: Page, address: string, send: () => Promise<void>) {
  // Set before the tap, and for one call alone: the back end carries the request out while the app
  // sees it fail. The second send meets work already done and must still end at the login page,
  // where every caller goes on.
  await loseAnswer(page, address)
  await send()
  await page.getByText('网络不给力，请稍后再试').first().waitFor()
  await send()
}

test('an account from its registration to its end', async () => {
  const phone = '13700137000'
  const nextPhone = '13700137001'
  // Each part breaks on a different mistake: %2B becomes a plus if decoded once too often, a bare
  // plus becomes a blank in a form, the quote and brace upset JSON put together by hand, and the
  // emoji is two UTF-16 units.
  const password = 'a%2B+"{😀'
  const page = await usedPhone()
  await page.goto('/pages/login/index')
  await page.evaluate(text => navigator.clipboard.writeText(text), settings.wireName + '_815_2_7')
  await tap(page, '注册')
  await onPage(page, 'login/register')
  // The code is later looked up under the bare 13700137000, so the prefix and the blanks must be
  // gone by the time the number is sent.
  await fill(page, { 请输入手机号: '+86 137 0013 7000', 请输入密码: password, 请确认密码: 'a' })
  await topPage(page).getByText('*两次密码输入不一致').first().waitFor()
  await tap(page, '获取验证码')
  await topPage(page).getByText('秒重新获取').first().waitFor()
  await fill(page, { 请确认密码: password, 请输入验证码: '000000' })
  await agree(page)
  await tap(page, '注册')
  await page.getByText('验证码错误').first().waitFor()
  await fill(page, { 请输入验证码: await smsCode(phone) })
  await sendTwice(page, '**/user/registers', () => tap(page, '注册'))
  await login(page, phone, password)
  await onPage(page, 'index/main')

  // Any password travels whole, each way.
  await page.goto('/pages/user/set/revisepassword')
  // A percent sign before a bracket is no valid escape: decodeURIComponent would throw on it.
  await fill(page, { 请输入原密码: password, 请输入新密码: '[100%]', 请确认新密码: '[100%]' })
  await sendTwice(page, '**/change-password', () => tap(page, '验证并修改'))
  await login(page, phone, '[100%]')
  await onPage(page, 'index/main')

  await page.goto('/pages/user/set/changebinding')
  await fill(page, { 请输入换绑手机号: nextPhone, 请输入登录密码: '[100%]' })
  await tap(page, '获取验证码')
  await page.getByText('验证码已发送').first().waitFor()
  await fill(page, { 请输入验证码: await smsCode(nextPhone) })
  // The question comes up anew for each attempt, so both taps belong to what is repeated.
  await sendTwice(page, '**/change-binding-code', async () => {
    await tap(page, '验证并换绑')
    await page.getByRole('button', { name: '确认换绑' }).tap()
  })
  await login(page, nextPhone, '[100%]')
  await onPage(page, 'index/main')

  await page.goto('/pages/user/index')
  await tap(page, '设置')
  await tap(page, '退出')
  await login(page, nextPhone, '[100%]')
  await onPage(page, 'index/main')

  await page.goto('/pages/user/set/accountset')
  await tap(page, '注销账号')
  await fill(page, { 请输入登录密码: '[100%]' })
  await tap(page, '确认注销')
  await page.getByRole('button', { name: '同意' }).tap()
  // The closed account must be refused in the same words as a wrong password.
  await login(page, nextPhone, '[100%]')
  await page.getByText('手机号或密码错误').first().waitFor()
  // Nobody is signed in now: the login closes into a visitor's app.
  await press('开屏广告', '501', '停止投放')
  await page.getByLabel('关闭', { exact: true }).tap()
  await onPage(page, 'index/main')
})

test('a forgotten password is set anew, and a lost request keeps what was typed', async () => {
  const page = await usedPhone()
  await page.goto('/pages/login/forget')
  await fill(page, { 请输入手机号: '13900139000', 设置您的新密码: 'new 2025', 请确认您的新密码: 'new 2025' })
  await tap(page, '获取验证码')
  await topPage(page).getByText('已发送(').first().waitFor()
  await fill(page, { 请输入验证码: await smsCode('13900139000') })
  await page.route('**/change-password-code', route => route.abort())
  await tap(page, '完成并登录')
  await page.getByText('网络不给力，请稍后再试').first().waitFor()
  await page.unroute('**/change-password-code')
  let sent = 0
  // Counts from here on, after the aborted request, so that the double click alone is measured:
  // two clicks, one request.
  page.on('request', request => (sent += Number(request.url().endsWith('/change-password-code'))))
  await topPage(page).getByRole('button', { name: '完成并登录' }).dblclick()
  await page.getByText('修改成功').first().waitFor()
  expect(sent).toBe(1)
  expect(await memberPhone('13900139000', 'new 2025')).toBeTruthy()
})

test('a session that is taken over or ends takes nothing typed with it', async () => {
  const page = await memberPhone()
  await page.goto('/pages/user/set/revisepassword')
  await fill(page, { 请输入原密码: 'half' })
  // A second phone signs in the same member and opens the app. The first must notice without being
  // touched.
  await (await memberPhone()).goto('/')
  await page.getByText('您的账号现可能在其他设备上登录').first().waitFor()
  await login(page, '13800138000', 'demo2024')
  await onPage(page, 'user/set/revisepassword')
  expect(await topPage(page).getByPlaceholder('请输入原密码').inputValue()).toBe('half')

  // The phone sleeps for an hour over a forgotten password, and its session runs out.
  await page.goto('/pages/login/forget')
  await fill(page, { 请输入手机号: '13700137002' })
  // Listening starts before the wake-up below, or the refusal could slip past. B0002 is one of the
  // codes that `isSessionEnd` knows.
  const refused = page.waitForResponse(
    async reply => reply.url().includes('/api/') && (await reply.text()).includes('B0002'),
  )
  await page.evaluate(() => {
    // Stored values are JSON, hence the quotes within the quotes.
    localStorage.setItem('app.token', '"ended"')
    const hourLater = Date.now() + 3_600_000
    Date.now = () => hourLater
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await refused
  // The removed token shows that the app has dealt with the refusal. The count below doesn't wait,
  // so any earlier it could be zero too soon.
  await page.waitForFunction(() => !localStorage.getItem('app.token'))
  expect(await page.getByText('登录失效，请重新登录').count()).toBe(0)
  await onPage(page, 'login/forget')
  expect(await topPage(page).getByPlaceholder('请输入手机号').inputValue()).toBe('13700137002')
})

test('a push is shown, spoken once prompts are switched on, and opens its list', async () => {
  const page = await usedPhone()
  const spoken: string[] = []
  page.on('request', request => request.url().includes('/voice/') && spoken.push(request.url().split('/').pop()!))
  await page.goto('/pages/user/userset')
  await onPage(page, 'user/userset')
  await press('推送', '103', '发给游客')
  await page.getByText('门店已开始施工').first().waitFor()
  await page.getByRole('switch', { name: '语音提示' }).tap()
  await press('推送', '104', '发给游客')
  await page.getByText('施工已完成，请付款').tap()
  await onPage(page, 'order/allorder')
  expect(page.url()).toContain('type=3')
  // One name for two pushes: the first came while the switch was still off.
  expect(spoken).toEqual(['uqv7006.mp3'])
})
