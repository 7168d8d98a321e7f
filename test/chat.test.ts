/*
 * Exercises the chats between members and with a shop, mostly with two phones side by side.
 * Messages, a video, coupons, orders and cars are sent, and the other side is checked for what
 * arrives. Many steps hold back, abort or lose a request at a chosen moment, to see that nothing
 * is shown twice or goes missing. Such tests start waiting for a request before the action that
 * causes it, because an event that has already passed can't be waited for.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { loseAnswer, onPage, setHidden, startApp } from './app'

const { memberPhone, press } = await startApp()
const shop = '1660000000000000001'

/**
 * The id is written by the app, so a page of the app must have been opened on this phone before,
 * as the tests do with the home page.
 */
const account = (page: Page) => page.evaluate(() => JSON.parse(localStorage.getItem('app.loginid')!) as string)
/**
 * Waits for a message to show, so it suits chats that already hold one. In an empty chat, or one
 * that can't load yet, it would wait until it times out.
 */
async function openChat(page: Page, conversationID: string) {
  await page.goto(`/pages/TUI-Chat/chat?conversationID=${conversationID}`)
  await page.locator('.message').first().waitFor()
}
async function say(page: Page, text: string) {
  await page.getByLabel('消息', { exact: true }).fill(text)
  await page.getByRole('button', { name: '发送', exact: true }).tap()
}
async function pick(page: Page, entry: string) {
  await page.getByLabel('更多功能').tap()
  await page.locator('.compose-more').getByText(entry).tap()
}
/**
 * Looked up anew at each use, so it follows the newest message as more come in.
 */
const last = (page: Page) => page.locator('.message').last()

test('two car owners write to each other, and one gives the other a coupon', async () => {
  const [lan, zhou] = await Promise.all([memberPhone(), memberPhone('13900139000')])
  await Promise.all([lan.goto('/pages/index/main'), zhou.goto('/pages/index/main')])
  const [lanAccount, zhouAccount] = await Promise.all([account(lan), account(zhou)])
  await openChat(lan, `C2C${zhouAccount}`)
  await lan.getByRole('heading', { name: '周末一起去自驾的老周' }).waitFor()
  await say(lan, '带上相机[强]')
  // The other phone hasn't opened the chat yet. Once it does, the same message must turn to 已读
  // without anything being done on this phone.
  await last(lan).getByText('未读').first().waitFor()

  await openChat(zhou, `C2C${lanAccount}`)
  await last(zhou).getByText('带上相机').first().waitFor()
  await last(zhou).getByLabel('[强]').waitFor()
  await last(lan).getByText('已读').first().waitFor()

  // What came while the phone slept is there once, in order.
  await setHidden(zhou, true)
  for (const text of ['一', '二', '三']) await say(lan, text)
  // All three must have been sent before the other phone wakes, or some would arrive in the
  // ordinary way and the catching up would not be tested.
  await last(lan).getByText('三').first().waitFor()
  await setHidden(zhou, false)
  await last(zhou).getByText('三').first().waitFor()
  // Comparing the last three finds repeats as well as gaps: 一, 二, 二, 三 would end in 二, 二, 三 and
  // fail.
  expect((await zhou.locator('.message').allInnerTexts()).slice(-3).map(text => text.trim())).toEqual([
    '一',
    '二',
    '三',
  ])

  // It gets there over a line that was gone for a moment.
  await zhou.route('**/client/upload', route => route.abort(), { times: 1 })
  // The first upload is aborted and the video is not picked again, so the app has to repeat the
  // upload by itself for it to arrive.
  const [chooser] = await Promise.all([zhou.waitForEvent('filechooser'), pick(zhou, '发送视频')])
  await chooser.setFiles('backend/world/rain.webm')
  await last(lan).getByLabel('播放视频').tap()
  await expect.poll(() => lan.locator('video').evaluate((v: HTMLVideoElement) => v.currentTime)).toBeGreaterThan(0)
  await lan.goBack()
  await lan.locator('video').waitFor({ state: 'detached' })

  // One coupon is claimed, the other taken back: only an open gift offers that. Neither gets lost on a bad line.
  const give = async () => {
    await pick(lan, '分享优惠券')
    await lan.getByRole('dialog').getByRole('button', { name: '发送' }).first().tap()
  }
  // A touchstart with no touchend after it is a finger that stays down, which makes a long press.
  const hold = (text: string) => lan.locator('.gift', { hasText: text }).last().dispatchEvent('touchstart')
  await give()
  await loseAnswer(zhou, '**/user-coupon-give/receive')
  await last(zhou).locator('.gift').tap()
  await zhou.getByText('网络不给力').first().waitFor()
  // The first claim may have reached the server already, so the second tap must end in success and
  // not in a complaint that the coupon is gone.
  await last(zhou).locator('.gift').tap()
  await zhou.getByText('领取成功！').first().waitFor()
  await expect.poll(() => lan.getByText('已领取').count()).toBe(2)
  await hold('已领取')
  // A count of 0 right after the touch would prove nothing, so the long press gets time to open
  // its menu.
  await lan.waitForTimeout(700)
  expect(await lan.getByRole('button', { name: '撤回' }).count()).toBe(0)
  await lan.mouse.click(5, 200)
  let answer = () => {}
  await lan.route('**/user-coupon-give/save', async route => {
    // Keeps the save waiting until answer() is called. Until the request reaches this route,
    // answer does nothing, which is why the test waits for `asked` first.
    await new Promise<void>(done => (answer = done))
    await route.continue()
  })
  const asked = lan.waitForRequest('**/user-coupon-give/save')
  await give()
  await asked
  // Closes the sheet while the coupon is still being saved. The card must reach the other phone
  // all the same once the save is answered.
  await lan.goBack()
  await lan.getByRole('dialog').waitFor({ state: 'detached' })
  answer()
  await last(zhou).locator('.gift').waitFor()
  await expect.poll(() => lan.locator('.gift').count()).toBe(3)
  await hold('可用')
  await lan.getByRole('button', { name: '撤回' }).tap()
  await lan.getByText('你撤回了一条消息！').first().waitFor()
  await zhou.getByText('对方撤回了一条消息！').first().waitFor()

  // Without the answer there is no card to send: the coupon comes back by itself
  await lan.unroute('**/user-coupon-give/save')
  await loseAnswer(lan, '**/user-coupon-give/save')
  await give()
  await lan.getByText('优惠券未能送出，24小时后退回').first().waitFor()
})

test('a shop gets an order and a car, sends its place and asks for the phone number', async () => {
  const page = await memberPhone()
  await page.addInitScript(() => localStorage.setItem('app.userPhone', '"13800138000"'))
  await openChat(page, `C2C${shop}_1`)

  // The chat opens at its end, and keeps its place while older messages come above.
  await last(page).getByText('取车时方便电话联系您').first().waitFor()
  const box = page.locator('.talk')
  const count = await page.locator('.message').count()
  // The box scrolls from its end: 0 is the newest message, and older ones lie at negative offsets.
  // Minus the whole height is further than it can go, so it stops at the oldest message loaded.
  await box.evaluate(talk => (talk.scrollTop = -talk.scrollHeight))
  // An element handle stays with this one message. A locator for the first message would move on
  // to an older one as soon as more are loaded, and the comparison of places would mean nothing.
  const first = await page.locator('.message').first().elementHandle()
  const before = (await first!.boundingBox())!.y
  await box.dispatchEvent('wheel', { deltaY: -10 })
  await expect.poll(() => page.locator('.message').count()).toBeGreaterThan(count)
  // Less than two pixels of movement is allowed, which leaves room for rounding.
  await expect.poll(async () => Math.abs((await first!.boundingBox())!.y - before)).toBeLessThan(2)
  // The reply comes while the chat is scrolled up, so it is announced by a notice that has to be
  // tapped.
  await press('聊天', '云杉美车养护中心 与 林岚', '回复')
  await page.getByText('收到1新消息').tap()

  // A list in a sheet goes on when its end comes into sight.
  await pick(page, '发送产品')
  await page.locator('.sendable').first().waitFor()
  const offered = await page.locator('.sendable').count()
  await page.locator('.sendable').last().scrollIntoViewIfNeeded()
  await expect.poll(() => page.locator('.sendable').count()).toBeGreaterThan(offered)
  await page.goBack()

  await page.locator('.compose-often').getByText('发送订单').tap()
  await page.getByRole('button', { name: '发送此订单' }).first().tap()
  await last(page).getByText('订单正在处理').first().waitFor()
  await pick(page, '分享爱车')
  await page.getByRole('dialog').getByRole('button', { name: '分享爱车' }).first().tap()
  await page.getByRole('button', { name: '导航' }).last().waitFor()
  await page.getByRole('button', { name: '同意' }).last().tap()
  await page.getByText('您已同意发送电话请求!').first().waitFor()
  await last(page).getByText('收到，稍后给您去电。').first().waitFor()

  await page.locator('.record', { hasText: '订单信息' }).last().tap()
  await onPage(page, 'active/maintaindetail')
})

test('a refused message is not shown, and what was typed stays', async () => {
  const page = await memberPhone()
  await openChat(page, 'C2C1860000000000001003_0')
  await page.getByText('对方还不是你好友,请注意安全').first().waitFor()
  const count = await page.locator('.message').count()
  // Some keyboards hold on to the last word until it is sent
  await page.getByLabel('消息', { exact: true }).focus()
  const keyboard = await page.context().newCDPSession(page)
  // The text is left as an unfinished composition with the cursor behind its third character,
  // which fill() can't do. The message must be read from the field even so, and must still be
  // there after the refusal.
  await keyboard.send('Input.imeSetComposition', { text: '还在吗', selectionStart: 3, selectionEnd: 3 })
  await page.getByRole('button', { name: '发送', exact: true }).tap()
  await page.getByText('对方不是你的好友，消息发送失败').first().waitFor()
  expect(await page.locator('.message').count()).toBe(count)
  expect(await page.getByLabel('消息', { exact: true }).inputValue()).toBe('还在吗')
})

test('a sign-in to the chats that failed at the start is made up for', async () => {
  const page = await memberPhone()
  const signature = '**/getUserSig*'
  await page.route(signature, route => route.abort())
  const failed = page.waitForEvent('requestfailed', request => request.url().includes('getUserSig'))
  await page.goto('/pages/index/main')
  await failed
  await page.unroute(signature)
  // The signature can be fetched again by now, and opening this tab must be enough to sign in
  // without a reload.
  await page.getByRole('button', { name: '消息' }).tap()
  await page.getByText('商家:').first().waitFor()
})

test('what is written while the sign-in is on its way shows in the open chat', async () => {
  const [lan, zhou] = await Promise.all([memberPhone(), memberPhone('13900139000')])
  await zhou.goto('/pages/index/main')
  const zhouAccount = await account(zhou)
  await lan.goto('/pages/index/main')
  await openChat(zhou, `C2C${await account(lan)}`)
  // Two gates set the order here. The signature waits until the first message is written, and the
  // login waits until the other phone has sent one. So one message is written before the sign-in
  // and one arrives in the middle of it, and both must show.
  let signIn = () => {}
  await lan.route('**/client/login', async route => {
    await new Promise<void>(done => (signIn = done))
    await route.continue()
  })
  const asked = lan.waitForRequest('**/client/login')
  let answer = () => {}
  const written = new Promise<void>(done => (answer = done))
  // Once `written` is resolved, further requests for a signature pass straight through.
  await lan.route('**/getUserSig*', async route => (await written, await route.continue()))
  // openChat would not do here: it waits for a message, and the sign-in that brings them is held
  // back.
  await lan.goto(`/pages/TUI-Chat/chat?conversationID=C2C${zhouAccount}`)
  await say(lan, '马上下来')
  answer()
  await asked
  await say(zhou, '到楼下了')
  await last(zhou).getByText('到楼下了').first().waitFor()
  signIn()
  for (const text of ['到楼下了', '马上下来']) await lan.locator('.message', { hasText: text }).waitFor()
})

test('a second phone takes the account, and an open chat goes on once its login is closed', async () => {
  const [first, second] = await Promise.all([memberPhone(), memberPhone()])
  // The second phone may sign in only after the first has its push line, or the notice about the
  // other device could miss it.
  const line = first.waitForResponse(response => response.url().includes('/push?'))
  await openChat(first, `C2C${shop}_1`)
  await line
  await second.goto('/pages/index/main')
  await first.getByText('您的账号现可能在其他设备上登录').first().waitFor()
  await (await onPage(first, 'login/index')).getByLabel('关闭').tap()
  await onPage(first, 'TUI-Chat/chat')
  await say(first, '我还在这里')
  await first.getByText('我还在这里').first().waitFor()
})

test('a first message is there once, though its answer got lost and its chat was left', async () => {
  const page = await memberPhone()
  await page.goto('/pages/index/mailist')
  await page.getByText('老唐', { exact: true }).tap()
  // The end of the list shows that the chat has loaded, and there is no message yet to wait for.
  await page.getByText('没有更多啦').waitFor()
  const sent = page.waitForResponse('**/client/send')
  await loseAnswer(page, '**/client/send')
  const lost = page.waitForEvent('requestfailed', request => request.url().endsWith('/client/send'))
  await say(page, '周末进山吗')
  await lost
  await page.goBack()
  // The first send has failed, as `lost` saw, so this response belongs to a repeated one that goes
  // out although the chat may be closed. The server must take both for the same message, hence the
  // count of 1 below.
  await sent
  await page.getByText('老唐', { exact: true }).tap()
  await last(page).getByText('周末进山吗').first().waitFor()
  expect(await page.locator('.message').count()).toBe(1)
})
