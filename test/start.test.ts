/*
 * Checks how the app starts, goes back, recovers from failures and signs a member out. Requests
 * are blocked, delayed or left unanswered by pattern, and lifting the pattern lets the next try
 * through. A few tests change the shared app itself, so their order counts. Fixed waits stand
 * where something must not happen, as there is nothing to wait for; they outlast the delay that
 * the test has set.
 */
import { expect, test } from 'vitest'
import { onPage, reach, setHidden, startApp } from './app'

const { origin, phone, usedPhone, memberPhone, press } = await startApp()

test('a first start leads through the guide to the four tabs', async () => {
  const page = await phone()
  await page.goto('/')
  await onPage(page, 'index/start')
  await page.getByLabel('跳过').first().tap()
  await onPage(page, 'index/main')
  // The app begins on the home tab, so that one comes last and each tap leads to a different page.
  for (const [tab, route] of [
    ['广场', 'index/square'],
    ['消息', 'IM/IMlist'],
    ['我的', 'user/index'],
    ['养车', 'index/main'],
  ] as const) {
    await page.getByRole('button', { name: tab }).tap()
    await onPage(page, route)
  }
  // The guide is seen once; a later start shows the advertisement, which can be skipped.
  await page.goto('/')
  await page.getByRole('button', { name: '跳过' }).tap()
  await onPage(page, 'index/main')
})

test('a silent advertisement holds nothing up, and keys are renewed after a long sleep', async () => {
  const page = await usedPhone()
  // The clock is replaced before the page loads, so that the timers of the app follow it and the
  // jump below reaches them.
  await page.clock.install()
  // A handler that does nothing leaves the request open: there is neither an answer nor a failure,
  // and the app has to go on by itself.
  await page.route('**/advertisement-multi/open*', () => {})
  await page.goto('/')
  await onPage(page, 'index/main')
  await page.unroute('**/advertisement-multi/open*')
  const keys = page.waitForRequest('**/getSecretKey')
  // The order imitates a sleeping phone: hidden, eight hours gone, then visible again. The keys
  // are expected only on that return.
  await setHidden(page, true)
  await page.clock.fastForward('08:00:00')
  await setHidden(page, false)
  await keys
  await page.getByRole('button', { name: '跳过' }).tap()
  await onPage(page, 'index/main')
  // The first test still needs this advertisement to skip, so it has to run before this one.
  await press('开屏广告', '501', '停止投放') // it passes by itself: the other walks start without it
})

test('a link opens its page above the home tab', async () => {
  const page = await usedPhone()
  await page.goto('/pages/set/userce')
  await page.frameLocator('iframe').getByRole('heading', { name: '使用手册' }).waitFor()
  // The link was the first page opened, yet going back finds the home tab beneath it. The button
  // within the page must do the same.
  await page.goBack()
  await onPage(page, 'index/main')
  await page.goForward()
  await page.getByLabel('返回').tap()
  await onPage(page, 'index/main')
})

test('back while a page is on its way returns from it', async () => {
  const page = await memberPhone()
  await page.goto('/pages/user/userset')
  const settings = await onPage(page, 'user/userset')
  // The script of the next page arrives half a second late, which leaves time to go back in
  // between.
  await page.route('**/accountset*', route => setTimeout(() => route.continue(), 500))
  const security = settings.getByRole('button', { name: '账号与安全' })
  const onItsWay = page.waitForRequest('**/accountset*') // the history has its entry by then
  await security.tap()
  await onItsWay
  await page.goBack()
  // By now the late script has come. If it still opened its page, the button of the settings could
  // not be tapped again.
  await page.waitForTimeout(800)
  await security.tap()
  await onPage(page, 'user/set/accountset')
})

// The coupons are claimed in each run, so each kind of browser gets a member of its own who hasn't
// claimed them.
test.each([
  ['new', '13800138000'],
  ['older', '13900139000'],
])(
  'a way back that takes a busy phone long leaves one page, not its pop-up or two (%s browser)',
  async (age, member) => {
    const page = await memberPhone(member)
    // The function runs in the browser before the scripts of the app, so the kind of browser is
    // passed in as an argument.
    await page.addInitScript(older => {
      const later =
        <T>(move: (to: T) => unknown) =>
        (to: T) => (setTimeout(() => move(to), 700), {})
      // Each move back starts 700 milliseconds late, while the caller gets an empty object at
      // once. The methods are bound because they fail when they lose their owner.
      navigation.traverseTo = later(navigation.traverseTo.bind(navigation))
      history.go = later(history.go.bind(history))
      // Comes after the wrapping above, which still needs the object. From here on the app finds
      // no navigation object, as in an older browser, and has to use the history.
      if (older) Object.defineProperty(window, 'navigation', { value: undefined })
    }, age === 'older')
    await page.goto('/pages/user/index')
    await page.getByText('新人专享').tap()
    await onPage(page, 'shop/coupon')
    await page.getByRole('button', { name: '全部领取' }).tap()
    await page.getByText('知道了').tap()
    await onPage(page, 'user/index')
    await page.waitForTimeout(800) // a second move would come now
    await onPage(page, 'user/index')
  },
)

test('a dialog and a waiting mark stay with their page', async () => {
  const page = await usedPhone()
  await page.goto('/pages/search/mainsearch')
  // Searching without a word brings up the dialog that must not outlive its page.
  await page.getByRole('button', { name: '搜索', exact: true }).tap()
  await page.getByRole('alertdialog').waitFor()
  // The notice opens another page without the dialog having been closed.
  await press('推送', '104', '发给游客')
  await page.getByText('施工已完成，请付款').tap()
  await onPage(page, 'order/allorder')
  expect(await page.getByRole('alertdialog').count()).toBe(0)

  await page.route('**/city/city.json', () => {}) // no answer comes
  await page.goto('/pages/function/citychoose')
  const mark = page.getByRole('status').getByText('加载中')
  await mark.waitFor()
  await page.goBack()
  await onPage(page, 'index/main')
  // The request is still open at this point, so the mark must go with its page and not with the
  // answer.
  expect(await mark.count()).toBe(0)
})

// In the second case the script of the app itself is missing, so the words and the retry button
// must come from outside it.
test.each(['**/api/**', '**/assets/app-*.js'])('without %s the start offers another try', async missing => {
  const page = await usedPhone()
  await page.route(missing, route => route.abort())
  await page.goto('/')
  await page.getByText('没有连上服务器').first().waitFor()
  await page.unroute(missing)
  await page.getByRole('button', { name: '重试' }).tap()
  await onPage(page, 'index/main')
})

test('the look of the app and of its home is fetched until it is there', async () => {
  const page = await usedPhone()
  // Only the first request for each style sheet fails, and a repeated one gets through.
  for (const name of ['app', 'home']) await page.route(`**/assets/${name}-*.css`, route => route.abort(), { times: 1 })
  await page.goto('/')
  const bar = page.locator('.tab-bar')
  // The computed value shows that the styles are in effect, not just that a file was asked for
  // again.
  await expect.poll(() => bar.evaluate(element => getComputedStyle(element).position)).toBe('fixed')
})

test('a session that the server has ended leads to the login, once', async () => {
  const page = await usedPhone()
  await page.goto('/')
  await onPage(page, 'index/main')
  const visits: string[] = []
  // Starts after the first visit, so only the way from the ended session to the login is recorded.
  page.on('framenavigated', frame => visits.push(new URL(frame.url()).pathname))
  await page.evaluate(() => localStorage.setItem('app.token', '"ended"'))
  await page.goto('/')
  await onPage(page, 'login/index')
  await page.getByText('登录失效，请重新登录').first().waitFor()
  // Several requests may be refused for the same reason. The pause gives a second move to the
  // login the time to show up.
  await page.waitForTimeout(800)
  expect(visits.filter(path => path.endsWith('/login/index'))).toHaveLength(1)
  expect(await page.evaluate(() => localStorage.getItem('app.token'))).toBeNull()
})

test('a second tab starts anew when the first one signs somebody else in', async () => {
  const first = await memberPhone()
  await first.goto('/pages/user/userset')
  // Pages of one context share their local storage, as tabs of one browser do.
  const second = await first.context().newPage()
  await second.goto('/pages/user/addcar')
  await onPage(second, 'user/addcar')
  await first.getByRole('button', { name: '退出' }).tap()
  await onPage(first, 'login/index')
  expect(await first.evaluate(() => localStorage.getItem('app.logininfo'))).toBeNull()
  // Stands for somebody else signing in. The browser reports a change of storage to the other tabs
  // and not to the one that wrote it, so the second tab has to react.
  await first.evaluate(() => localStorage.setItem('app.login_id', '"another"'))
  await onPage(second, 'index/main')
})

test('a log-out that gets through late leaves the phone that its member uses by then its notices', async () => {
  const [first, second] = [await memberPhone(), await memberPhone()]
  await reach(first)
  // The log-out can't tell the server about the device for now. Meanwhile the second phone of the
  // same member takes over the notices, and only then does the blocked request get through.
  await first.route('**/user-device/*', route => route.abort())
  await first.goto('/pages/user/userset')
  await first.getByRole('button', { name: '退出' }).tap()
  await onPage(first, 'login/index')
  await reach(second)
  const late = first.waitForResponse('**/user-device/*')
  await first.unroute('**/user-device/*')
  await late
  // Asks the server, with the second phone's own session, which device it knows. That must still
  // be this one, so the late request may remove only the phone it came from.
  const reachable = await second.evaluate(async () => {
    const [satoken, client] = ['token', 'pushClient'].map(key => JSON.parse(localStorage.getItem(`app.${key}`)!))
    const reply = await fetch('/api/user-device/userThan', { headers: { satoken } })
    return (await reply.json()).data.token === client
  })
  expect(reachable).toBe(true)
})

test('a log-out that got lost goes on when the app starts again', async () => {
  const page = await memberPhone()
  await reach(page)
  // Read before the log-out, so that the server can still be asked about this member afterwards.
  const satoken = await page.evaluate(() => JSON.parse(localStorage.getItem('app.token')!) as string)
  await page.route('**/user-device/save', route => route.abort())
  await page.goto('/pages/user/userset')
  await page.getByRole('button', { name: '退出' }).tap()
  await onPage(page, 'login/index')
  // The new page shares the storage, where the unfinished log-out must have been kept. The block
  // belongs to the old page alone, so here the request gets through.
  const later = await page.context().newPage()
  await page.close()
  await later.goto('/')
  const device = async () => (await fetch(`${origin}/api/user-device/userThan`, { headers: { satoken } })).json()
  // Asked from the test and not from the page, hence the full address. An empty entry means that
  // the device is no longer known.
  await expect.poll(device, { timeout: 10_000 }).toMatchObject({ data: null })
})

test('after a new release another try starts the app anew', async () => {
  const page = await memberPhone()
  await page.goto('/pages/user/userset')
  const settings = await onPage(page, 'user/userset')
  // After a release the scripts of the old one may be gone, and this answer imitates that.
  await page.route('**/accountset*.js', route => route.fulfill({ status: 404 }))
  await settings.getByRole('button', { name: '账号与安全' }).tap()
  await page.getByText('页面没有打开').first().waitFor()
  // The start page now names a different script, which is what a new release looks like from
  // outside.
  await page.route(/:\d+\/$/, route => route.fulfill({ body: '<div id="app"></div><script src="/assets/next.js">' }))
  // The block is lifted only when the page navigates. A retry that just asked for the same script
  // again would still fail.
  page.once('framenavigated', () => page.unroute('**/accountset*.js'))
  await page.getByRole('button', { name: '重试' }).tap()
  await page.getByText('修改密码').first().waitFor()
})
