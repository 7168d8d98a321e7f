/*
 * Drives a phone browser through a dispute over a number plate, from the first refusal to the
 * final binding. A member tries to bind a plate that another account holds, files an appeal that
 * gets turned down, files a second one that is approved, and then binds the plate. The steps build
 * on what the earlier ones left on the server, so their order matters. At the end the other
 * member's garage is opened to see that the plate has left it.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { fill, onPage, said, startApp, topPage, upload } from './app'

const { memberPhone, press } = await startApp()

async function typePlate(page: Page, plate: string) {
  await topPage(page).getByLabel('车牌第1位').tap()
  for (const key of plate) await page.getByRole('button', { name: key, exact: true }).tap()
  await page.goBack() // closes the keyboard, which waits for an eighth character
}

test("a plate in somebody else's garage is appealed for until it can be bound", async () => {
  const plate = '川A8K62P'
  const page = await memberPhone('13900139000')
  await page.goto('/pages/user/addcar')
  await page.getByRole('button', { name: '添加我的爱车' }).tap()
  const car = await onPage(page, 'user/editcar')
  await upload(page, '请上传证件图片')
  const bind = car.getByRole('button', { name: '绑定车辆信息' })
  await bind.waitFor()
  await typePlate(page, plate)
  await bind.tap()
  await said(page, '该车牌已被其他用户绑定')

  // Runs twice, from the car form and later from the list. Each run meets two refusals before it
  // succeeds: a phone number of ten digits, then a form that still lacks 行驶证图片.
  const appeal = async () => {
    const form = await onPage(page, 'user/questionappeal')
    const send = form.getByRole('button', { name: '提交申诉' })
    await fill(page, { 申报人姓名: '周骁', 联系电话: '1390013900', 请输入问题描述: '车是我的，一直在我名下。' })
    await send.tap()
    await said(page, '请填写正确的手机号码！')
    await fill(page, { 联系电话: '13900139000' })
    await typePlate(page, plate)
    await form.getByRole('button', { name: '申报原因' }).tap()
    await page.getByRole('button', { name: '车牌已被他人绑定' }).tap()
    await upload(page, '正面（国徽面）')
    await upload(page, '反面（人像面）')
    await send.tap()
    await said(page, '请填写完整的信息')
    await upload(page, '行驶证图片')
    // The picture has to be on show before the next tap, or the form might be sent while the
    // upload is still under way.
    await form.getByRole('button', { name: '行驶证图片' }).locator('img').waitFor()
    await send.tap()
    await said(page, '申诉成功')
  }
  await car.getByRole('button', { name: '问题申诉' }).tap()
  await appeal()
  await onPage(page, 'user/editcar')
  await press('车牌申诉', plate, '驳回')

  await page.goto('/pages/user/appeal/appeallist')
  const list = await onPage(page, 'user/appeal/appeallist')
  await list.getByText('未通过').first().waitFor()
  await list.getByText('行驶证照片不清晰').first().waitFor()
  await list.getByRole('button', { name: '问题申报' }).tap()
  await appeal()
  await list.getByText('审核中').first().waitFor()
  await press('车牌申诉', plate, '通过')
  // The open list still reads 审核中 although the appeal is decided by now. The new state is expected
  // after the way back from the record.
  await list.getByText('审核中').tap()
  const record = await onPage(page, 'user/appeal/appealinfo')
  await record.getByRole('button', { name: '反面（人像面）' }).tap()
  await page.getByText('1 / 1').first().waitFor()
  await page.goBack() // closes the picture alone
  await record.getByRole('button', { name: '返回' }).tap()
  await list.getByText('已通过').first().waitFor()

  await page.goto('/pages/user/editcar')
  await upload(page, '请上传证件图片')
  await typePlate(page, plate)
  // A locator is looked up anew at each use, so this one still works after the page loads in
  // between.
  await bind.tap()
  await said(page, '创建成功')
  const other = await memberPhone()
  await other.goto('/pages/user/addcar')
  // count() doesn't wait and would give 0 on a garage that is still loading, so another car must
  // be seen first.
  await other.getByText('川AD20618').first().waitFor()
  expect(await other.getByText(plate).count()).toBe(0)
})
