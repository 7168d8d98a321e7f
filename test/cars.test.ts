/*
 * Follows cars from the first photo of their papers to their service in a shop. The first test
 * signs a new member in and fills the garage up to its limit of five, then changes the default car
 * and deletes one. The second edits a car that is already bound, with a photo that yields little
 * and an answer that gets lost. The third watches the card of a car in service change when the
 * shop finishes its work.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { loseAnswer, onPage, said, startApp, topPage, upload } from './app'

const { usedPhone, memberPhone, press } = await startApp()

/** Taps the cell, then the keys. */
async function typePlate(page: Page, cell: number, keys: string) {
  await page.getByLabel(`车牌第${cell}位`).tap()
  for (const key of keys) await page.getByRole('button', { name: key, exact: true }).tap()
}

test('a new member fills the garage', async () => {
  const page = await usedPhone()
  await page.addInitScript(() => localStorage.setItem('app.readProtocol_login', 'true'))
  await page.goto('/pages/user/addcar')
  await page.getByRole('button', { name: '添加我的爱车' }).tap()
  await onPage(page, 'login/index')
  await page.getByLabel('手机号').fill('13900139000')
  await page.getByLabel('密码', { exact: true }).fill('demo2024')
  await page.getByRole('checkbox').locator('svg').tap()
  await page.getByRole('button', { name: '登录' }).tap()
  await onPage(page, 'user/addcar')
  await page.getByRole('button', { name: '添加我的爱车' }).tap()
  const form = await onPage(page, 'user/editcar')

  // A photo that can't be read changes nothing.
  await press('行驶证识别', 'mode', '改为模糊')
  await upload(page, '请上传证件图片')
  await said(page, '识别失败！')
  await press('行驶证识别', 'mode', '改为清晰')
  await upload(page, '请上传证件图片')
  const bind = form.getByRole('button', { name: '绑定车辆信息' })
  await bind.waitFor()
  expect(await form.getByLabel('车主姓名').inputValue()).toBe('周骁')

  await form.getByRole('button', { name: '选择车辆品牌' }).tap()
  await onPage(page, 'user/cartype/choosetype')
  await page.getByRole('button', { name: '大众' }).tap()
  await page.getByRole('button', { name: '1.5L' }).first().tap()
  await onPage(page, 'user/editcar')
  await form.getByText('上汽大众 朗逸 1.5L').first().waitFor()

  const vin = await form.getByLabel('车架号').inputValue()
  // One character short, so the form must refuse it on the spot. The full number is put back
  // afterwards, since the later attempts need a valid form.
  await form.getByLabel('车架号').fill(vin.slice(1))
  await bind.tap()
  await form.getByText('请输入正确的车架号').first().waitFor()
  await form.getByLabel('车架号').fill(vin)

  // Somebody else's plate is refused, and the form keeps what it holds.
  await typePlate(page, 1, '川A8K62P')
  await page.goBack() // closes the keyboard, which waits for an eighth character
  await bind.tap()
  await said(page, '该车牌已被其他用户绑定')
  // Typing goes on from the seventh cell: Q replaces the P of 川A8K62P and D fills the eighth,
  // which makes 川A8K62QD. With eight characters the keyboard needs no goBack to close.
  await typePlate(page, 7, 'QD')
  let sent = 0
  // The boolean becomes 1 or 0, so `sent` counts the insert requests. It starts after the refused
  // attempt, and the double tap that follows may add one at most.
  page.on('request', request => (sent += Number(request.url().endsWith('/insertCar'))))
  await bind.dblclick()
  const garage = await onPage(page, 'user/addcar')
  await garage.getByText('川A8K62QD').first().waitFor()
  await garage
    .getByText(/上汽大众 朗逸 1.5L 20\d\d款/)
    .first()
    .waitFor()
  expect(sent).toBe(1)
  // The plate showing in the garage doesn't prove that the stored user data has caught up, so the
  // storage is polled by itself.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('app.userInfoLine'))).toContain('川A8K62QD')

  const cars = garage.locator('.garage-car')
  // One car is bound already, so the rounds bring the garage to 2, 3, 4 and 5. Waiting for the
  // count keeps a round from starting on an old list. The tap after the loop asks for a sixth car
  // and is refused.
  for (let count = 2; count <= 5; count++) {
    await page.getByRole('button', { name: '添加我的爱车' }).tap()
    await onPage(page, 'user/editcar')
    await upload(page, '请上传证件图片')
    await topPage(page).getByRole('button', { name: '绑定车辆信息' }).tap()
    await onPage(page, 'user/addcar')
    await expect.poll(() => cars.count()).toBe(count)
  }
  await page.getByRole('button', { name: '添加我的爱车' }).tap()
  await said(page, '最多只能添加五个车辆')

  // Another default car, then one less.
  const plate = await cars.nth(2).locator('b').first().innerText()
  await cars.nth(2).getByRole('button', { name: '默认' }).tap()
  await expect.poll(() => garage.locator('.chosen b').first().innerText()).toBe(plate)
  await cars.first().locator('header').tap()
  await page.getByRole('button', { name: '删除车辆' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect.poll(() => cars.count()).toBe(4)
})

test('a bound car keeps its model, and what a photo lacks', async () => {
  const page = await memberPhone()
  await page.goto('/pages/user/addcar')
  await page.getByRole('button', { name: '编辑' }).first().tap()
  const form = await onPage(page, 'user/editcar')
  await form.getByText('大众 朗逸 1.5L').tap()
  await said(page, '已绑定的车辆无法修改车辆品牌及型号')
  const before = await form.getByLabel('发动机号').inputValue()
  // The recognised data is a JSON string inside the JSON reply, and it holds the plate alone. The
  // engine number is missing from it, so the form must keep the one it had.
  await page.route('**/ocrVehicleBaidu**', route =>
    route.fulfill({ json: { code: '00000', message: '', data: '{"number":"川A8K62X"}' } }),
  )
  await upload(page, '重新上传行驶证')
  await form.getByLabel('车牌第7位X').waitFor()
  expect(await form.getByLabel('发动机号').inputValue()).toBe(before)
  // The new plate arrives, its answer doesn't.
  await loseAnswer(page, '**/updateCar')
  await form.getByRole('button', { name: '修改车辆信息' }).tap()
  await said(page, '网络不给力')
  // The server already has 川A8K62X from the first attempt, so this one sends the car the plate it
  // now bears. That must not count as a plate taken by somebody.
  await form.getByRole('button', { name: '修改车辆信息' }).tap()
  await onPage(page, 'user/addcar')
  await page.getByText('川A8K62X').first().waitFor()
})

test('cars in service follow the shop', async () => {
  const page = await memberPhone()
  // The same id is registered as a device below. This test opens the service page directly, so the
  // home tab gets no chance to do it.
  await page.addInitScript(() => localStorage.setItem('app.pushClient', '"phone"'))
  await page.goto('/pages/user/car/carservice')
  const card = page.locator('.in-service', { hasText: '川A3M91T' })
  await card.getByText('6-车辆施工中').first().waitFor()
  await card
    .getByText(/剩余 0天1时/)
    .first()
    .waitFor()
  // As the home tab does
  await page.evaluate(async () => {
    // The token is stored as JSON and has to be parsed, or its quotes would end up in the header.
    const satoken = JSON.parse(localStorage.getItem('app.token')!) as string
    await fetch('/api/user-device/save', {
      method: 'POST',
      body: JSON.stringify({ token: 'phone' }),
      headers: { satoken },
    })
  })
  // Nothing reloads the page after this, so the card must move from step 6 to step 7 by itself.
  await press('维保工单', '川A3M91T', '施工完成')
  await card.getByText('7-待支付').first().waitFor()
  await card.locator('header').tap()
  await onPage(page, 'order/orderdetail')
})
