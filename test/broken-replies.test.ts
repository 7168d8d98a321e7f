/*
 * Gives the app replies it can't use, for one address at a time, and checks that the 重试 button
 * brings the content once the real server answers again. A second test slips dead entries in among
 * good ones in the shop lists and expects the good ones to be shown all the same.
 */
import { expect, test } from 'vitest'
import { startApp, topPage } from './app'
import { DecryptAes } from '@/wire/codecs'

const { origin, memberPhone } = await startApp()

const gateway = { contentType: 'text/html', body: '<html><body>502 Bad Gateway</body></html>' }
/**
 * The second kind has no status and so goes out as 200, which means the status alone can't give it
 * away. The last is a well-formed reply that holds null.
 */
const broken = {
  'an error': { status: 502, ...gateway },
  'a page': gateway,
  nothing: { body: '' },
  'no data': { json: { code: '00000', message: '', data: null } },
}

// What is broken, where it is missed, and what is there after another try. Only a list may have no data.
test.each<string[]>([
  ['a list', '**/userSelectQuickWash*', '/pages/order/quickorder', '创建时间', '暂时没有快洗订单'],
  ['a record', '**/info-distance*', '/pages/shop/shopdetail?id=1660000000000000001', '推崇信赖'],
  ['the AES key', '**/getAesKey', '/pages/order/quickorder', '创建时间'],
  ['the RSA key', '**/getSecretKey', '/pages/order/quickorder', '创建时间'],
  ['the cities', '**/city.json', '/pages/function/citychoose', '热门城市'],
])('%s: what came broken is there after another try', async (_, what, address, there, none) => {
  const page = await memberPhone()
  for (const [kind, reply] of Object.entries(broken)) {
    await page.route(what, route => route.fulfill(reply))
    await page.goto(address)
    // For a list, null data means an empty list, so its own text appears and no 重试 is needed. The
    // route stays in place here, which does no harm as long as 'no data' is the last kind.
    if (kind === 'no data' && none) {
      await page.getByText(none).first().waitFor()
      continue
    }
    const again = page.getByRole('button', { name: '重试' })
    await again.waitFor()
    await page.unroute(what)
    await again.tap()
    await topPage(page).getByText(there).first().waitFor()
  }
})

test('entries whose record has gone leave the others', async () => {
  const page = await memberPhone()
  const key = await (await fetch(`${origin}/api/getAesKey`, { method: 'POST' })).text()
  const lists = /\/store\/user\/(list-|selectQuality|nearby)/
  await page.route(lists, async route => {
    const reply = DecryptAes(await (await route.fetch()).text(), key) as { data: { list?: object[] } }
    // Two sorts of dead entry go in front: one whose store is null, and one that is null itself.
    // The changed reply then goes back as plain JSON, not encrypted again.
    reply.data.list?.unshift({ store: null, distance: 1 }, null!)
    await route.fulfill({ json: reply })
  })
  await page.goto('/pages/shop/shoplist')
  await page.locator('.store').nth(9).waitFor()
  await page.goto('/pages/index/main')
  await page.getByRole('button', { name: '门店', exact: true }).tap()
  await page.locator('.store').nth(9).waitFor()
  expect(await page.getByText('页面没有打开').count()).toBe(0)
})
