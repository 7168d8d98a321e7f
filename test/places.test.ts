/*
 * Follows three ways to a shop: by a searched word, by the chosen city, and by a pin on the map.
 * Each test starts on a used phone and checks what is kept on the way back or after a reload. The
 * map test takes its shop from the backend's own data, so that it can work out where the pin must
 * lie.
 */
import { expect, test } from 'vitest'
import { shops } from '../backend/world/shops'
import { onPage, startApp } from './app'

const { usedPhone } = await startApp()

test('a word leads to a shop and back', async () => {
  const page = await usedPhone()
  await page.goto('/pages/search/mainsearch')
  const search = await onPage(page, 'search/mainsearch')
  await search.getByRole('button', { name: '搜索', exact: true }).tap()
  await page.getByText('店铺名称不能为空').first().waitFor()
  await page.getByRole('button', { name: '确定' }).tap()
  await search.getByRole('button', { name: '镀晶' }).tap()
  let results = await onPage(page, 'shop/selectshoplist')
  await results.getByText('推荐项目好店').first().waitFor()

  const field = results.getByPlaceholder('请输入关键字搜索店铺')
  await field.fill('没有这家店')
  await field.press('Enter')
  await results.getByText('没有搜索到你想要的内容，换个关键词试试').first().waitFor()
  await field.fill('云杉')
  await field.press('Enter')
  await results.getByText('没有更多了').first().waitFor() // too short a list to be scrolled to its end
  await results.locator('.store').getByText('云杉美车养护中心').tap()
  await onPage(page, 'shop/shopdetail')
  await page.goBack()
  results = await onPage(page, 'shop/selectshoplist')
  // Coming back must show the list of the last search, the one shop found, and not the longer list
  // the page first opened with.
  expect(await results.locator('.store').count()).toBe(1)

  await page.goBack()
  await onPage(page, 'search/mainsearch')
  const history = search.locator('section', { hasText: '历史搜索' })
  // Just the word tapped on the search page is remembered. The empty search and the two words
  // typed above the results leave nothing here.
  expect(await history.locator('.box').allTextContents()).toEqual(['镀晶'])
  await history.getByLabel('清空历史搜索').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await history.waitFor({ state: 'detached' })
})

test('the lists follow to another city once its district is chosen', async () => {
  const page = await usedPhone()
  const firstShop = async () => {
    await page.goto('/pages/shop/selectshoplist?message=洗车')
    return (await onPage(page, 'shop/selectshoplist')).locator('.store').first().textContent()
  }
  const chooseCity = async () => {
    await page.goto('/pages/function/citychoose')
    await (await onPage(page, 'function/citychoose')).getByRole('button', { name: '重庆' }).first().tap()
    return onPage(page, 'function/nextcitychoose')
  }
  // A city without a district changes nothing yet: after going back, the list still starts with a
  // shop from elsewhere.
  await chooseCity()
  await page.goBack()
  expect(await firstShop()).not.toContain('渝中区')
  const districts = await chooseCity()
  // The district page must still know its city after a reload.
  await page.reload()
  await districts.getByText('重庆市_渝中区').tap()
  await onPage(page, 'index/main')
  expect(await firstShop()).toContain('渝中区')
})

test('a pin among hundreds opens its shop', async () => {
  const page = await usedPhone()
  const { store } = shops[200]!
  const east = 0.005 // the map's middle lies so far beside the shop
  // Runs before the page's own scripts, so the map already finds this position when it starts.
  await page.addInitScript(
    ([latitude, longitude]) => {
      localStorage.setItem('app.latitude', String(latitude))
      localStorage.setItem('app.longitude', String(longitude))
    },
    [store.latitude, store.longitude + east],
  )
  await page.goto('/pages/index/point')
  const map = (await onPage(page, 'index/point')).locator('.map')
  await map.locator('canvas').waitFor() // the pins are on it
  await page.locator('.points-waiting').waitFor({ state: 'detached' })
  const { width, height } = (await map.boundingBox())!
  // The world is 256 * 2^13 = 2,097,152 points wide for 360 degrees, about 5825 a degree. The
  // shift of 0.005 is thus some 29 points. The middle lies east of the shop, so the tap goes 29
  // points to the left, and 12 up from the shop's own latitude.
  const pointsADegree = (256 * 2 ** 13) / 360
  await map.tap({ position: { x: width / 2 - east * pointsADegree, y: height / 2 - 12 } })
  await onPage(page, 'shop/shopdetail')
  expect(new URL(page.url()).searchParams.get('id')).toBe(store.id)
})
