/*
 * Checks what comes up over the home page: the scanner, a shop shared through the clipboard,
 * search tips, the hint for a city without shops, and the message for a position that can't be
 * had. `setHidden` plays leaving the app and coming back, which is when the home looks at the
 * clipboard and the chosen city. The phones start without a login, so some paths lead over the
 * login page. Codes and shops come from the desk and the backend's own data, not from copies kept
 * here.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { shops } from '../backend/world/shops'
import { login, onPage, setHidden, startApp, topPage } from './app'

const { origin, usedPhone, desk } = await startApp()

async function openHome(page: Page) {
  await page.goto('/pages/index/main')
  return onPage(page, 'index/main')
}

/**
 * `scanner` is a locator and opens nothing by itself; `enter` opens the dialog, so it needs the
 * home on top and no scanner open yet.
 */
function scannerOf(page: Page) {
  const scanner = page.getByRole('dialog', { name: '扫一扫' })
  const openScanner = () => topPage(page).getByRole('button', { name: '扫一扫' }).tap()
  const enter = async (code: string) => {
    await openScanner()
    await scanner.getByRole('button', { name: '输入编码' }).tap()
    await scanner.getByRole('textbox').fill(code)
    await scanner.getByRole('button', { name: '确定' }).tap()
  }
  return { scanner, openScanner, enter }
}

test('the codes of the desk lead on, typed or from the album, and a visitor over the login', async () => {
  const page = await usedPhone()
  await openHome(page)
  const { scanner, openScanner, enter } = scannerOf(page)

  await openScanner()
  await scanner.waitFor()
  // Going back closes the scanner only, and the home stays for the next step.
  await page.goBack()
  await scanner.waitFor({ state: 'detached' })

  // The desk lists sample codes under this title, and the id of a row is the code itself.
  const codes = (await desk()).find(({ title }) => title === '扫一扫样码')!.rows.map(({ id }) => id)
  const quickWash = codes.find(code => code.includes('payquick'))!
  // Nobody is logged in yet, so the code leads to the login first and to the payment page after
  // it. The later codes in this test need no login any more.
  await enter(quickWash)
  await login(page, '13800138000', 'demo2024')
  await onPage(page, 'shop/payquick')
  await page.goBack()

  await enter('activity:90001')
  await page.getByText('核销成功').first().waitFor()
  await page.getByRole('button', { name: '知道了' }).tap()
  // The code was used up a moment ago, so the same text is now refused.
  await enter('activity:90001')
  await page.getByText('该活动码无效或已核销').first().waitFor()

  // The server draws the same code as a picture, and choosing that from the album must lead to the
  // same page as typing it.
  const picture = await fetch(`${origin}/pictures/code.gif?text=${encodeURIComponent(quickWash)}`)
  await openScanner()
  const chooser = page.waitForEvent('filechooser')
  await scanner.getByRole('button', { name: '相册' }).tap()
  await (
    await chooser
  ).setFiles({ name: 'code.gif', mimeType: 'image/gif', buffer: Buffer.from(await picture.arrayBuffer()) })
  await onPage(page, 'shop/payquick')
  // The shop's id is what follows the equals sign in the code.
  expect(new URL(page.url()).searchParams.get('storeid')).toBe(quickWash.split('=')[1])
  await page.goBack()

  const order = codes.find(code => code.startsWith('order:'))!
  await enter(order)
  await onPage(page, 'order/payment')
  // Cuts off `order:` in front, six characters, and two at the end: `order:202612050041_1` becomes
  // `202612050041`.
  expect(new URL(page.url()).searchParams.get('order_id')).toBe(order.slice(6, -2))
})

test('a shared shop on the clipboard shows as a card, once; other texts stay there', async () => {
  const page = await usedPhone()
  await openHome(page)
  const copied = () => page.evaluate(() => navigator.clipboard.readText())
  // The text is written while the app counts as hidden, as if it had been copied elsewhere, and is
  // there when the app comes to the front.
  const returnWith = async (text: string) => {
    await setHidden(page, true)
    await page.evaluate(words => navigator.clipboard.writeText(words), text)
    await setHidden(page, false)
  }
  const { id, name } = shops[1]!.store
  // Without an answer it isn't lost: the next return asks again
  await page.route('**/store/user/info', route => route.abort())
  // Set up before the return, so that the failing request can't slip by. Only after it has failed
  // is the route lifted and the second return made.
  const unanswered = page.waitForEvent('requestfailed', request => request.url().endsWith('/store/user/info'))
  await returnWith(`${origin}/web/download_new/?storeId=${id}`)
  await unanswered
  await page.unroute('**/store/user/info')
  await setHidden(page, true)
  await setHidden(page, false)
  const card = page.getByRole('dialog').filter({ hasText: '您的好友给您分享了一个店铺' })
  await card.getByText(name).first().waitFor()
  // Taking the link off the clipboard is what keeps the card from showing again at the next
  // return.
  expect(await copied()).toBe('')
  await card.getByRole('button', { name: '进入店铺' }).tap()
  await onPage(page, 'shop/shopdetail')
  await page.goBack()
  await onPage(page, 'index/main')
  await card.waitFor({ state: 'detached' })
  await returnWith('2025120141')
  // Gives the app time to look at the clipboard. Without the pause the check could pass before
  // anything had a chance to remove the text.
  await page.waitForTimeout(300)
  expect(await copied()).toBe('2025120141')

  await scannerOf(page).enter('order:202612050041_1') // a visitor can't pay
  await onPage(page, 'login/index')
})

test('the home offers tips where there are shops, and other places where there are none', async () => {
  const page = await usedPhone()
  // Runs before the page's own scripts at every load, so a stored choice about the tips can't keep
  // them from showing.
  await page.addInitScript(() => localStorage.removeItem('app.searchTipState'))
  await openHome(page)
  const tips = page.getByRole('region', { name: '热搜推荐' })
  await tips.getByRole('button', { name: '轮胎' }).tap()
  await tips.getByText('百川轮胎中心').tap()
  await onPage(page, 'shop/shopdetail')
  await page.goBack()
  await tips.getByRole('button', { name: '不再弹出' }).tap()
  await tips.waitFor({ state: 'detached' })

  // The city is changed behind the app's back; leaving and returning makes the home take it up and
  // find no shops there.
  await page.evaluate(() =>
    localStorage.setItem('app.choosecity', JSON.stringify({ region: '北京', centre: '116.4,39.9' })),
  )
  await setHidden(page, true)
  await setHidden(page, false)
  await page.getByRole('button', { name: '前往推荐' }).waitFor()
  await page.goBack()
  const places = page.getByRole('dialog').filter({ hasText: '当前城市暂无门店' })
  await places.getByRole('listitem').filter({ hasText: '重庆市' }).getByRole('button').tap()
  await places.waitFor({ state: 'detached' })
  await page.getByRole('button', { name: '重庆' }).waitFor()
})

test('a link that the user has copied in the app is left for pasting', async () => {
  const page = await usedPhone()
  await page.goto(`/pages/shop/product/shopprolist?shopid=${shops[1]!.store.id}`)
  const shelf = await onPage(page, 'shop/product/shopprolist')
  await shelf.getByText(shops[1]!.store.name).first().waitFor()
  await shelf.getByRole('button', { name: '分享' }).tap()
  await page.getByText('链接已复制').first().waitFor()
  await shelf.getByRole('button', { name: '返回' }).tap()
  const home = await onPage(page, 'index/main')
  await home.locator('.service').first().waitFor()
  // The address is of the same kind as the one that brings up a card above. Here the app itself
  // copied it, so returning must leave it on the clipboard.
  await setHidden(page, true)
  await setHidden(page, false)
  await page.waitForTimeout(300)
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('/download_new/?storeId=')
})

// In the browser's geolocation interface, 2 means that no position is available and 3 that the
// time ran out. They need different words.
test.each([
  [2, '定位服务未开启'],
  [3, '定位超时，请稍后再试'],
])('a position that the browser refuses with %s is told', async (code, words) => {
  const page = await usedPhone({ permissions: ['geolocation'] }) // what the last walk has copied would show first
  // Replaces the browser's function before the app loads, so that asking fails at once. The
  // function runs inside the page and can't see `code`, which is therefore handed over as an
  // argument.
  await page.addInitScript(error => {
    navigator.geolocation.getCurrentPosition = (_, failed) => failed!({ code: error } as GeolocationPositionError)
  }, code)
  const home = await openHome(page)
  await home.getByRole('button', { name: '去开启' }).tap()
  await page.getByText(words).first().waitFor()
})
