/*
 * Drives the picture viewer with raw touch points, which Playwright's own touchscreen cannot do
 * beyond a tap. A double click on the second picture opens the viewer there, and swipes, a pinch,
 * a turn, a download and a closing tap follow on that one page, each starting from the state the
 * last one left.
 */
import { expect, test } from 'vitest'
import { startApp } from './app'

const { usedPhone } = await startApp()

test('pictures are swiped, pinched, turned and saved', async () => {
  const page = await usedPhone()
  const fingers = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...x: number[]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints: x.map((at, id) => ({ x: at, y: 400, id })) })
  const drag = async (from: number[], to: number[]) => {
    await touch('touchStart', ...from)
    // Both fingers move in the same steps. The touchEnd after them carries no points, which tells
    // the browser that all fingers are lifted.
    for (const part of [0.3, 0.6, 1]) await touch('touchMove', ...from.map((x, k) => x + (to[k]! - x) * part))
    await touch('touchEnd')
  }

  await page.goto('/pages/shop/shopevaluate?shop_id=1660000000000000001')
  await page.getByAltText('图片2').first().dblclick()
  await page.getByText('2 / 3').first().waitFor()
  await drag([300], [100])
  await page.getByText('3 / 3').first().waitFor()
  await drag([300], [100]) // nothing follows the last one
  await page.getByText('3 / 3').first().waitFor()

  const picture = page.locator('.viewer img').last()
  // The gap grows from 30 to 210 pixels, seven times, so the scale has to stop at its limit.
  await drag([180, 210], [90, 300])
  expect(await picture.getAttribute('style')).toMatch(/scale\(4\)/) // at most
  await page.getByRole('button', { name: '旋转' }).tap()
  await expect.poll(() => picture.getAttribute('style')).toContain('rotate(90deg)')
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: '保存' }).tap()
  await download
  await page.getByText('已保存至相册').first().waitFor()
  await page.touchscreen.tap(200, 300)
  await page.getByText('3 / 3').first().waitFor({ state: 'detached' })
})
