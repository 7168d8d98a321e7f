/*
 * Checks the lists built from shop cards: the shops of a city, the newly joined ones and a
 * member's past maintenance. The city comes from the address in the first two tests and from local
 * storage in the third. Small helpers work on the topmost page, so cards of a page that lies
 * beneath are not counted. The first test also records the requests, to prove what was asked for
 * and how often.
 */
import { expect, test } from 'vitest'
import type { Page } from 'playwright-core'
import { onPage, startApp, swipe, topPage } from './app'

const { usedPhone, memberPhone } = await startApp()

const inChengdu = '/pages/shop/shoplist?city=成都&latitude=30.5702&longitude=104.0622'
const cards = (page: Page) => topPage(page).locator('.store')
/**
 * The function runs in the browser and can't see the variables of the test, so the position is
 * handed over as an argument.
 */
const scroll = (page: Page, to: number) => topPage(page).evaluate((box, top) => box.scrollTo(0, top), to)
const pullDown = (page: Page) => swipe(page, [200, 300], [200, 600])

test('the shops of a city by type and sort, and back to the place where one left the list', async () => {
  const page = await usedPhone()
  const asked: string[] = []
  // Must listen before the page opens, or the first request is missed. An entry holds the last
  // part of the path, the city, the page and the type, or the model where no type is sent. The
  // field named pageSize carries the page number: 1 at first, then 2 for the next cards.
  page.on('request', request => {
    const { pathname, searchParams } = new URL(request.url())
    if (!pathname.includes('/store/user/') || pathname.endsWith('selectQuality')) return
    const { city, pageSize, type, model } = Object.fromEntries(searchParams)
    asked.push([pathname.split('/').pop(), city, pageSize, type ?? model].join(' '))
  })
  await page.goto(inChengdu)
  await page.getByRole('heading', { name: '全部门店【成都】' }).waitFor()
  await cards(page).nth(9).waitFor()
  await page.getByRole('button', { name: '综合排序' }).tap()
  await page.getByRole('button', { name: '修理厂' }).tap()
  await page.getByRole('heading', { name: '修理厂【成都】' }).waitFor()
  await page.getByRole('button', { name: '车型优先' }).tap()
  await cards(page).nth(19).waitFor() // the next page joins while one still reads the first
  // The spaces around the 1 pick out first pages. Opening the list and the three choices give
  // exactly one request each, in this order, and the chosen type 4 survives the change of sorting.
  expect(asked.filter(one => one.includes(' 1 '))).toEqual([
    'list-all 成都 1 false',
    'comprehensive-all 成都 1 0',
    'comprehensive-all 成都 1 4',
    'list-type 成都 1 4',
  ])
  expect(asked).toContain('list-type 成都 2 4')

  await scroll(page, 2500)
  const name = cards(page).nth(11).locator('.title')
  await name.scrollIntoViewIfNeeded()
  // The box is measured against the window, so an equal box later means that the list stands where
  // it was left, with the same cards above.
  const before = await name.boundingBox()
  await name.tap()
  await onPage(page, 'shop/shopdetail')
  // Both kinds of list request begin this way, while the sorted ones begin differently and are not
  // counted.
  const lists = () => asked.filter(one => one.startsWith('list-')).length
  const known = lists()
  await topPage(page).locator('.detail-part').first().waitFor()
  expect(lists()).toBe(known) // the list doesn't go on while the shop lies over it
  await page.goBack()
  await onPage(page, 'shop/shoplist')
  expect(await name.boundingBox()).toEqual(before)
  // Another type begins at its top.
  await page.getByRole('button', { name: '快修门店' }).tap()
  await expect.poll(() => topPage(page).evaluate(box => box.scrollTop)).toBe(0)
  // The last type stays in sight once chosen.
  const last = page.getByRole('button', { name: '专修厂' })
  await last.tap()
  await page.getByRole('heading', { name: '专修厂【成都】' }).waitFor()
  await page.waitForTimeout(500) // the row glides
  const { x, width } = (await last.boundingBox())!
  // Left edge plus width is the right edge: a button at 300 that is 80 wide ends at 380 and
  // passes.
  expect(x + width).toBeLessThan(390)
})

test('advertisements come with a pull-down, and one that is not wanted leaves its place empty', async () => {
  const page = await usedPhone()
  await page.goto(inChengdu)
  await cards(page).nth(9).waitFor()
  const ads = topPage(page).locator('.ad')
  expect(await ads.count()).toBe(0)
  await pullDown(page)
  // The advertisements are told apart by their text below, so the unwanted one must differ from
  // the others in it.
  await expect.poll(() => ads.count()).toBeGreaterThan(1)
  const unwanted = await ads.first().textContent()
  await page.getByLabel('不喜欢').first().tap()
  await page.getByText('选择的理由').tap()
  // Returns from the reasons to the choices before, where the complaint is offered.
  await page.getByText('返回').tap()
  await page.getByText('投诉该广告').tap()
  await page.getByText('标题夸张').tap()
  await page.getByText('取消推荐成功').first().waitFor()
  expect(await ads.allTextContents()).not.toContain(unwanted)
})

test('a city without new shops turns to those nearby, then rests', async () => {
  const page = await usedPhone()
  // Runs before the scripts of the page, so the app finds this city at its start.
  await page.addInitScript(() => localStorage.setItem('app.thiscity', '"拉萨"'))
  await page.goto('/pages/shop/newshoplist')
  await page.getByText('暂无区域新入驻').first().waitFor()
  await topPage(page).locator('[aria-current]', { hasText: '附近入驻' }).waitFor()
})

test('past maintenance leads to the shop and to its last order', async () => {
  const page = await memberPhone()
  await page.goto('/pages/user/HistoricalRecord/HistoricalRecord')
  const first = cards(page).first()
  await first
    .getByText(/最近一次的维保时间:\d{4}-\d\d-\d\d$/)
    .first()
    .waitFor()
  await first.getByRole('button', { name: '查看订单' }).tap()
  await onPage(page, 'order/orderdetail')
  expect(new URL(page.url()).searchParams.get('state')).toBe('history')
  await page.goBack()
  await first.locator('.title').tap()
  await onPage(page, 'shop/shopdetail')
  await page.goBack()
  await scroll(page, 99_999)
  await cards(page).nth(10).waitFor()
  // The position is cut off at the end of the list, so asking for the same end twice may move
  // nothing. Going to the top first makes the next call a real scroll, which reaches the end of
  // the list.
  await scroll(page, 0)
  await scroll(page, 99_999)
  await page.getByText('暂无更多维保单！').first().waitFor()
})
