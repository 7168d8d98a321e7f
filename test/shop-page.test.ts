/*
 * Walks through the shop page in a browser: as a member who uses what it offers, as a visitor,
 * over shops in special states, on a broken network, with an advertisement and with finger
 * movements. The app is started once for the whole file and each test opens a phone of its own
 * against it, so what a member changes on the server outlasts the page. Taps are paired with a
 * wait for the words they should bring. Plain counts and attributes are read once, without
 * waiting, so they need such a wait before them.
 */
import { expect, test } from 'vitest'
import { loseAnswer, onPage, startApp, swipe, topPage } from './app'

const { usedPhone, memberPhone, desk } = await startApp()
/**
 * Pads the number to three digits behind a fixed prefix: 1 ends in 001, while 705 stays as it is.
 * The whole id is larger than a JavaScript number can hold exactly, so it has to remain text.
 */
const open = (shop: number) => `/pages/shop/shopdetail?id=1660000000000000${String(shop).padStart(3, '0')}`

test('a member claims a coupon, collects the shop, and reads its comments', async () => {
  const page = await memberPhone()
  await page.goto(open(1))
  await page.getByRole('heading', { name: '云杉美车养护中心' }).waitFor()
  await page.getByText('营业时间：08:30-21:00').first().waitFor()

  await page.getByRole('button', { name: '领取' }).first().tap()
  await page.getByText('领取成功').first().waitFor()
  // The claimed coupon's button now bears this label, and tapping it must bring a notice instead
  // of a second claim.
  await page.getByRole('button', { name: '已领' }).first().tap()
  await page.getByText('该优惠券已领取').first().waitFor()

  const heart = page.getByRole('button', { name: '收藏' })
  await heart.tap()
  await page.getByText('收藏成功').first().waitFor()
  // After a reload the page has nothing left in memory, so the claim and the pressed heart must
  // have been stored. Waiting for the coupon first matters, because the attribute is read just
  // once.
  await page.reload()
  await page.getByRole('button', { name: '已领' }).first().waitFor()
  expect(await heart.getAttribute('aria-pressed')).toBe('true')

  // Who gives it up there finds it gone from the list, whose own button would collect it again
  await page.goto('/pages/user/collection')
  // The locator is looked up afresh at each use, so it can be counted again after leaving the list
  // and coming back.
  const kept = page.locator('[data-page="user/collection"] .store', { hasText: '云杉美车养护中心' })
  await kept.getByText('云杉美车养护中心').tap()
  await onPage(page, 'shop/shopdetail')
  await loseAnswer(page, '**/user-collection/save')
  // Listening starts before the tap, or the failure could pass unnoticed. The second tap must
  // still end in giving the shop up, although the first one may already have done so on the
  // server.
  const lost = page.waitForEvent('requestfailed', request => request.url().endsWith('/user-collection/save'))
  await heart.tap()
  await lost
  await heart.tap()
  await page.getByText('取消收藏').first().waitFor()
  await page.goBack()
  await onPage(page, 'user/collection')
  await expect.poll(() => kept.count()).toBe(0)
  await page.reload()
  // Waits for some other collected shop, since a list that has not loaded yet would also count
  // zero.
  await page.locator('[data-page="user/collection"] .store').first().waitFor()
  expect(await kept.count()).toBe(0)
  await page.goForward()

  await page.getByRole('button', { name: '洗车(2)' }).tap()
  await expect.poll(() => page.locator('.offer-card').count()).toBe(2)

  await page.getByRole('button', { name: '查看更多评论' }).tap()
  await (await onPage(page, 'shop/shopevaluate')).getByText('全部48条').first().waitFor()
  await page.goBack()
  await onPage(page, 'shop/shopdetail')

  await page.getByRole('button', { name: '问题申报' }).tap()
  await page.getByRole('button', { name: '店铺地址不对' }).tap()
  await page.getByText('申报成功').first().waitFor()
  // The report is looked for in the whole state as text, so the place where it is kept doesn't
  // matter here.
  expect(JSON.stringify(await desk())).toContain('店铺地址不对')

  // Names match by part unless they are exact, and this word is also part of longer button names
  // such as the one that sends the form.
  await page.getByRole('button', { name: '预约', exact: true }).tap()
  const form = await onPage(page, 'shop/beginorder')
  // Stored values are JSON, hence the inner quotes. The time is the opening hour shown at the top
  // of the shop.
  expect(await page.evaluate(() => localStorage.getItem('app.shopstime'))).toBe('"08:30"')
  await form.getByRole('button', { name: '洗车' }).tap()
  await form.getByRole('button', { name: '预约时间' }).tap()
  const times = await onPage(page, 'shop/package/subscribetime')
  // The Swedish format writes year-month-day in local time, whereas an ISO string would give the
  // UTC date, which can be a day off.
  const tomorrow = new Date(Date.now() + 86_400_000).toLocaleDateString('sv')
  await times.getByLabel(tomorrow).tap()
  await times.getByRole('radio', { name: '10:00-12:00' }).tap()
  await times.getByRole('button', { name: '确定' }).tap()
  await onPage(page, 'shop/beginorder')
  await form.getByRole('button', { name: '立即预约' }).tap()
  await onPage(page, 'order/subscribelist')
  // One step back from the list of bookings reaches the shop, so the form must no longer lie
  // between them.
  await page.goBack()
  const shop = await onPage(page, 'shop/shopdetail')
  await shop.getByText(`当前您已预约${tomorrow} 10:00:00-12:00:00`).first().waitFor()
})

test('a visitor may look, call and share, but not claim, book or ask', async () => {
  const page = await usedPhone()
  await page.goto(open(1))
  for (const name of ['领取', '收藏', '预约', '咨询']) {
    await page.getByRole('button', { name }).first().tap()
    await onPage(page, 'login/index')
    await page.goBack()
    await onPage(page, 'shop/shopdetail')
  }
  await page.getByRole('button', { name: '电话' }).tap()
  await page
    .getByText(/^拨打028-/)
    .first()
    .waitFor()
  await page.getByRole('button', { name: '取消' }).tap()

  await page.getByRole('button', { name: '分享' }).tap()
  await page.getByText('链接已复制').first().waitFor()
  // The copied text ends in the link, which the pattern takes up to the last character. The first
  // element of the match is the whole match and is skipped.
  const [, link] = (await page.evaluate(() => navigator.clipboard.readText())).match(/(http\S+)$/)!
  await page.goto(link!)
  await page.getByRole('heading', { name: '云杉美车养护中心' }).waitFor()
})

test('a resting, a new and a closed-down shop each say so', async () => {
  const page = await memberPhone()
  await page.goto(open(3))
  await page.getByText('店铺休息中').first().waitFor()
  // The words about the rest have appeared by now, so a count of zero means the button is left out
  // and not merely late.
  expect(await page.getByRole('button', { name: '咨询' }).count()).toBe(0)

  await page.goto(open(5))
  await page.getByText('店铺还没人评论哦~').first().waitFor()
  expect(await page.getByText('门店环境').count()).toBe(0)

  await page.goto(open(705))
  await page.getByText('该店铺已注销').first().waitFor()
  await page.getByRole('button', { name: '退出' }).tap()
  await onPage(page, 'index/main')
})

test('what a poor network holds back can be tried again', async () => {
  const page = await usedPhone()
  // Without the distance the page as a whole fails. The services are blocked before the retry, so
  // the second try brings the shop but leaves that one section with a retry of its own.
  await page.route('**/info-distance*', route => route.abort())
  await page.goto(open(1))
  await topPage(page).getByText('网络不给力，请稍后再试').first().waitFor()
  await page.unroute('**/info-distance*')
  const services = /service-info\/list\b/
  await page.route(services, route => route.abort())
  await page.getByRole('button', { name: '重试' }).tap()
  await page.getByRole('heading', { name: '云杉美车养护中心' }).waitFor()
  const offers = page.locator('section', { hasText: '全部单项' })
  await offers.getByRole('button', { name: '重试' }).waitFor()
  await page.unroute(services)
  await offers.getByRole('button', { name: '重试' }).tap()
  await offers.getByText('全部单项(18)').first().waitFor()

  // The chip keeps to the services that show.
  await page.route('**/listType*', route => route.abort())
  await page.getByRole('button', { name: '洗车(2)' }).tap()
  await page.getByRole('status').getByText('网络不给力').first().waitFor()
  // The chosen type could not be read, so the mark stays on the full list that is still on
  // display.
  await page.locator('[aria-current]', { hasText: '全部单项' }).waitFor()

  // The articles come as a script of their own, fetched when they are asked for. Blocking it
  // therefore shows only after the tap, and the retry has to fetch it again.
  await page.route('**/ShopArticles*.js', route => route.abort())
  await page.getByRole('button', { name: '门店文章' }).tap()
  await page.getByRole('button', { name: '重试' }).waitFor()
  await page.unroute('**/ShopArticles*.js')
  await page.getByRole('button', { name: '重试' }).tap()
  await page.getByRole('button', { name: '查看更多文章' }).waitFor()
})

test('the page with an advertisement loses it to a complaint', async () => {
  const page = await memberPhone()
  await page.goto(open(1).replace('shopdetail', 'newshopdetail'))
  const ad = page.locator('.ad', { hasText: '雨季出行' })
  await ad.getByRole('button', { name: '不喜欢' }).tap()
  await expect.poll(() => ad.locator('video').count()).toBe(0) // its cover stands there meanwhile
  // Going back closes what the button opened but stays on the page, so the video returns to its
  // place.
  await page.goBack()
  await ad.locator('video').waitFor()
  await ad.getByRole('button', { name: '雨季出行' }).tap()
  await onPage(page, 'active/advertview')
  await page.goBack()
  await ad.getByRole('button', { name: '不喜欢' }).tap()
  await page.getByRole('button', { name: '投诉该广告' }).tap()
  await page.getByRole('button', { name: '标题夸张' }).tap()
  await page.getByText('取消推荐成功').first().waitFor()
  expect(await ad.count()).toBe(0)
})

test('a finger that scrolls the page aslant leaves the pictures of the shop; one that goes sideways turns them', async () => {
  const page = await usedPhone()
  await page.goto(open(1))
  const picture = (text: string) => page.getByText(text, { exact: true }).first()
  await picture('1/3').waitFor()
  // The finger moves 100 pixels to the left but 140 up, so the upward part wins: the page scrolls
  // and the first picture stays. The later swipe goes 200 to the left and not at all up or down,
  // which turns to the second.
  await swipe(page, [300, 210], [200, 70])
  await expect.poll(() => topPage(page).evaluate(box => box.scrollTop)).toBeGreaterThan(0)
  expect(await picture('1/3').count()).toBe(1)

  // Brings the page back to its top, where the pictures lie under the second swipe.
  await page.reload()
  await picture('1/3').waitFor()
  await swipe(page, [300, 120], [100, 120])
  await picture('2/3').waitFor()
})
