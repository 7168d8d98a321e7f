/*
 * Uses the app on a wide screen without touch, once with the keyboard alone and once with the
 * mouse. The first test follows the focus into a shop and its pop-up and back out, the second
 * drags the strip of nearby shops.
 */
import { expect, test } from 'vitest'
import { onPage, startApp } from './app'

const { usedPhone } = await startApp()
const laptop = () => usedPhone({ viewport: { width: 1280, height: 800 }, hasTouch: false, isMobile: false })

test('the keyboard alone opens a shop, stays in its pop-up, and comes back to where it was', async () => {
  const page = await laptop()
  await page.goto('/pages/index/main')
  const home = await onPage(page, 'index/main')
  await home.getByRole('button', { name: '门店', exact: true }).press('Enter')
  const card = home.locator('.store').first()
  await card.press('Enter')

  const shop = await onPage(page, 'shop/shopdetail')
  const more = shop.getByRole('button', { name: '详细信息' })
  await more.press('Enter')
  const popup = page.getByRole('dialog', { name: '门店信息' })
  const focused = popup.locator(':focus')
  await popup.waitFor()
  // The focus must stay inside the pop-up in both directions; the key is given as the message, so
  // a failure names it.
  for (const key of ['Tab', 'Tab', 'Tab', 'Shift+Tab', 'Shift+Tab']) {
    await page.keyboard.press(key)
    expect(await focused.count(), key).toBe(1)
  }
  await page.keyboard.press('Escape')
  await popup.waitFor({ state: 'detached' })
  expect(await more.evaluate(one => one === document.activeElement)).toBe(true)

  await shop.getByRole('button', { name: '返回' }).press('Enter')
  await onPage(page, 'index/main')
  await expect.poll(() => card.evaluate(one => one === document.activeElement)).toBe(true)
})

test('a mouse drags a strip, and opens nothing by that', async () => {
  const page = await laptop()
  const ready = page.waitForResponse(/\/assets\/mouse-/)
  await page.goto('/pages/index/main')
  const home = await onPage(page, 'index/main')
  // The script for the mouse is loaded separately, and dragging can't be tried before it is there.
  await ready
  await home.getByRole('button', { name: '门店', exact: true }).click()
  const shops = home.locator('.near')
  await shops.first().scrollIntoViewIfNeeded()
  const { x, y } = (await shops.nth(1).boundingBox())!
  // Pressed 90 pixels inside the second shop and drawn 250 to the left in ten small moves. The
  // shop has to end up over 200 pixels further left, and the home must still be on top.
  await page.mouse.move(x + 90, y + 90)
  await page.mouse.down()
  await page.mouse.move(x - 160, y + 90, { steps: 10 })
  await page.mouse.up()
  await expect.poll(async () => (await shops.nth(1).boundingBox())!.x).toBeLessThan(x - 200)
  await page.waitForTimeout(300)
  await onPage(page, 'index/main')
})
