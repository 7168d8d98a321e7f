import { expect, test } from 'vitest'
import { onPage, startApp } from './app'

const { usedPhone, memberPhone } = await startApp()
const shop = '1660000000000000001'

test('comments are read by category, liked, and looked at', async () => {
  const page = await usedPhone()
  await page.goto(`/pages/shop/shopevaluate?shop_id=${shop}`)
  const comments = page.locator('.comment:has(time)')
  await page.getByText('全部48条').waitFor()

  const like = comments.nth(1).locator('.comment-like')
  const count = async () => Number((await like.innerText()).match(/\d+/))
  const before = await count()
  await like.tap()
  await page.getByText('点赞成功').waitFor()
  expect(await count()).toBe(before + 1)

  // The back key closes a picture and keeps the page.
  await page.getByAltText('图片2').first().tap()
  await page.getByText('2 / 3').waitFor()
  await page.goBack()
  await page.getByText('2 / 3').waitFor({ state: 'detached' })

  await page.getByRole('button', { name: '差评1条' }).tap()
  await expect.poll(() => comments.count()).toBe(1)
  await page.getByText('商家回复：').waitFor()

  // The like is kept, and can be taken back.
  await page.getByRole('button', { name: '全部48条' }).tap()
  await expect.poll(count).toBe(before + 1)
  await like.tap()
  await page.getByText('取消点赞').waitFor()
  expect(await count()).toBe(before)

  // The end of the page brings the next ten.
  await comments.nth(9).scrollIntoViewIfNeeded()
  await expect.poll(() => comments.count()).toBe(20)
})

test('without a network the comments offer another try', async () => {
  const page = await usedPhone()
  await page.route('**/comment-merchant/**', route => route.abort())
  await page.goto(`/pages/shop/shopevaluate?shop_id=${shop}`)
  await page.getByText('加载失败，请检查网络').waitFor()
  await page.unroute('**/comment-merchant/**')
  await page.getByRole('button', { name: '重试' }).tap()
  await page.locator('.comment time').first().waitFor()
})

test('a technician can be written to by members', async () => {
  const address = `/pages/shop/technician?id=${shop}70`
  const visitor = await usedPhone()
  await visitor.goto(address)
  await visitor.getByText('昵称：陈师傅').waitFor()
  await visitor.getByRole('button', { name: '联系技师' }).tap()
  await onPage(visitor, 'login/index')

  const page = await memberPhone()
  await page.goto(address)
  await page.getByRole('button', { name: '查看评论 (12)' }).tap()
  await page.getByText('技师:陈师傅的用户评论(12条)').waitFor()
  await page.goBack()
  await page.getByRole('button', { name: '联系技师' }).tap()
  await onPage(page, 'TUI-Chat/chat')
  expect(page.url()).toContain(`conversationID=C2C${shop}70_2`)
})

test('new users claim their coupons once, all together', async () => {
  const page = await memberPhone()
  await page.goto('/pages/shop/coupon')
  await page.getByLabel('暂未开放').tap()
  await page.getByText('更多功能后续开放，敬请期待').waitFor()
  await page.getByRole('button', { name: '领取', exact: true }).first().tap()
  await page.getByText('知道了').tap()
  await onPage(page, 'index/main')

  await page.goto('/pages/shop/coupon')
  await page.getByRole('button', { name: '全部领取' }).tap()
  await page.getByText('您已领取过新人优惠券').waitFor()
})
