/*
 * Walks through the coupon centre and a hosted activity page, as a member and as a visitor. The
 * back end is this file's own and keeps each claim, so a coupon taken in the first test stays
 * taken for the later ones.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { onPage, startApp, topPage } from './app'

const { memberPhone, usedPhone } = await startApp()
/**
 * `exact` counts for plain names only; Playwright ignores it for a pattern.
 */
const button = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name, exact: true })
const hosted = (page: Page) => topPage(page).frameLocator('iframe')

test('a coupon is chosen by its kind, claimed once, and marked in every list', async () => {
  const page = await memberPhone('13900139000')
  const asked: string[] = []
  page.on('request', request => {
    const { pathname, searchParams } = new URL(request.url())
    if (pathname.includes('/coupons/center/')) asked.push(`${pathname.split('/').pop()} ${searchParams.get('type')}`)
  })
  await page.goto('/pages/active/activecenter/centerindex')
  const centre = await onPage(page, 'active/activecenter/centerindex')
  await centre.getByText('距离定位').first().waitFor()
  // Sorted, since the three requests may leave in any order; "null" stands for a request without a
  // type.
  expect(asked.toSorted()).toEqual(['largeMoney null', 'listAll null', 'newest null'])

  await button(page, '全部券').tap()
  await page.getByRole('button', { name: '保养券', exact: true }).tap()
  await button(page, '保养券').waitFor()
  expect(asked.at(-1)).toBe('listType 保养')
  const [shop] = await centre.locator('.coupon b.one-line').allTextContents()
  await button(page, '立即领取').first().dblclick()
  await page.getByText('领取成功').first().waitFor()
  // Looked up anew at each wait, so the same line serves the next page, too.
  const taken = topPage(page).locator('.coupon', { hasText: shop! }).getByText('已领取')
  await taken.waitFor()
  await button(page, /^全部优惠券/).tap()
  await onPage(page, 'active/activecenter/couponPage')
  await taken.waitFor()
  // What is claimed here shows below, too
  const marks = () => page.locator('.turning-pages').getByText('已领取').count()
  const before = await marks()
  await button(page, '立即领取').first().tap()
  // Polled because `count` doesn't wait, and compared with the earlier number because coupons may
  // be marked already.
  await expect.poll(marks).toBeGreaterThan(before)
})

test('a visitor is led to the login before a claim', async () => {
  const page = await usedPhone()
  await page.goto('/pages/active/activecenter/centerindex')
  await button(page, '立即领取').first().tap()
  await onPage(page, 'login/index')
})

test('services show although the phone keeps its place to itself', async () => {
  // The empty list replaces the default permissions, geolocation among them.
  const page = await usedPhone({ permissions: [] })
  await page.goto('/pages/active/activecenter/centerindex?type=1')
  await topPage(page).getByText('未获取到定位').waitFor()
  await topPage(page).getByText('精致洗车').first().waitFor()
})

test('nobody leaves a hosted page by accident while writing in it', async () => {
  const page = await memberPhone()
  await page.goto('/pages/webVue/allActivity?type=5')
  await hosted(page).getByPlaceholder('门店名称').waitFor()
  // Left running on purpose: the message comes only after the typing below. Going back before it
  // has arrived could leave the page without the question.
  const told = page.evaluate(() => new Promise(done => addEventListener('message', () => done(true), { once: true })))
  await hosted(page).getByPlaceholder('门店名称').fill('云杉')
  await told
  await page.goBack()
  await page.getByText('确定退出编辑？').first().waitFor()
  await page.getByRole('button', { name: '取消' }).tap()
  // Cancelling must keep the page open and the question armed, so the second step back asks again.
  await page.goBack()
  await page.getByRole('button', { name: '确定' }).tap()
  await onPage(page, 'index/main')
})
