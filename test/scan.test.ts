/*
 * Feeds the scanner on the home page with codes, typed in or read from a picture, and checks where
 * each one leads. The codes come from the app's own desk, so the expected ids are cut out of the
 * codes themselves.
 */
import { expect, test } from 'vitest'
import { onPage, startApp } from './app'

const { origin, usedPhone, desk } = await startApp()

test('the codes of the desk lead on, typed or from the album', async () => {
  const page = await usedPhone()
  await page.goto('/')
  await page.getByRole('button', { name: '跳过' }).tap()
  const home = await onPage(page, 'index/main')
  const scanner = page.getByRole('dialog', { name: '扫一扫' })
  const openScanner = () => home.getByRole('button', { name: '扫一扫' }).tap()
  // Starts from the home page with the scanner closed, so each use must first find its way back
  // there.
  const enter = async (code: string) => {
    await openScanner()
    await scanner.getByRole('button', { name: '输入编码' }).tap()
    await scanner.getByRole('textbox').fill(code)
    await scanner.getByRole('button', { name: '确定' }).tap()
  }

  await openScanner()
  await scanner.waitFor()
  // Going back closes just the scanner; the home page stays for the next step.
  await page.goBack()
  await scanner.waitFor({ state: 'detached' })

  await enter('activity:90001')
  await page.getByText('核销成功').waitFor()
  await page.getByRole('button', { name: '知道了' }).tap()
  // The same code again: it counts only once.
  await enter('activity:90001')
  await page.getByText('该活动码无效或已核销').waitFor()

  const codes = (await desk()).find(({ title }) => title === '扫一扫样码')!.rows.map(({ id }) => id)
  const quickWash = codes.find(code => code.includes('payquick'))!
  const picture = await fetch(`${origin}/pictures/code.gif?text=${encodeURIComponent(quickWash)}`)
  await openScanner()
  // Listening starts before the tap, or the event could be missed.
  const chooser = page.waitForEvent('filechooser')
  await scanner.getByRole('button', { name: '相册' }).tap()
  await (
    await chooser
  ).setFiles({ name: 'code.gif', mimeType: 'image/gif', buffer: Buffer.from(await picture.arrayBuffer()) })
  await onPage(page, 'shop/payquick')
  expect(new URL(page.url()).searchParams.get('storeid')).toBe(quickWash.split('=')[1])
  await page.goBack()

  const order = codes.find(code => code.startsWith('order:'))!
  await enter(order)
  await onPage(page, 'order/payment')
  // Drops the six characters of `order:` and the last two: `order:81234` would give `812`.
  expect(new URL(page.url()).searchParams.get('order_id')).toBe(order.slice(6, -2))
})
